/**
 * The parameters of a request, such as an id, a tab or a search text. The data hooks pass them to `load` and load again
 * when they change.
 *
 * `load` must take all parameters from here, so that no filter is forgotten. Functions in the object are ignored when
 * queries are compared.
 */
export type Query = string | number | boolean | object;

/** Returns a text that is equal for equal queries, or undefined if there is nothing to load yet. */
export const queryKeyOf = (query: Query | undefined): string | undefined =>
  query === undefined ? undefined : JSON.stringify(query);

type Load = (...args: never[]) => unknown;

export type LoadArguments<Options> = readonly [Load, Options?] | readonly [Query | undefined, Load, Options?];

/** Reads the arguments of a data hook, which are either `(query, load, options)` or `(load, options)`. */
export function parseLoadArguments<Options, Answer>(args: LoadArguments<Options>) {
  const isPlain = typeof args[0] === 'function';
  const [query, load, options] = isPlain ? ['', args[0], args[1]] : args;
  return {
    query: query as Query | undefined,
    /** If the hook was called without a query, `load` only gets the other arguments, such as the page number. */
    load: (...rest: unknown[]) =>
      (load as (...args: unknown[]) => Promise<Answer>)(...(isPlain ? rest : [query, ...rest])),
    options: options as Options | undefined,
  };
}
