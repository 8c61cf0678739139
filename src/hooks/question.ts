/**
 * What an answer depends on, as data: the record, the tab, the words searched for. The hooks that load hand it to `load`,
 * which knows nothing else of the screen, so that no filter can be forgotten: another question is another answer.
 * Functions may come along, such as a period's `days`; they don't tell questions apart.
 */
export type Question = string | number | boolean | object;

/** Undefined while there is nothing to ask yet. */
export const nameOf = (question: Question | undefined): string | undefined =>
  question === undefined ? undefined : JSON.stringify(question);

type Load = (...args: never[]) => unknown;

export type Asked<Options> = readonly [Load, Options?] | readonly [Question | undefined, Load, Options?];

/** Whoever asks for one thing only leaves the question out. */
export function splitAsked<Options, Answer>(asked: Asked<Options>) {
  const isPlain = typeof asked[0] === 'function';
  const [question, load, options] = isPlain ? ['', asked[0], asked[1]] : asked;
  return {
    question: question as Question | undefined,
    /** A plain `load` takes only what comes after the question. */
    load: (...rest: unknown[]) =>
      (load as (...args: unknown[]) => Promise<Answer>)(...(isPlain ? rest : [question, ...rest])),
    options: options as Options | undefined,
  };
}
