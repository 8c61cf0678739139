/*
 * Builds the ends of an attempt that was refused or whose result nobody knows, with the message
 * for people.
 */
import { inDoubt, type ApiResult } from '../../api/core/ApiResult';
import type { Deed, Settled } from './deed';
import type { Open } from './standing';

export interface End {
  settled: Settled<unknown>;
  /** Forgotten once people have read so. */
  over?: Open;
}

export const unknown = ({ where }: Pick<Deed<unknown>, 'where'>, answer: Pick<ApiResult, 'said'> = {}): End => {
  const doubt = `暂未收到结果，可能已经提交成功。请先到「${where}」查看，以免重复提交。`;
  return { settled: { outcome: 'unknown', message: inDoubt(answer, doubt) } };
};

/**
 * An empty message counts as missing, too: `||` then takes the deed's own `failed` text.
 */
export const refused = (
  { failed }: Pick<Deed<unknown>, 'failed'>,
  { message, requiresLogin }: Pick<ApiResult, 'message' | 'requiresLogin'>,
): End => ({ settled: { outcome: 'refused', message: message || failed, requiresLogin } });
