/**
 * What an answer depends on, as data: the record, the tab, the words searched for. The hooks that load hand it to `load`,
 * which knows nothing else of the screen, so that no filter can be forgotten: another question is another answer.
 * Functions may come along, such as a period's `days`; they don't tell questions apart.
 */
export type Query = string | number | boolean | object;

/** Undefined while there is nothing to ask yet. */
export const queryKeyOf = (query: Query | undefined): string | undefined =>
  query === undefined ? undefined : JSON.stringify(query);

type Load = (...args: never[]) => unknown;

export type LoadArguments<Options> = readonly [Load, Options?] | readonly [Query | undefined, Load, Options?];

/** Whoever asks for one thing only leaves the question out. */
export function parseLoadArguments<Options, Answer>(asked: LoadArguments<Options>) {
  const isPlain = typeof asked[0] === 'function';
  const [query, load, options] = isPlain ? ['', asked[0], asked[1]] : asked;
  return {
    question: query as Query | undefined,
    /** A plain `load` takes only what comes after the question. */
    load: (...rest: unknown[]) =>
      (load as (...args: unknown[]) => Promise<Answer>)(...(isPlain ? rest : [query, ...rest])),
    options: options as Options | undefined,
  };
}
