import type { ApiResult } from '../../../api/core/ApiResult';
import { showAlert } from '../../../platform/alerts/alert';

type Failure = Pick<ApiResult, 'message' | 'unanswered'>;

/** Says why a payment did not go through, and gives false. Without an answer from the platform, that isn't known. */
export function reportFailure({ message, unanswered }: Failure, otherwise = '支付失败，请重试'): false {
  if (unanswered) return reportUnknown();
  showAlert('支付失败', message || otherwise);
  return false;
}

/** `refusal` is what the platform has said to a repeat: the first one may be going through. */
export function reportUnknown(refusal?: string): false {
  const advice = '还不知道是否付款成功。请点同一个付款按钮重试，不会重复扣款。';
  showAlert('暂未收到支付结果', refusal ? `${refusal}\n${advice}` : advice);
  return false;
}

/** Whoever has left the cashier may stand at another one, whose buttons pay something else. */
export function reportUnknownElsewhere(): false {
  showAlert('暂未收到支付结果', '还不知道是否付款成功，请先核对订单，再决定是否付款。');
  return false;
}
