import type { ApiResult } from '../../../api/core/ApiResult';
import { showAlert } from '../../../platform/alerts/alert';

type Failure = Pick<ApiResult, 'message' | 'unanswered'>;

/** Says why a payment did not go through, and gives false. Without an answer from the platform, that isn't known. */
export function reportFailure({ message, unanswered }: Failure, otherwise = '支付失败，请重试'): false {
  if (unanswered) {
    showAlert('暂未收到支付结果', '还不知道是否付款成功。请点同一个付款按钮重试，不会重复扣款。');
  } else {
    showAlert('支付失败', message || otherwise);
  }
  return false;
}
