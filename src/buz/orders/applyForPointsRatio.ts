import { apiService } from '../../api/ApiService';
import { meansNotFound } from '../../api/core/ApiResult';
import { readFlag, readNumber } from '../../api/core/fields';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import type { ShowResult } from '../../services/exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../../services/exactlyOnce/sendExactlyOnce';

/**
 * Applies for another points ratio, in percent. The ratio is the share of a counter payment that customers get back as
 * points.
 */
export const applyForPointsRatio = <Returned>(
  ratio: number,
  showResult: ShowResult<unknown, Returned>,
  origin: DialogOrigin,
): Promise<Returned> =>
  sendExactlyOnce(
    {
      kind: 'points ratio',
      content: ratio,
      actionName: `积分比 ${ratio}%`,
      whereToCheck: '店铺设置',
      loadServerState: loadRatioState,
      send: ({ content }) => apiService.submitOfflineProfitRatioApply(content),
      failureMessage: '提交失败',
    },
    showResult,
    origin,
  );

/**
 * Returns the current ratio, or "pending" while an application is under review. The server doesn't show which ratio the
 * application asks for.
 *
 * Don't compare the number of applications: it includes rejected ones, so a higher number proves nothing.
 */
async function loadRatioState() {
  const [status, settings] = await Promise.all([
    apiService.getOfflineProfitRatioApplyStatus(),
    apiService.getShopSettings(),
  ]);
  // A new shop may have no settings and no application: this isn't an error.
  if (!status.success && !meansNotFound(status)) return status;
  if (!settings.success && !meansNotFound(settings)) return settings;
  return {
    success: true,
    data: readFlag(status.data?.hasPending) ? 'pending' : readNumber(settings.data?.offline_profit_ratio),
  };
}
