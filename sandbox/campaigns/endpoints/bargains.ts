import type { CutOneHelpRecord } from '../../../src/api/base/talentBargain';
import { Chat } from '../../chat/Chat';
import { notify } from '../../chat/notices';
import { signedIn, type Platform } from '../../core/Platform';
import { done, ok, page, refuse } from '../../core/replies';
import { Bargains, headsOf, type Bargain } from '../Bargains';
import { GroupBuys } from '../GroupBuys';
import { describe } from '../products';
import { masked } from './groupBuys';

const PATH = '/api/public/talent-cut-one-orders';
const NOT_FOUND = '砍价活动不存在';

/** Bringing a price down with the help of friends. */
export function bargains(platform: Platform): void {
  const { people } = platform;
  const known = platform.of(Bargains);
  const groupBuys = platform.of(GroupBuys);
  const chat = platform.of(Chat);

  platform.on<'getTalentCutOneProducts'>('GET /api/public/talent-cut-one-products', ({ query }) =>
    ok(known.products.filter(({ title, description }) => `${title}${description}`.includes(query.q ?? ''))),
  );

  platform.on<'createTalentCutOneOrder'>(
    `POST ${PATH}`,
    signedIn(({ person, body }) => {
      const isRunning = ({ starter, product, status }: Bargain) =>
        starter === person && product.id === Number(body.product_id) && status === 'ongoing';
      if (known.all.some(isRunning)) return refuse('您已发起该商品的砍价，请先完成或取消');
      const bargain = known.start(person, body.product_id, Number(body.spec_index) || 0);
      return bargain ? done('已发起，快去邀请好友助力吧', asRow(bargain)) : refuse('该规格已售罄');
    }),
  );

  platform.on<'getMyTalentCutOneOrders'>(
    `GET ${PATH}/my`,
    signedIn(({ person, query }) => {
      const own = known.all.filter(({ starter }) => starter === person);
      return ok(page(own.toReversed().map(asRow), query));
    }),
  );

  platform.on<'getTalentCutOneOrderDetail'>(
    `GET ${PATH}/detail`,
    signedIn(({ person, query }) => {
      const bargain = known.find(query.order_id);
      return bargain?.starter === person ? ok({ ...asRow(bargain), helpList: helpsOf(bargain) }) : refuse(NOT_FOUND);
    }),
  );

  platform.on<'getTalentCutOneOrderByShareUuid'>(`GET ${PATH}/by-uuid/:uuid`, ({ params }) => {
    const bargain = known.shared(params.uuid);
    return bargain ? ok({ ...asRow(bargain), helpList: helpsOf(bargain) }) : refuse(NOT_FOUND);
  });

  const tellStarter = ({ id, shareUuid, starter, product }: Bargain, friend: string) =>
    notify(chat, {
      from: 'vaxo_dr',
      to: starter.profile.uuid,
      title: `${friend} 帮你砍了一刀`,
      content: product.title,
      about: { type: 'talent_cut_one_chopped', order_id: id, share_uuid: shareUuid },
    });

  platform.on<'helpTalentCutOneOrder'>(
    `POST ${PATH}/help`,
    signedIn(({ person, body }) => {
      const bargain = known.shared(body.uuid);
      if (bargain?.status !== 'ongoing') return refuse('活动已结束');
      if (bargain.starter === person) return refuse('不能给自己助力');
      if (bargain.helps.some((help) => help.person === person)) return refuse('您已经助力过了');
      known.help(bargain, person);
      tellStarter(bargain, masked(person));
      return done(`助力成功，帮好友砍掉 ¥${bargain.helps[0]!.amount}`, { super_crit: false });
    }),
  );

  platform.on<'cancelTalentCutOneOrder'>(
    `POST ${PATH}/cancel`,
    signedIn(({ person, body }) => {
      const bargain = known.find(body.order_id);
      if (bargain?.starter !== person) return refuse(NOT_FOUND);
      known.end(bargain, 'cancelled');
      return done('砍价已取消');
    }),
  );

  const friendHelps = (heads: number) => () => {
    const bargain = known.all.findLast(({ status }) => status === 'ongoing');
    const friend = people
      .all()
      .find((person) => person !== bargain?.starter && !bargain?.helps.some((help) => help.person === person));
    if (!bargain || !friend) return;
    known.help(bargain, friend, heads);
    tellStarter(bargain, masked(friend));
  };
  platform.event('拼团和砍价', '一位朋友助力（1 人头）', friendHelps(1));
  platform.event('拼团和砍价', '一位新用户助力（3 人头）', friendHelps(3));
  platform.event('拼团和砍价', '超级暴击（5 人头）', friendHelps(5));
  platform.event('拼团和砍价', '进行中的时间都到了', () => {
    for (const bargain of known.all) known.end(bargain, 'expired');
    for (const group of groupBuys.all) if (group.status === 'ongoing') groupBuys.end(group, 'failed');
  });
}

const asRow = (bargain: Bargain) => ({
  orderId: bargain.id,
  shareUuid: bargain.shareUuid,
  ...describe(bargain.product, bargain.specIndex),
  targetPrice: bargain.spec.target_price,
  currentPrice: bargain.price,
  originalPrice: bargain.spec.original_price,
  helpCount: bargain.helps.length,
  targetHelpHeads: bargain.product.target_help_heads,
  helpHeadSum: headsOf(bargain),
  status: bargain.status,
  ...(bargain.status === 'success' && { paymentStatus: 'pending', payAmount: bargain.price }),
  endTime: bargain.endTime,
  createdAt: bargain.createdAt,
});

const helpsOf = ({ helps }: Bargain): CutOneHelpRecord[] =>
  helps.map(({ person, at, amount, heads }) => ({
    helperMask: masked(person),
    helperAvatar: person.profile.avatar,
    createdAt: at,
    cutAmount: amount,
    headWeight: heads,
  }));
