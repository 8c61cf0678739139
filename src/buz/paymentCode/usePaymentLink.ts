import type { MerchantAccount } from '../../api/account/merchant';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readText } from '../../api/core/fields';
import { useScreenData, type ScreenData } from '../../hooks/useScreenData';
import { readPaymentLink } from './paymentLink';

export interface PaymentLink {
  link?: string;
  /** Why there is no link. If `link` and `reason` are undefined, the link is still loading. */
  reason?: string;
  retry: () => void;
}

/**
 * Returns the link for the shop's payment code.
 *
 * A customer may just be scanning the code. So the last link stays until there is a new one, or until the server says
 * that it isn't valid any more.
 */
export function usePaymentLink(account: ScreenData<MerchantAccount>): PaymentLink {
  const source = account.data && !account.isNotFound ? readPaymentLink(account.data) : undefined;
  const merchantId = source && 'askFor' in source ? source.askFor : '';
  const loadedLink = useScreenData(merchantId || undefined, loadLink, { whenEmpty: 'failed' });

  const retry = () => {
    void account.reload();
    if (merchantId) void loadedLink.reload();
  };
  if (!source) return { reason: account.failure, retry };
  if ('link' in source || 'reason' in source) return { ...source, retry };
  if (loadedLink.data && !loadedLink.isNotFound) return { link: loadedLink.data, retry };
  return { reason: loadedLink.data === '' ? NO_LINK_REASON : loadedLink.failure, retry };
}

const NO_LINK_REASON = '收款链接获取失败，此处不会展示二维码，请稍后重试';

/**
 * Loads the payment link. An empty string means that the server has sent neither a link nor a reason: then the previous
 * link isn't valid any more.
 */
async function loadLink(merchantId: string): Promise<ApiResult<string>> {
  const { data, ...response } = await apiService.getMerchantPayQrUrl(merchantId);
  if (!response.success && response.message?.trim()) return response;
  return { success: true, data: response.success ? readText(data?.url) : '' };
}
