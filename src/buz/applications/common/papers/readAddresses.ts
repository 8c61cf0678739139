import { parseIfJson, readText, readTexts } from '../../../../api/core/fields';

/** The photographs of a list; one that stands alone is its own address. */
export function readAddresses(value: unknown): string[] {
  if (Array.isArray(parseIfJson(value))) return readTexts(value);
  const address = readText(value);
  return address.startsWith('http') ? [address] : [];
}
