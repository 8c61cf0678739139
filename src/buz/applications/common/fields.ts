import { readNumber, readText } from '../../../api/core/fields';
import { asRegistered } from '../../../services/formats/registeredName';
import { isBranchPrcptcdCode } from '../../../services/wallet/branchCodes';
import { normalizeDateToYYYYMMDD, normalizeEnd } from './papers/days';
import { readAddresses } from './papers/readAddresses';

/** How it is shown to people who look an application through. */
type Look = 'words' | 'day' | 'lastDay' | 'document' | 'photos';

/**
 * One field of an application. The table of all of them is the form: from it come its empty values, what a draft or the
 * platform brings back, what is sent, and what people read.
 */
export interface Field<Value, At extends string | undefined = string | undefined, Sent = unknown> {
  /** Its name at the platform. What only the form needs has none. */
  at: At;
  label: string;
  look: Look;
  /** It stands on somebody's papers or cards, or shows them: a browser doesn't keep it for its next user. */
  isPrivate?: boolean;
  empty: Value;
  /** From a draft, or from what the platform has kept. */
  read: (kept: unknown) => Value;
  send: (value: Value) => Sent;
}

interface AnyField extends Omit<Field<unknown>, 'send'> {
  send: (value: never) => unknown;
}
export type Fields = Record<string, AnyField>;

export type ValuesOf<Table extends Fields> = {
  -readonly [Name in keyof Table]: Table[Name]['empty'];
};

type SentBy<Table extends Fields> = {
  [Name in keyof Table as Table[Name]['at'] extends infer At extends string ? At : never]: ReturnType<
    Table[Name]['send']
  >;
};

const given = (text: string) => text.trim() || null;

/** Words that people type or choose; null is sent where there are none. */
export const text = <At extends string>(at: At, label = ''): Field<string, At, string | null> => ({
  at,
  label,
  look: 'words',
  empty: '',
  read: readText,
  send: given,
});

/** The same where the platform wants a text in any case. */
export const demanded = <At extends string>(at: At, label = '') => ({
  ...text(at, label),
  send: (value: string) => value.trim(),
});

/** Who stands on a paper, as the bank and the register know them. */
export const personName = <At extends string>(at: At, label = '') => ({
  ...text(at, label),
  send: (name: string) => given(asRegistered(name)),
});

/** Marks what nobody else may read. */
export const onPapers = <Kind extends object>(field: Kind) => ({ ...field, isPrivate: true });

/** A company's account, however people have grouped its number. */
export const account = <At extends string>(at: At, label = '') => ({
  ...onPapers(text(at, label)),
  send: (value: string) => value.replace(/\s/g, '') || null,
});

/** Whose account is paid: that of the legal representative, or the company's own. */
export type AccountHolder = 'legal_person' | 'corporate';

export const accountHolder = <At extends string>(at: At, label: string): Field<AccountHolder, At, AccountHolder> => ({
  at,
  label,
  look: 'words',
  empty: 'legal_person',
  read: (kept) => (kept === 'corporate' ? kept : 'legal_person'),
  send: (holder) => holder,
});

/** Of a branch; head offices have shorter codes, which nobody can be paid by. */
export const branchCode = <At extends string>(at: At) => ({
  ...text(at),
  send: (value: string) => (isBranchPrcptcdCode(value) ? value.trim() : null),
});

export const day = <At extends string>(at: At, label = '') => ({
  ...text(at, label),
  look: 'day' as const,
  read: (kept: unknown): string => normalizeDateToYYYYMMDD(kept),
});

/** The day on which a document ends, or that it never does. */
export const lastDay = <At extends string>(at: At, label = '', read = normalizeEnd) => ({
  ...day(at, label),
  look: 'lastDay' as const,
  read,
});

/** One photograph, by its address. */
export const document = <At extends string>(at: At, label = '') => ({
  ...onPapers(text(at, label)),
  look: 'document' as const,
});

/** Several photographs of one thing. */
export const photos = <At extends string>(at: At, label = ''): Field<string[], At, string> => ({
  at,
  label,
  look: 'photos',
  empty: [],
  read: readAddresses,
  send: (value) => JSON.stringify(value),
});

export const number = <At extends string>(at: At): Field<number | null, At, number | null> => ({
  at,
  label: '',
  look: 'words',
  empty: null,
  read: readNumber,
  send: (value) => value || null,
});

/** What the platform never gets: it stands in the form and its draft. */
export const own = <Value>(empty: Value, read: (kept: unknown) => Value, label = ''): Field<Value, undefined> => ({
  at: undefined,
  label,
  look: 'words',
  empty,
  read,
  send: () => undefined,
});
export const ownText = (label = '') => own('', readText, label);
export const ownFlag = () => own<boolean>(false, (kept) => kept === true);

export const privateNames = (table: Fields): string[] =>
  Object.entries(table).flatMap(([name, { isPrivate }]) => (isPrivate ? name : []));

/** Whether anything stands in the form that doesn't stand in an empty one. */
export const isFilledIn = <Table extends Fields>(table: Table, values: ValuesOf<Table>): boolean =>
  Object.entries(table).some(([name, { empty }]) => JSON.stringify(values[name]) !== JSON.stringify(empty));

const valuesBy = <Table extends Fields>(table: Table, valueOf: (field: AnyField, name: string) => unknown) =>
  Object.fromEntries(Object.entries(table).map(([name, field]) => [name, valueOf(field, name)])) as ValuesOf<Table>;

export const emptyOf = <Table extends Fields>(table: Table) => valuesBy(table, ({ empty }) => empty);

/** The form that a draft makes, whatever version of the app has stored it. */
export const fromDraft = <Table extends Fields>(table: Table, draft: Record<string, unknown>) =>
  valuesBy(table, ({ read }, name) => read(draft[name]));

/** The form that an application makes which was sent before. */
export const fromRecord = <Table extends Fields>(table: Table, record: object) =>
  valuesBy(table, ({ at, read, empty }) => (at ? read(record[at as never]) : empty));

export const bodyOf = <Table extends Fields>(table: Table, values: ValuesOf<Table>) =>
  Object.fromEntries(
    Object.entries(table)
      .filter(([, { at }]) => at)
      .map(([name, { at, send }]) => [at, send(values[name] as never)]),
  ) as SentBy<Table>;
