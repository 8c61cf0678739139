import type { MerchantAccount } from '../../api/account/merchant';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readText } from '../../api/core/fields';
import { useScreenData, type ScreenData } from '../../hooks/useScreenData';
import { sourceOf } from './collectionCode';

export interface CollectionLink {
  link?: string;
  /** Why there is none. Without either, it is still on its way. */
  reason?: string;
  retry: () => void;
}

/**
 * What the shop's code holds. A customer may be scanning it: the last one stays until there is a newer one, or the
 * platform says that it no longer holds.
 */
export function useCollectionLink(account: ScreenData<MerchantAccount>): CollectionLink {
  const source = account.data && !account.isNoLongerValid ? sourceOf(account.data) : undefined;
  const merchantId = source && 'askFor' in source ? source.askFor : '';
  const asked = useScreenData(merchantId || undefined, askForLink, { whenEmpty: 'failed' });

  const retry = () => {
    void account.reload();
    if (merchantId) void asked.reload();
  };
  if (!source) return { reason: account.failure, retry };
  if ('link' in source || 'reason' in source) return { ...source, retry };
  if (asked.data && !asked.isNoLongerValid) return { link: asked.data, retry };
  return { reason: asked.data === '' ? NO_LINK : asked.failure, retry };
}

const NO_LINK = '收款链接获取失败，此处不会展示二维码，请稍后重试';

/** Where the platform gives no link, nor a reason, the last one no longer holds: there is none. */
async function askForLink(merchantId: string): Promise<ApiResult<string>> {
  const { data, ...answer } = await apiService.getMerchantPayQrUrl(merchantId);
  if (!answer.success && answer.message?.trim()) return answer;
  return { success: true, data: answer.success ? readText(data?.url) : '' };
}
