import type { ApiResult } from '../api/core/ApiResult';
import type { DialogOrigin } from '../platform/alerts/dialogOrigin';
import type { ActionResult, ShowResult } from '../services/exactlyOnce/exactlyOnceAction';
import { showReasonIfNotDone } from '../services/exactlyOnce/showReasonIfNotDone';
import type { FormId } from '../services/forms/Draft';
import { findFirstProblem, type Check } from './useFieldErrors';
import { pickChangedFields, useForm, type FormOptions } from './useForm';
import { useIsUnmounted } from './useIsUnmounted';

interface Options<Values, Read> extends FormOptions<Values> {
  /**
   * Loads the stored record right before the form is sent, because another device may have changed it. The user's
   * changes are then applied to the newest version.
   *
   * `send` also passes the response to its callback `sendValues`.
   */
  loadCurrent?: () => Promise<Read>;
  /** Title of the alert that shows why the server has rejected the values. */
  refusalTitle?: string;
}

/** A form that edits a stored record, or creates a new one, and sends all its fields. */
export function useRecordForm<Values extends object, Read extends ApiResult<Values> = ApiResult<Values>>(
  formId: FormId,
  stored: Values,
  { check, loadCurrent, refusalTitle, ...options }: Options<Values, Read> = {},
) {
  const isUnmounted = useIsUnmounted();
  const { submit, draft, ...form } = useForm(formId, stored, { check, ...options });

  return {
    ...form,
    /** Sends the values, and shows an alert if that fails. To save an incomplete draft, pass `() => []` as `checks`. */
    send: (sendValues: SendValues<Values, Read>, onDone: OnDone<Values>, checks = check) =>
      submit(async (_values, origin) => {
        const { changes } = draft.state.getState();
        const current = await loadCurrent?.();
        const sent = { ...(current?.data ?? stored), ...changes };
        const showResult = async (result: ActionResult<unknown>, origin: DialogOrigin) => {
          if (result.outcome === 'done') {
            await onDone(result, sent, origin);
            // Remove the changes that were sent. What the user has typed since then still has to be sent.
            if (!isUnmounted.current) draft.edit((typed) => pickChangedFields(sent, typed));
            return true;
          }
          const isKept = isUnmounted.current && 'message' in result;
          showReasonIfNotDone(
            isKept ? { ...result, message: result.message + KEPT_MESSAGE } : result,
            origin,
            refusalTitle,
          );
          return false;
        };
        const problem = findProblem(current, checks?.(sent));
        return problem ? showResult(problem, origin) : sendValues(sent, showResult, origin, current);
      }, checks?.(form.values)),
  };
}

type SendValues<Values, Read> = (
  values: Values,
  showResult: ShowResult<unknown, boolean>,
  origin: DialogOrigin,
  current?: Read,
) => Promise<boolean> | boolean;
type OnDone<Values> = (
  done: Extract<ActionResult<unknown>, { outcome: 'done' }>,
  sent: Values,
  origin: DialogOrigin,
) => Promise<void> | void;

/**
 * Returns why the values can't be sent: the stored record couldn't be loaded, or a check has failed. Returns undefined
 * if there is no problem.
 */
function findProblem<Values>(current: ApiResult<Values> | undefined, checks: readonly Check<Values>[] = []) {
  const message = current && !current.data ? current.message || '加载失败，请稍后重试' : findFirstProblem(checks);
  return message ? ({ outcome: 'refused', message, requiresLogin: current?.requiresLogin } as const) : undefined;
}

const KEPT_MESSAGE = '\n\n填写的内容已为您保留，再次打开即可继续修改。';
