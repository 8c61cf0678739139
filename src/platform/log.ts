/**
 * The app's log. Errors are reduced to their message and HTTP status: a whole HTTP error carries the request,
 * and with it tokens and passwords.
 */
export const log = {
  info: (text: string, ...details: Detail[]) => console.log(text, ...details.map(printable)),
  warn: (text: string, error?: unknown) => console.warn(text, ...described(error)),
};

type Detail = string | number | boolean | null | undefined;

const printable = (detail: Detail) => String(detail);

const described = (error: unknown): string[] => (error === undefined ? [] : [describeError(error)]);

export function describeError(error: unknown): string {
  if (typeof error !== 'object' || error === null) return String(error);
  const { message, status, code, cause } = error as Record<string, unknown>;
  const facts = [message, status, code].filter((fact) => typeof fact === 'string' || typeof fact === 'number');
  if (cause) facts.push(describeError(cause));
  return facts.length > 0 ? facts.join(' · ') : 'unknown error';
}
