import type { ApiResult } from '../api/core/ApiResult';
import type { Settled } from '../services/settle/settle';
import { tellUndone } from '../services/settle/tellUndone';
import { changesTo, useFields, type FormOptions } from './useForm';
import { useLeft } from './useLeft';
import { firstProblem, type Check } from './useMarks';
import { useUsersOwn } from './useUsersOwn';

interface Options<Values> extends FormOptions<Values> {
  /** What is stored right now: all of it is sent, and another window may have changed it since the form came up. */
  read?: () => Promise<ApiResult<Values>>;
  /** The title over what the platform has refused. */
  refusal?: string;
}

/**
 * A form over a record that is stored, or over an empty one, that is sent as a whole. What nobody has touched follows
 * what is stored, and nothing that was typed is lost before the platform has it.
 */
export function useStoredForm<Values extends object>(
  name: string,
  stored: Values,
  { check, read, refusal, ...options }: Options<Values> = {},
) {
  const [changes, edit] = useUsersOwn<Partial<Values>>({});
  const left = useLeft();
  const values = { ...stored, ...changes };
  const { submit, ...form } = useFields(
    name,
    [values, (change) => edit((old) => changesTo(stored, change({ ...stored, ...old })))],
    stored,
    { check, ...options },
  );

  return {
    ...form,
    /** Sends what is filled in, and tells people when that comes to nothing. A draft needs no checks. */
    send: <T>(deed: Deed<Values, T>, onDone: OnDone<Values, T>, checks = check) =>
      submit(async () => {
        const now = await read?.();
        const sent = { ...(now?.data ?? stored), ...changes };
        const settled = hindrance(now, checks?.(sent)) ?? (await deed(sent));
        if (settled?.outcome === 'done') {
          await onDone(settled, sent);
          // What was typed meanwhile is still to be sent.
          edit((typed) => changesTo(sent, typed));
          return true;
        }
        if (settled) tellUndone({ ...settled, message: settled.message + (left.current ? KEPT : '') }, refusal);
        return false;
      }, checks?.(values)),
  };
}

/** Nothing when people have called it off. */
type Deed<Values, T> = (values: Values) => Promise<Settled<T> | undefined>;
type OnDone<Values, T> = (done: Extract<Settled<T>, { outcome: 'done' }>, sent: Values) => Promise<void> | void;

/** Why it isn't even sent: nobody could tell what is stored by now, or together with that it is wrong. */
function hindrance<Values>(now: ApiResult<Values> | undefined, checks: readonly Check<Values>[] = []) {
  const message = now && !now.data ? now.message || '加载失败，请稍后重试' : firstProblem(checks);
  return message ? ({ outcome: 'refused', message, requiresLogin: now?.requiresLogin } as const) : undefined;
}

const KEPT = '\n\n填写的内容已为您保留，再次打开即可继续修改。';
