import { showAlert } from '../platform/alerts/alert';
import { useOneAtATime } from './useOneAtATime';
import { useUsersOwn } from './useUsersOwn';

type TextsOf<Values> = { [Name in keyof Values]: string extends Values[Name] ? Name : never }[keyof Values];

/**
 * What people fill in, and the way to send it. It begins with `initial`: empty fields, or a stored record once that is
 * there. Whoever signs in next begins anew.
 *
 * `findProblem` names the first thing that is wrong, in words for people. A form of several steps has its step among its
 * values, and names what is wrong on that.
 */
export function useForm<Values extends object>(initial: Values, findProblem?: (values: Values) => string | undefined) {
  const [values, edit] = useUsersOwn(initial);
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
    }),
    /** Empties the form, or fills in a draft. */
    restart: (next = initial) => edit(() => next),
    busy,
    /**
     * Does `action` with what is filled in, or tells the problem. One runs at a time, from the very press: the steps of
     * a long form wait for each other.
     */
    submit: (action: (values: Values) => Promise<void> | void) =>
      run(async () => {
        const problem = findProblem?.(values);
        if (problem) return showAlert('提示', problem);
        await action(values);
      }),
  };
}
