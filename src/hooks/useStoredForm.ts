import type { ApiResult } from '../api/core/ApiResult';
import type { DialogOrigin } from '../platform/alerts/dialogOrigin';
import type { ActionResult, ShowResult } from '../services/exactlyOnce/exactlyOnceAction';
import { showUnlessDone } from '../services/exactlyOnce/showUnlessDone';
import type { FormName } from '../services/forms/Draft';
import { firstProblemIn, type Check } from './useFieldErrors';
import { changesTo, useForm, type FormOptions } from './useForm';
import { useIsUnmounted } from './useIsUnmounted';

interface Options<Values, Read> extends FormOptions<Values> {
  /**
   * What is stored right now: all of it is sent, and another window may have changed it since the form came up. The deed
   * gets the whole answer, also with what was asked for at the same time.
   */
  read?: () => Promise<Read>;
  /** The title over what the platform has refused. */
  refusal?: string;
}

/** A form over a record that is stored, or over an empty one, that is sent as a whole. */
export function useStoredForm<Values extends object, Read extends ApiResult<Values> = ApiResult<Values>>(
  name: FormName,
  stored: Values,
  { check, read, refusal, ...options }: Options<Values, Read> = {},
) {
  const isUnmounted = useIsUnmounted();
  const { submit, draft, ...form } = useForm(name, stored, { check, ...options });

  return {
    ...form,
    /** Sends what is filled in, and tells people when that comes to nothing. A draft needs no checks. */
    send: (settle: Settle<Values, Read>, onDone: OnDone<Values>, checks = check) =>
      submit(async (_values, origin) => {
        const { changes } = draft.filled.getState();
        const now = await read?.();
        const sent = { ...(now?.data ?? stored), ...changes };
        const tell = async (result: ActionResult<unknown>, origin: DialogOrigin) => {
          if (result.outcome === 'done') {
            await onDone(result, sent, origin);
            // The record tells the rest by now. What was typed meanwhile is still to be sent.
            if (!isUnmounted.current) draft.edit((typed) => changesTo(sent, typed));
            return true;
          }
          const isKept = isUnmounted.current && 'message' in result;
          showUnlessDone(isKept ? { ...result, message: result.message + KEPT } : result, origin, refusal);
          return false;
        };
        const problem = hindrance(now, checks?.(sent));
        return problem ? tell(problem, origin) : settle(sent, tell, origin, now);
      }, checks?.(form.values)),
  };
}

/** `pressed` is what the deed is a part of. */
type Settle<Values, Read> = (
  values: Values,
  showResult: ShowResult<unknown, boolean>,
  origin: DialogOrigin,
  now?: Read,
) => Promise<boolean> | boolean;
type OnDone<Values> = (
  done: Extract<ActionResult<unknown>, { outcome: 'done' }>,
  sent: Values,
  origin: DialogOrigin,
) => Promise<void> | void;

/** Why it isn't even sent: nobody could tell what is stored by now, or together with that it is wrong. */
function hindrance<Values>(now: ApiResult<Values> | undefined, checks: readonly Check<Values>[] = []) {
  const message = now && !now.data ? now.message || '加载失败，请稍后重试' : firstProblemIn(checks);
  return message ? ({ outcome: 'refused', message, requiresLogin: now?.requiresLogin } as const) : undefined;
}

const KEPT = '\n\n填写的内容已为您保留，再次打开即可继续修改。';
