/** "1,000", "１００万" and "123.4567" as numbers; nothing where none stands at the beginning. */
export function capitalOf(text: string): number | undefined {
  const plain = text.normalize('NFKC').replace(/[\s,]/g, '');
  const number = Number.parseFloat(plain);
  return Number.isFinite(number) ? number : undefined;
}
