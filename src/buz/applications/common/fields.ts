import { readNumber, readText } from '../../../api/core/fields';
import { normalizeLegalName } from '../../../services/formats/normalizeLegalName';
import { isBranchPrcptcdCode } from '../../../services/wallet/branchCodes';
import { normalizeDateToYYYYMMDD, normalizeExpiryDay } from './documents/days';
import { parsePhotoUrls } from './documents/parsePhotoUrls';

/** How the summary of an application shows the field. */
type DisplayKind = 'words' | 'day' | 'lastDay' | 'document' | 'photos';

/**
 * Describes one field of an application. Each form is defined by a table of such fields: it determines the empty form,
 * the drafts, the request body and the summary.
 */
export interface Field<Value, At extends string | undefined = string | undefined, Sent = unknown> {
  /** The field's name on the server, or undefined if it is never sent. */
  serverName: At;
  label: string;
  display: DisplayKind;
  /**
   * Whether the field contains personal data, such as ID numbers or photos of documents. Browsers delete it from the
   * draft when the user signs out.
   */
  isPrivate?: boolean;
  empty: Value;
  /** Converts a stored value, from a draft or from the server. */
  parse: (stored: unknown) => Value;
  serialize: (value: Value) => Sent;
}

interface AnyField extends Omit<Field<unknown>, 'serialize'> {
  serialize: (value: never) => unknown;
}
export type Fields = Record<string, AnyField>;

export type ValuesOf<Table extends Fields> = {
  -readonly [Name in keyof Table]: Table[Name]['empty'];
};

type RequestBodyOf<Table extends Fields> = {
  [Name in keyof Table as Table[Name]['serverName'] extends infer At extends string ? At : never]: ReturnType<
    Table[Name]['serialize']
  >;
};

const textOrNull = (text: string) => text.trim() || null;

/** A text field. Empty text is sent as null. */
export const textField = <At extends string>(serverName: At, label = ''): Field<string, At, string | null> => ({
  serverName,
  label,
  display: 'words',
  empty: '',
  parse: readText,
  serialize: textOrNull,
});

/** A text field that the server requires: empty text is sent as an empty string, not as null. */
export const nonNullTextField = <At extends string>(serverName: At, label = '') => ({
  ...textField(serverName, label),
  serialize: (value: string) => value.trim(),
});

/** The name of a person. It is sent in the spelling that banks and authorities use. */
export const personNameField = <At extends string>(serverName: At, label = '') => ({
  ...textField(serverName, label),
  serialize: (name: string) => textOrNull(normalizeLegalName(name)),
});

export const asPrivate = <Kind extends object>(field: Kind) => ({ ...field, isPrivate: true });

/** The number of a company account. It is sent without spaces. */
export const accountNumberField = <At extends string>(serverName: At, label = '') => ({
  ...asPrivate(textField(serverName, label)),
  serialize: (value: string) => value.replace(/\s/g, '') || null,
});

/** Who owns the bank account that receives the money: the legal representative or the company. */
export type AccountHolder = 'legal_person' | 'corporate';

export const accountHolderField = <At extends string>(
  serverName: At,
  label: string,
): Field<AccountHolder, At, AccountHolder> => ({
  serverName,
  label,
  display: 'words',
  empty: 'legal_person',
  parse: (stored) => (stored === 'corporate' ? stored : 'legal_person'),
  serialize: (holder) => holder,
});

/**
 * The clearing code of a bank branch. The shorter code of a head office is sent as null, because nobody can transfer
 * money to it.
 */
export const branchCodeField = <At extends string>(serverName: At) => ({
  ...textField(serverName),
  serialize: (value: string) => (isBranchPrcptcdCode(value) ? value.trim() : null),
});

export const dayField = <At extends string>(serverName: At, label = '') => ({
  ...textField(serverName, label),
  display: 'day' as const,
  parse: (stored: unknown): string => normalizeDateToYYYYMMDD(stored),
});

/** The day on which a document expires, or 长期 (no expiry). */
export const expiryDayField = <At extends string>(serverName: At, label = '', parse = normalizeExpiryDay) => ({
  ...dayField(serverName, label),
  display: 'lastDay' as const,
  parse,
});

/** The URL of one photo of a document. */
export const documentPhotoField = <At extends string>(serverName: At, label = '') => ({
  ...asPrivate(textField(serverName, label)),
  display: 'document' as const,
});

/** The URLs of several photos, such as those of the shop front. */
export const photosField = <At extends string>(serverName: At, label = ''): Field<string[], At, string> => ({
  serverName,
  label,
  display: 'photos',
  empty: [],
  parse: parsePhotoUrls,
  serialize: (value) => JSON.stringify(value),
});

export const numberField = <At extends string>(serverName: At): Field<number | null, At, number | null> => ({
  serverName,
  label: '',
  display: 'words',
  empty: null,
  parse: readNumber,
  serialize: (value) => value || null,
});

/** A field that is only stored in the form and its draft, and never sent to the server. */
export const localField = <Value>(
  empty: Value,
  parse: (stored: unknown) => Value,
  label = '',
): Field<Value, undefined> => ({
  serverName: undefined,
  label,
  display: 'words',
  empty,
  parse,
  serialize: () => undefined,
});
export const localTextField = (label = '') => localField('', readText, label);
export const localFlagField = () => localField<boolean>(false, (stored) => stored === true);

export const getPrivateFieldNames = (table: Fields): string[] =>
  Object.entries(table).flatMap(([name, { isPrivate }]) => (isPrivate ? name : []));

/** Whether any value differs from the empty form. */
export const isAnyFieldFilledIn = <Table extends Fields>(table: Table, values: ValuesOf<Table>): boolean =>
  Object.entries(table).some(([name, { empty }]) => JSON.stringify(values[name]) !== JSON.stringify(empty));

const mapFields = <Table extends Fields>(table: Table, getValue: (field: AnyField, name: string) => unknown) =>
  Object.fromEntries(Object.entries(table).map(([name, field]) => [name, getValue(field, name)])) as ValuesOf<Table>;

export const getEmptyValues = <Table extends Fields>(table: Table) => mapFields(table, ({ empty }) => empty);

/** Returns the form values of a stored draft. */
export const valuesFromDraft = <Table extends Fields>(table: Table, draft: Record<string, unknown>) =>
  mapFields(table, ({ parse }, name) => parse(draft[name]));

/** Returns the form values of an application that was submitted before. */
export const valuesFromRecord = <Table extends Fields>(table: Table, record: object) =>
  mapFields(table, ({ serverName, parse, empty }) => (serverName ? parse(record[serverName as never]) : empty));

export const toRequestBody = <Table extends Fields>(table: Table, values: ValuesOf<Table>) =>
  Object.fromEntries(
    Object.entries(table)
      .filter(([, { serverName }]) => serverName)
      .map(([name, { serverName, serialize }]) => [serverName, serialize(values[name] as never)]),
  ) as RequestBodyOf<Table>;
