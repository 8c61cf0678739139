import { readText, readTexts } from '../../../../api/core/fields';

/** A record or list that may have been sent as its own text. */
export function parsed(value: unknown): unknown {
  if (typeof value !== 'string') return value;
  try {
    return JSON.parse(value);
  } catch {
    return undefined;
  }
}

/** The photographs of a list; one that stands alone is its own address. */
export function readAddresses(value: unknown): string[] {
  const list = parsed(value);
  if (Array.isArray(list)) return readTexts(list);
  const address = readText(value);
  return address.startsWith('http') ? [address] : [];
}
