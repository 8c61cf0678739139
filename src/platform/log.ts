/**
 * The app's log. For an error, it writes only the message and the status, because the whole error also contains the
 * request, with tokens and passwords.
 */
export const log = {
  info: (text: string, ...details: Detail[]) => console.log(text, ...details.map(toText)),
  warn: (text: string, error?: unknown) => console.warn(text, ...toErrorTexts(error)),
};

type Detail = string | number | boolean | null | undefined;

const toText = (detail: Detail) => String(detail);

const toErrorTexts = (error: unknown): string[] => (error === undefined ? [] : [describeError(error)]);

export function describeError(error: unknown): string {
  if (typeof error !== 'object' || error === null) return String(error);
  const { message, status, code, cause } = error as Record<string, unknown>;
  const facts = [message, status, code].filter((fact) => typeof fact === 'string' || typeof fact === 'number');
  if (cause) facts.push(describeError(cause));
  return facts.length > 0 ? facts.join(' · ') : 'unknown error';
}
