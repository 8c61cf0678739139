import { useMarks, type Check } from './useMarks';
import { useOneAtATime } from './useOneAtATime';
import { useUsersOwn } from './useUsersOwn';

/** The fields that hold words. */
export type TextsOf<Values> = { [Name in keyof Values]: string extends Values[Name] ? Name : never }[keyof Values];

/**
 * What people fill in, and the way to send it. It begins with `initial`: empty fields, or a stored record once that is
 * there. Whoever signs in next begins anew.
 *
 * `check` looks at everything that can be wrong, in the order in which people are told. A form of several steps has its
 * step among its values, and looks at that.
 */
export const useForm = <Values extends object>(initial: Values, check?: ChecksOf<Values>) =>
  useFields(useUsersOwn(initial), initial, check);

export type ChecksOf<Values> = (values: Values) => readonly Check<Values>[];

/** The same over values that are held elsewhere. */
export function useFields<Values extends object>(
  [values, edit]: [Values, (edit: (old: Values) => Values) => void],
  initial: Values,
  check: ChecksOf<Values> = () => [],
) {
  const { mark, tellWrong, refuse, goTo, forget } = useMarks(values, check(values));
  const { busy, run } = useOneAtATime();

  /** What depends on other fields takes them from the function's argument, since more may have been typed meanwhile. */
  const change = (changes: Partial<Values> | ((present: Values) => Partial<Values>)) =>
    edit((present) => ({ ...present, ...(typeof changes === 'function' ? changes(present) : changes) }));

  return {
    values,
    change,
    /** For the kit's text fields: `<TextField {...form.field('name')} />`. */
    field: <Name extends TextsOf<Values>>(name: Name) => ({
      value: values[name] as string,
      onChangeText: (text: string) => change({ [name]: text } as Partial<Values>),
      ...mark(name),
    }),
    /** For its other fields: `<PickField {...form.mark('city')} />`. */
    mark,
    /** For a value that the platform has refused. */
    refuse,
    /** Leads to a field that is filled in next. */
    goTo,
    /** Empties the form, or fills in a draft. */
    restart: (next = initial) => {
      edit(() => next);
      forget();
    },
    busy,
    /**
     * Does `action` with what is filled in, or tells what is wrong. One runs at a time, from the very press: the steps of
     * a long form wait for each other. A draft may be stored whatever is wrong: give it no `checks`.
     */
    submit: (action: (values: Values) => Promise<void> | void, checks = check(values)) =>
      run(async () => {
        if (!tellWrong(checks)) await action(values);
      }),
  };
}
