import { readText } from '../../../api/core/fields';
import { isCnapsPairComplete } from '../../../services/wallet/branchCodes';
import { parsePhotoUrls } from './documents/parsePhotoUrls';
import type { Fact } from './Facts';
import type { Fields } from './fields';

/** Options that change how a field is displayed. */
interface FactOptions {
  label?: string;
  isProminent?: boolean;
  lines?: number;
  note?: string;
  isUploaded?: boolean;
}

export const UPLOADED = { note: '已上传', isUploaded: true };

/**
 * Returns functions that turn the fields of an application into rows for display. `getValue` reads from the form or
 * from an application on the server.
 */
export function createFactBuilders<Table extends Fields>(table: Table, getValue: (name: keyof Table) => unknown) {
  const fact = (
    name: keyof Table,
    { label = table[name]!.label, note, isUploaded, ...textOptions }: FactOptions = {},
  ): Fact => {
    const value = getValue(name);
    if (table[name]!.display === 'photos') {
      return { label, photos: parsePhotoUrls(value).map((uri) => ({ uri })), note, isUploaded };
    }
    return table[name]!.display === 'document' && readText(value)
      ? { documents: [{ label, uri: readText(value) }], note, isUploaded }
      : { label, value, ...textOptions };
  };
  const isFilled = (name: keyof Table) =>
    table[name]!.display === 'photos' ? parsePhotoUrls(getValue(name)).length > 0 : readText(getValue(name)) !== '';

  return {
    fact,
    /** Returns false if the field is empty, so that the row is left out. */
    factIfFilled: (name: keyof Table, options?: FactOptions): Fact | false => isFilled(name) && fact(name, options),
    /** Returns one row with the photos of several documents, or false if there are none. */
    documentsFact: (names: (keyof Table)[], options?: Pick<FactOptions, 'note' | 'isUploaded'>): Fact | false => {
      const filledNames = names.filter(isFilled);
      const photos = filledNames.map((name) => ({ label: table[name]!.label, uri: readText(getValue(name)) }));
      return photos.length > 0 && { documents: photos, ...options };
    },
  };
}

/**
 * Formats the bank branch of a submitted application. Old applications may contain the head office, or only a name or a
 * code.
 */
export function formatStoredBranch(name: unknown, code: unknown): string {
  const [branch, number] = [readText(name), readText(code)];
  return number ? `${branch || '支行'}（${number}）` : branch;
}

/** Returns an empty text if the name or the clearing code of the branch is missing. */
export const formatBranchIfComplete = (name: unknown, code: unknown): string =>
  isCnapsPairComplete(readText(code), readText(name)) ? `${readText(name)}（${readText(code)}）` : '';
