import type { TalentOrderRow, TalentProduct } from '../../../api/base/talentCampaigns';
import type { ApiResult } from '../../../api/core/ApiResult';
import type { Id } from '../../../api/core/fields';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { presentAlert } from '../../../platform/alerts/alert';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { cutOneOrderFromApi } from '../../../services/campaigns/cutOneOrder';
import { groupBuyOrderFromApi } from '../../../services/campaigns/groupBuyOrder';
import { getProductSpecs, isSoldOut } from '../../../services/campaigns/products';
import { readPositiveId } from '../../../services/campaigns/readOrderFields';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { showReasonIfNotDone } from '../../../services/exactlyOnce/showReasonIfNotDone';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useAuth } from '../../../services/session/AuthContext';
import { CAMPAIGNS, type Campaign } from '../campaigns';
import { loadNewestOrderId } from '../ownOrders';

/**
 * Creates an order for a product, and opens the order's page: on top of the product list (`push`), or instead of the
 * product's page (`replace`).
 */
export function useStartOrder(variant: Campaign['variant'], openMethod: 'push' | 'replace') {
  const navigation = useAppNavigation();
  const { isLoggedIn } = useAuth();
  const { isBusy, run } = useOneAtATime();

  const open = (orderId: Id, row?: TalentOrderRow) => {
    if (variant === 'groupBuy')
      navigation[openMethod]('DrGroupBuyDetail', { orderId, item: row && groupBuyOrderFromApi(row) });
    else navigation[openMethod]('DrCutOneDetail', { orderId, item: row && cutOneOrderFromApi(row) });
  };

  /**
   * An order reserves stock, so it must not be created twice. If no response arrives, the app looks for the order on
   * the server.
   */
  const create = ({ id, title }: TalentProduct, specIndex: number, origin: DialogOrigin) =>
    sendExactlyOnce(
      {
        kind: 'start order',
        target: { variant, id, specIndex },
        actionName: `「${title}」`,
        whereToCheck: '我的拼团',
        followUp: 'another',
        loadServerState: ({ target }) =>
          loadNewestOrderId(CAMPAIGNS[target.variant].loadOwnOrders, target.id, target.specIndex),
        send: async ({ target }): Promise<ApiResult<TalentOrderRow>> => {
          const response = await CAMPAIGNS[target.variant].createOrder(target.id, undefined, target.specIndex);
          // If the response doesn't contain the order, treat it as lost: the app then looks for the order on the
          // server.
          return response.success && !response.data ? { success: false, outcomeUnknown: true } : response;
        },
        failureMessage: '请登录后重试',
      },
      async (started, origin) => {
        if (showReasonIfNotDone(started, origin, '发起失败')) return undefined;
        const { data, message } = started;
        const orderId =
          readPositiveId(data?.orderId ?? data?.order_id ?? data?.id) ??
          // The response was lost, so look up the id.
          readPositiveId((await loadNewestOrderId(CAMPAIGNS[variant].loadOwnOrders, id, specIndex)).data);
        // If the user has left this screen, don't open the order. The user finds it in the list of campaigns.
        if (!navigation.isFocused()) return undefined;
        if (!orderId) return showAlert(origin, '提示', '已发起，请到「我的拼团」查看');
        open(orderId, data);
        // The order's page is open now, so the dialog needn't name the order.
        const opened = { ...origin, actionName: undefined };
        return variant === 'groupBuy' && message?.trim() ? showAlert(opened, '提示', message) : undefined;
      },
      origin,
    );

  return {
    isStarting: ({ id }: TalentProduct) => isBusy(id),
    start: (product: TalentProduct, specIndex: number) =>
      run(product.id, async (origin) => {
        if (isSoldOut(getProductSpecs(product)[specIndex] ?? {})) return presentAlert('提示', '该规格库存已售罄');
        if (!isLoggedIn) return navigation.navigate('Login');
        await create(product, specIndex, origin);
      }),
  };
}
