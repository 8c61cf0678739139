import type { Operations } from '../../sandbox/core/operations';

/** The arguments of a typical call; what leaves as method, host, path and query; the body. */
type Call<Operation> = Operation extends (...args: infer Args) => unknown
  ? [args: Args, request: string, body?: unknown]
  : never;

/** A row for every operation: one without a row doesn't compile. */
export type CallTable = { [Name in keyof Operations]: Call<Operations[Name]> };
