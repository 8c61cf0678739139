/** Whether the stored session still belongs to whom the screens show: another window may have signed somebody else in. */
type Check = () => Promise<boolean>;

let check: Check | undefined;

/** The session knows whom the screens show. Gives the way to stop asking it. */
export function setShownPersonCheck(next: Check): () => void {
  check = next;
  return () => {
    if (check === next) check = undefined;
  };
}

export const isShownPersonSignedIn: Check = async () => (await check?.()) ?? true;
