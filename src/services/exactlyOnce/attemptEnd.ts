import { inDoubtMessage, type ApiResult } from '../../api/core/ApiResult';
import type { OpenAction } from './actionStatus';
import type { ActionResult, ExactlyOnceAction } from './exactlyOnceAction';

export interface AttemptEnd {
  result: ActionResult<unknown>;
  /** Forgotten once people have read so. */
  readAction?: OpenAction;
}

export const unknownOutcome = (
  { whereToCheck }: Pick<ExactlyOnceAction<unknown>, 'whereToCheck'>,
  answer: Pick<ApiResult, 'serverText'> = {},
): AttemptEnd => {
  const doubt = `暂未收到结果，可能已经提交成功。请先到「${whereToCheck}」查看，以免重复提交。`;
  return { result: { outcome: 'unknown', message: inDoubtMessage(answer, doubt) } };
};

export const refusedOutcome = (
  { failureMessage }: Pick<ExactlyOnceAction<unknown>, 'failureMessage'>,
  { message, requiresLogin }: Pick<ApiResult, 'message' | 'requiresLogin'>,
): AttemptEnd => ({ result: { outcome: 'refused', message: message || failureMessage, requiresLogin } });
