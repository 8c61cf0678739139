import type { TalentOrderRow, TalentProduct } from '../../../api/base/talentCampaigns';
import type { ApiResult } from '../../../api/core/ApiResult';
import type { Id } from '../../../api/core/fields';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { presentAlert } from '../../../platform/alerts/alert';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { cutOneOrderFromApi } from '../../../services/campaigns/cutOneOrder';
import { groupBuyOrderFromApi } from '../../../services/campaigns/groupBuyOrder';
import { idIn } from '../../../services/campaigns/orderRow';
import { isSoldOut, specsOf } from '../../../services/campaigns/products';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { showUnlessDone } from '../../../services/exactlyOnce/showUnlessDone';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useAuth } from '../../../services/session/AuthContext';
import { CAMPAIGNS, type Campaign } from '../campaigns';
import { newestOrder } from '../ownOrders';

/** Starts an order for a product and leads to it: above the catalogue, or in the place of the product's own page. */
export function useStartOrder(variant: Campaign['variant'], lead: 'push' | 'replace') {
  const navigation = useAppNavigation();
  const { isLoggedIn } = useAuth();
  const { isBusy, run } = useOneAtATime();

  const open = (orderId: Id, row?: TalentOrderRow) => {
    if (variant === 'groupBuy')
      navigation[lead]('DrGroupBuyDetail', { orderId, item: row && groupBuyOrderFromApi(row) });
    else navigation[lead]('DrCutOneDetail', { orderId, item: row && cutOneOrderFromApi(row) });
  };

  /** An order takes stock: when its answer is lost, the platform is looked at before anything is said. */
  const create = ({ id, title }: TalentProduct, specIndex: number, origin: DialogOrigin) =>
    sendExactlyOnce(
      {
        kind: 'start order',
        of: { variant, id, specIndex },
        called: `「${title}」`,
        whereToCheck: '我的拼团',
        followUp: 'another',
        loadServerState: ({ of }) => newestOrder(CAMPAIGNS[of.variant].listOwn, of.id, of.specIndex),
        send: async ({ of }): Promise<ApiResult<TalentOrderRow>> => {
          const answer = await CAMPAIGNS[of.variant].create(of.id, undefined, of.specIndex);
          // An order that came without its record is looked up like a lost one.
          return answer.success && !answer.data ? { success: false, outcomeUnknown: true } : answer;
        },
        failureMessage: '请登录后重试',
      },
      async (started, origin) => {
        if (showUnlessDone(started, origin, '发起失败')) return undefined;
        const { data, message } = started;
        const orderId =
          idIn(data?.orderId ?? data?.order_id ?? data?.id) ??
          // Its record was lost on the way.
          idIn((await newestOrder(CAMPAIGNS[variant].listOwn, id, specIndex)).data);
        // Whoever has gone on finds it in their list.
        if (!navigation.isFocused()) return undefined;
        if (!orderId) return showAlert(origin, '提示', '已发起，请到「我的拼团」查看');
        open(orderId, data);
        // Its own page has come, and names it.
        const opened = { ...origin, actionName: undefined };
        return variant === 'groupBuy' && message?.trim() ? showAlert(opened, '提示', message) : undefined;
      },
      origin,
    );

  return {
    isStarting: ({ id }: TalentProduct) => isBusy(id),
    start: (product: TalentProduct, specIndex: number) =>
      run(product.id, async (origin) => {
        if (isSoldOut(specsOf(product)[specIndex] ?? {})) return presentAlert('提示', '该规格库存已售罄');
        if (!isLoggedIn) return navigation.navigate('Login');
        await create(product, specIndex, origin);
      }),
  };
}
