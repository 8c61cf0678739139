import { apiService } from '../../api/ApiService';
import { meansNotFound } from '../../api/core/ApiResult';
import { readFlag, readNumber } from '../../api/core/fields';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import type { ShowResult } from '../../services/exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../../services/exactlyOnce/sendExactlyOnce';

/** Asks for another share of each counter payment that comes back as points, in percent. */
export const applyForRatio = <Told>(
  ratio: number,
  showResult: ShowResult<unknown, Told>,
  origin: DialogOrigin,
): Promise<Told> =>
  sendExactlyOnce(
    {
      kind: 'points ratio',
      content: ratio,
      called: `积分比 ${ratio}%`,
      whereToCheck: '店铺设置',
      loadServerState: readTrace,
      send: ({ content }) => apiService.submitOfflineProfitRatioApply(content),
      failureMessage: '提交失败',
    },
    showResult,
    origin,
  );

/**
 * What holds now, or that an application waits for its review: the platform doesn't tell what that asks for. The count of
 * applications tells nothing: one that was refused counts, too.
 */
async function readTrace() {
  const [status, settings] = await Promise.all([
    apiService.getOfflineProfitRatioApplyStatus(),
    apiService.getShopSettings(),
  ]);
  // A new shop may have neither.
  if (!status.success && !meansNotFound(status)) return status;
  if (!settings.success && !meansNotFound(settings)) return settings;
  return {
    success: true,
    data: readFlag(status.data?.hasPending) ? 'pending' : readNumber(settings.data?.offline_profit_ratio),
  };
}
