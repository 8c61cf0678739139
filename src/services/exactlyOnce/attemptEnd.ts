/*
 * Builds the results for attempts without a confirmed success: one for an unknown outcome, one for
 * a refusal. Neither sets `actionToMarkRead`, so they name no stored action to delete.
 */
import { prependServerText, type ApiResult } from '../../api/core/ApiResult';
import type { UnconfirmedAction } from './actionStatus';
import type { ActionResult, ExactlyOnceAction } from './exactlyOnceAction';

export interface AttemptEnd {
  result: ActionResult<unknown>;
  /** The stored action, to be deleted once the user has read the result. */
  actionToMarkRead?: UnconfirmedAction;
}

export const unknownOutcome = (
  { whereToCheck }: Pick<ExactlyOnceAction<unknown>, 'whereToCheck'>,
  answer: Pick<ApiResult, 'serverText'> = {},
): AttemptEnd => {
  const text = `暂未收到结果，可能已经提交成功。请先到「${whereToCheck}」查看，以免重复提交。`;
  return { result: { outcome: 'unknown', message: prependServerText(answer, text) } };
};

/**
 * An empty `message` gives way to the action's own `failureMessage`. `requiresLogin` is passed on
 * for the caller to act on.
 */
export const refusedOutcome = (
  { failureMessage }: Pick<ExactlyOnceAction<unknown>, 'failureMessage'>,
  { message, requiresLogin }: Pick<ApiResult, 'message' | 'requiresLogin'>,
): AttemptEnd => ({ result: { outcome: 'refused', message: message || failureMessage, requiresLogin } });
