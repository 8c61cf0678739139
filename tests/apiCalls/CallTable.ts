import type { Operations } from '../../sandbox/core/operations';

/** For a typical call: its arguments, the request that it must send (method, host, path and query), and the body. */
type ExpectedCall<Operation> = Operation extends (...args: infer Args) => unknown
  ? [args: Args, request: string, body?: unknown]
  : never;

/** Has one row for each function of the API. A missing row doesn't compile. */
export type CallTable = { [Name in keyof Operations]: ExpectedCall<Operations[Name]> };
