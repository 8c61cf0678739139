interface Props {
  children: React.ReactNode;
}

/** What a stack and a set of tabs take besides. Phones keep covered screens as they were. */
export const stackOptions = {};
export const tabSetOptions = {};

/** Around each screen. */
export const Scene = ({ children }: Props) => children;
