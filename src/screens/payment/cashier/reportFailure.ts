import type { ApiResult } from '../../../api/core/ApiResult';
import { showAlert } from '../../../platform/alerts/alert';

type Failure = Pick<ApiResult, 'message' | 'unanswered'>;

/** Says why a payment did not go through, and gives false. Without an answer from the platform, that isn't known. */
export function reportFailure({ message, unanswered }: Failure, otherwise = '支付失败，请重试'): false {
  if (unanswered) {
    showAlert('暂未收到支付结果', '网络或服务器没有回应，请稍后再次点击付款，同一笔付款不会重复扣款。');
  } else {
    showAlert('支付失败', message || otherwise);
  }
  return false;
}
