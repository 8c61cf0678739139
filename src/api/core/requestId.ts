const MAX_LENGTH = 64;

/** Creates the id by which the server recognises a repeated payment request. */
export function generateRequestId(prefix = 'req'): string {
  const random = Math.random().toString(36).slice(2, 10);
  return [prefix, Date.now().toString(36), random].join('_').slice(0, MAX_LENGTH);
}
