/*
 * Lets users start, view, share and cancel bargains and lets friends lower the price. Requests and
 * control events work on the same Bargains state, which keeps the price, status and stock
 * consistent, while this code checks who may act and shapes the replies. A help, whether from a
 * request or an event, is recorded first and then announced to the starter through Chat. The last
 * event also ends group buys.
 */
import type { CutOneHelpRecord } from '../../../src/api/base/talentBargain';
import { Chat } from '../../chat/Chat';
import { sendNotice } from '../../chat/notices';
import { requireSignIn, type LocalServer } from '../../core/LocalServer';
import { ok, okWithMessage, paginate, refuse } from '../../core/replies';
import { Bargains, countHelpHeads, type Bargain } from '../Bargains';
import { GroupBuys } from '../GroupBuys';
import { getProductFields } from '../products';
import { maskName } from './groupBuys';

const PATH = '/api/public/talent-cut-one-orders';
const NOT_FOUND = '砍价活动不存在';

export function addBargainEndpoints(server: LocalServer): void {
  const { users } = server;
  const bargainStore = server.getState(Bargains);
  const groupBuys = server.getState(GroupBuys);
  const chat = server.getState(Chat);

  // The search is case-sensitive and looks in the title and description joined together.
  server.addEndpoint<'getTalentCutOneProducts'>('GET /api/public/talent-cut-one-products', ({ query }) =>
    ok(bargainStore.products.filter(({ title, description }) => `${title}${description}`.includes(query.q ?? ''))),
  );

  server.addEndpoint<'createTalentCutOneOrder'>(
    `POST ${PATH}`,
    requireSignIn(({ user, body }) => {
      // A user may run several bargains at once, but only one for each product. Finished, expired
      // and cancelled ones don't block a new start.
      const isRunning = ({ starter, product, status }: Bargain) =>
        starter === user && product.id === Number(body.product_id) && status === 'ongoing';
      if (bargainStore.all.some(isRunning)) return refuse('您已发起该商品的砍价，请先完成或取消');
      // A missing or non-numeric spec_index becomes 0, the first variant.
      const bargain = bargainStore.start(user, body.product_id, Number(body.spec_index) || 0);
      return bargain ? okWithMessage('已发起，快去邀请好友助力吧', asRow(bargain)) : refuse('该规格已售罄');
    }),
  );

  server.addEndpoint<'getMyTalentCutOneOrders'>(
    `GET ${PATH}/my`,
    requireSignIn(({ user, query }) => {
      // The store keeps the oldest first, so the list is reversed before it is cut into pages.
      const own = bargainStore.all.filter(({ starter }) => starter === user);
      return ok(paginate(own.toReversed().map(asRow), query));
    }),
  );

  server.addEndpoint<'getTalentCutOneOrderDetail'>(
    `GET ${PATH}/detail`,
    requireSignIn(({ user, query }) => {
      const bargain = bargainStore.find(query.order_id);
      // An unknown order and another user's order get the same reply.
      return bargain?.starter === user
        ? ok({ ...asRow(bargain), helpList: toHelpRecords(bargain) })
        : refuse(NOT_FOUND);
    }),
  );

  // Works without signing in and for a bargain in any status, so a shared link still shows one
  // that has ended.
  server.addEndpoint<'getTalentCutOneOrderByShareUuid'>(`GET ${PATH}/by-uuid/:uuid`, ({ params }) => {
    const bargain = bargainStore.findByShareUuid(params.uuid);
    return bargain ? ok({ ...asRow(bargain), helpList: toHelpRecords(bargain) }) : refuse(NOT_FOUND);
  });

  const notifyStarter = ({ id, shareUuid, starter, product }: Bargain, friend: string) =>
    sendNotice(chat, {
      from: 'vaxo_dr',
      to: starter.profile.uuid,
      title: `${friend} 帮你砍了一刀`,
      content: product.title,
      about: { type: 'talent_cut_one_chopped', order_id: id, share_uuid: shareUuid },
    });

  server.addEndpoint<'helpTalentCutOneOrder'>(
    `POST ${PATH}/help`,
    requireSignIn(({ user, body }) => {
      const bargain = bargainStore.findByShareUuid(body.uuid);
      // Also catches an unknown uuid, whose status is undefined.
      if (bargain?.status !== 'ongoing') return refuse('活动已结束');
      if (bargain.starter === user) return refuse('不能给自己助力');
      if (bargain.helps.some((help) => help.user === user)) return refuse('您已经助力过了');
      bargainStore.addHelp(bargain, user);
      notifyStarter(bargain, maskName(user));
      // addHelp puts the new help in front, so helps[0] is the one just made. Reading it before
      // that call would give an earlier friend's amount, or nothing.
      return okWithMessage(`助力成功，帮好友砍掉 ¥${bargain.helps[0]!.amount}`, { super_crit: false });
    }),
  );

  server.addEndpoint<'cancelTalentCutOneOrder'>(
    `POST ${PATH}/cancel`,
    requireSignIn(({ user, body }) => {
      const bargain = bargainStore.find(body.order_id);
      if (bargain?.starter !== user) return refuse(NOT_FOUND);
      // end() changes only ongoing bargains, so cancelling twice doesn't return the stock twice.
      bargainStore.end(bargain, 'cancelled');
      return okWithMessage('砍价已取消');
    }),
  );

  // Returns an event handler that uses the latest started ongoing bargain and the first user who
  // is neither its starter nor a helper. With 5 heads missing and 50 yuan left to cut, 1 head cuts
  // 10, 3 heads cut 30, and 5 heads cut all 50 and finish the bargain.
  const addFriendHelp = (heads: number) => () => {
    const bargain = bargainStore.all.findLast(({ status }) => status === 'ongoing');
    const friend = users
      .all()
      .find((user) => user !== bargain?.starter && !bargain?.helps.some((help) => help.user === user));
    if (!bargain || !friend) return;
    bargainStore.addHelp(bargain, friend, heads);
    notifyStarter(bargain, maskName(friend));
  };
  server.addEvent('拼团和砍价', '一位朋友助力（1 人头）', addFriendHelp(1));
  server.addEvent('拼团和砍价', '一位新用户助力（3 人头）', addFriendHelp(3));
  server.addEvent('拼团和砍价', '超级暴击（5 人头）', addFriendHelp(5));
  server.addEvent('拼团和砍价', '进行中的时间都到了', () => {
    for (const bargain of bargainStore.all) bargainStore.end(bargain, 'expired');
    // The status check matters here: end() would also fail groups that still await their first
    // payment.
    for (const group of groupBuys.all) if (group.status === 'ongoing') groupBuys.end(group, 'failed');
  });
}

/**
 * helpCount counts friends and helpHeadSum counts heads, so one friend with 3 heads gives 1 and 3.
 * Payment fields appear only after success, when the price has reached the target.
 */
const asRow = (bargain: Bargain) => ({
  orderId: bargain.id,
  shareUuid: bargain.shareUuid,
  ...getProductFields(bargain.product, bargain.specIndex),
  targetPrice: bargain.spec.target_price,
  currentPrice: bargain.price,
  originalPrice: bargain.spec.original_price,
  helpCount: bargain.helps.length,
  targetHelpHeads: bargain.product.target_help_heads,
  helpHeadSum: countHelpHeads(bargain),
  status: bargain.status,
  ...(bargain.status === 'success' && { paymentStatus: 'pending', payAmount: bargain.price }),
  endTime: bargain.endTime,
  createdAt: bargain.createdAt,
});

/**
 * Keeps the order of `helps`, newest first, and shows friends only by their masked names.
 */
const toHelpRecords = ({ helps }: Bargain): CutOneHelpRecord[] =>
  helps.map(({ user, at, amount, heads }) => ({
    helperMask: maskName(user),
    helperAvatar: user.profile.avatar,
    createdAt: at,
    cutAmount: amount,
    headWeight: heads,
  }));
