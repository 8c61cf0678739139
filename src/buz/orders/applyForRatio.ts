import { apiService } from '../../api/ApiService';
import { saysNone } from '../../api/core/ApiResult';
import { readFlag, readNumber } from '../../api/core/fields';
import type { Matter } from '../../platform/alerts/matter';
import type { Tell } from '../../services/settle/deed';
import { settle } from '../../services/settle/settle';

/** Asks for another share of each counter payment that comes back as points, in percent. */
export const applyForRatio = <Told>(ratio: number, tell: Tell<unknown, Told>, pressed: Matter): Promise<Told> =>
  settle(
    {
      kind: 'points ratio',
      content: ratio,
      called: `积分比 ${ratio}%`,
      where: '店铺设置',
      trace: readTrace,
      send: ({ content }) => apiService.submitOfflineProfitRatioApply(content),
      failed: '提交失败',
    },
    tell,
    pressed,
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
  if (!status.success && !saysNone(status)) return status;
  if (!settings.success && !saysNone(settings)) return settings;
  return {
    success: true,
    data: readFlag(status.data?.hasPending) ? 'pending' : readNumber(settings.data?.offline_profit_ratio),
  };
}
