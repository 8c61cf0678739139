import { readText } from '../../../api/core/fields';
import { isCnapsPairComplete } from '../../../services/wallet/branchCodes';
import type { Fact } from './Facts';
import type { Fields } from './fields';
import { readAddresses } from './papers/readAddresses';

/** How a fact differs from what its field says of itself. */
interface Looks {
  label?: string;
  isName?: boolean;
  lines?: number;
  note?: string;
  isUploaded?: boolean;
}

export const UPLOADED = { note: '已上传', isUploaded: true };

/** What people read of the fields of an application: as it stands in the form, or as the platform has kept it. */
export function summaryOf<Table extends Fields>(table: Table, valueOf: (name: keyof Table) => unknown) {
  const fact = (name: keyof Table, { label = table[name]!.label, note, isUploaded, ...words }: Looks = {}): Fact => {
    const value = valueOf(name);
    if (table[name]!.look === 'photos') {
      return { label, photos: readAddresses(value).map((uri) => ({ uri })), note, isUploaded };
    }
    return table[name]!.look === 'document' && readText(value)
      ? { documents: [{ label, uri: readText(value) }], note, isUploaded }
      : { label, value, ...words };
  };
  const isGiven = (name: keyof Table) =>
    table[name]!.look === 'photos' ? readAddresses(valueOf(name)).length > 0 : readText(valueOf(name)) !== '';

  return {
    fact,
    /** Nothing where nothing was filled in. */
    given: (name: keyof Table, looks?: Looks): Fact | false => isGiven(name) && fact(name, looks),
    /** Several documents beside each other, as far as they are there. */
    documents: (names: (keyof Table)[], looks?: Pick<Looks, 'note' | 'isUploaded'>): Fact | false => {
      const there = names.filter(isGiven);
      const photos = there.map((name) => ({ label: table[name]!.label, uri: readText(valueOf(name)) }));
      return photos.length > 0 && { documents: photos, ...looks };
    },
  };
}

/** As the platform has kept it: old records have the head office there, or one of the two alone. */
export function keptBranch(name: unknown, code: unknown): string {
  const [kept, number] = [readText(name), readText(code)];
  return number ? `${kept || '支行'}（${number}）` : kept;
}

export const branchName = (name: unknown, code: unknown): string =>
  isCnapsPairComplete(readText(code), readText(name)) ? `${readText(name)}（${readText(code)}）` : '';
