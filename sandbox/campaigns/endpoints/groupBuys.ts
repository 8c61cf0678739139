import type { GroupBuyParticipantRecord, GroupBuyReceiver, GroupBuyRoster } from '../../../src/api/base/talentGroupBuy';
import { Chat } from '../../chat/Chat';
import { notify } from '../../chat/notices';
import type { Person } from '../../core/people';
import { signedIn, type Call, type Platform } from '../../core/Platform';
import { done, ok, page, refuse } from '../../core/replies';
import { GroupBuys, paidIn, type GroupBuy, type Member } from '../GroupBuys';
import { describe } from '../products';

const PATH = '/api/public/talent-group-buy-orders';
const NOT_FOUND = '拼单不存在';

/** Buying together at a talent's. */
export function groupBuys(platform: Platform): void {
  const { people } = platform;
  const groups = platform.of(GroupBuys);
  const chat = platform.of(Chat);

  platform.on<'getTalentGroupBuyProducts'>('GET /api/public/talent-group-buy-products', ({ query }) =>
    ok(groups.products.filter(({ title, description }) => `${title}${description}`.includes(query.q ?? ''))),
  );

  const started = (person: Person) => groups.all.filter(({ members }) => members[0]!.person === person);
  const joined = (person: Person) =>
    groups.all.filter(({ members }) => members.slice(1).some((member) => member.person === person));

  platform.on<'createTalentGroupBuyOrder'>(
    `POST ${PATH}`,
    signedIn(({ person, body }) => {
      const isRunning = ({ product, status }: GroupBuy) =>
        product.id === Number(body.product_id) && ['pending_payment', 'ongoing'].includes(status);
      if (started(person).some(isRunning)) return refuse('您已发起该商品的拼团，请先完成或取消');
      const group = groups.start(person, body.product_id, Number(body.spec_index) || 0);
      return group ? done('拼单已创建，请尽快支付', asRow(group)) : refuse('该规格已售罄');
    }),
  );

  platform.on<'getMyTalentGroupBuyOrders'>(
    `GET ${PATH}/my`,
    signedIn(({ person, query }) => ok(page(started(person).toReversed().map(asRow), query))),
  );

  platform.on<'getMyJoinedTalentGroupBuyOrders'>(
    `GET ${PATH}/my-joined`,
    signedIn(({ person, query }) => {
      const rows = joined(person).map((group) => {
        const own = group.members.find((member) => member.person === person)!;
        return {
          ...asRow(group),
          joinedAt: own.joinedAt,
          participantId: own.id,
          participantPaymentStatus: own.paid ? 'paid' : 'pending',
        };
      });
      return ok(page(rows.toReversed(), query));
    }),
  );

  /** Only for whoever started it. */
  const own = <Result>(work: (group: GroupBuy, body: Call['body']) => Result) =>
    signedIn(({ person, query, body }) => {
      const group = groups.find(query.order_id ?? body?.order_id);
      if (group?.members[0]!.person !== person) return refuse(NOT_FOUND);
      groups.settle(group);
      return work(group, body);
    });

  platform.on<'getTalentGroupBuyOrderDetail'>(
    `GET ${PATH}/detail`,
    own((group) => ok(asRow(group))),
  );

  platform.on<'getTalentGroupBuyOrderByShareUuid'>(`GET ${PATH}/by-uuid/:uuid`, ({ params }) => {
    const group = groups.shared(params.uuid);
    return group ? ok(asRow(group)) : refuse(NOT_FOUND);
  });

  platform.on<'getTalentGroupBuyMyParticipant'>(
    `GET ${PATH}/participant/me`,
    signedIn(({ person, query }) => {
      const group = groups.find(query.order_id);
      const member = group?.members.find((each) => each.person === person);
      return group && member ? ok(asParticipant(group, member)) : refuse('您还没有参团');
    }),
  );

  platform.on<'getTalentGroupBuyRoster'>(`GET ${PATH}/roster`, ({ query }) => {
    const group = groups.find(query.order_id);
    return group?.shareUuid === query.share_uuid ? ok(rosterOf(group!)) : refuse(NOT_FOUND);
  });

  platform.on<'updateTalentGroupBuyOrderReceiver'>(
    `POST ${PATH}/receiver`,
    own((group, body) => {
      group.members[0]!.receiver = body as GroupBuyReceiver;
      return done('收货信息已保存');
    }),
  );

  platform.on<'joinTalentGroupBuyOrder'>(
    `POST ${PATH}/join`,
    signedIn(({ person, body }) => {
      const group = groups.shared(body.uuid);
      if (group?.status !== 'ongoing') return refuse('该拼单已结束');
      if (group.members.some((member) => member.person === person)) return refuse('您已在该拼单中');
      groups.join(group, person, body as GroupBuyReceiver);
      return done('参团成功，请前往小程序完成支付');
    }),
  );

  platform.on<'createTalentGroupBuyPayOrder'>(
    `POST ${PATH}/pay/create`,
    own((group) => {
      if (group.status !== 'pending_payment') return refuse('订单状态已变化，请刷新');
      const payload = `https://qr.alipay.example/GB${group.id}`;
      return ok({ raw: { ret_code: '0000', ret_msg: '交易成功', payload, txn_seqno: `GB${group.id}` } });
    }),
  );

  platform.on<'confirmTalentGroupBuyPay'>(
    `POST ${PATH}/pay/confirm`,
    own((group) => ok({ paid: group.members[0]!.paid, failed: ['failed', 'cancelled'].includes(group.status) })),
  );

  platform.on<'cancelTalentGroupBuyOrder'>(
    `POST ${PATH}/cancel`,
    own((group) => {
      const isPaid = group.members[0]!.paid;
      groups.end(group, 'cancelled');
      return done(isPaid ? '已取消，款项将原路退回' : '拼单已取消');
    }),
  );

  platform.on<'cancelTalentGroupBuyParticipant'>(
    `POST ${PATH}/participant/cancel`,
    signedIn(({ person, body }) => {
      const group = groups.find(body.order_id);
      const member = group?.members.slice(1).find((each) => each.person === person);
      if (group?.status !== 'ongoing' || !member) return refuse('当前不能退出');
      group.members = group.members.filter((each) => each !== member);
      return done('已退出拼单');
    }),
  );

  groups.onSuccess((group) => {
    for (const { person } of group.members)
      notify(chat, {
        from: 'vaxo_dr',
        to: person.profile.uuid,
        title: '拼单成功',
        content: `${group.product.title}已成团，商家正在备货。`,
        about: { type: 'talent_group_buy_completed', order_id: group.id, share_uuid: group.shareUuid },
      });
  });

  const newest = (status: GroupBuy['status']) => groups.all.findLast((group) => group.status === status);
  const strangers = () => people.all().filter(({ profile }) => !profile.uuid.startsWith('person-'));
  platform.event('拼团和砍价', '一位朋友参团并付款', () => {
    const group = newest('ongoing');
    const friend = strangers().find((person) => !group?.members.some((member) => member.person === person));
    if (group && friend) groups.pay(group, groups.join(group, friend), Date.now());
  });
  platform.event('拼团和砍价', '参团的人都付了款', () => {
    for (const group of groups.all) for (const member of group.members) groups.pay(group, member, Date.now());
  });
  platform.event('拼团和砍价', '成团的包裹发出', () => {
    const group = groups.all.findLast(({ status, shipped }) => status === 'success' && !shipped);
    if (group) group.shipped = { at: Date.now(), company: '黔运快递', trackingNo: `QY${group.id}88013` };
  });
  platform.event('拼团和砍价', '拼团的钱晚到 10 秒', () => (groups.delayMs = 10_000));
  platform.event('拼团和砍价', '拼团的钱马上到', () => (groups.delayMs = 0));
}

const shippingOf = ({ status, shipped }: GroupBuy) => ({
  deliveryStatus: shipped ? 'shipped' : status === 'success' ? 'pending_shipment' : 'none',
  ...(shipped && { trackingNo: shipped.trackingNo, shippingCompany: shipped.company, shippedAt: shipped.at }),
});

const receiverOf = ({ receiver }: Member) => ({
  receiverName: receiver?.receiver_name,
  receiverPhone: receiver?.receiver_phone,
  receiverAddress: receiver?.receiver_address,
});

const paymentOf = (group: GroupBuy, { paid, paidAt, id }: Member) =>
  paid
    ? { paymentStatus: 'paid', paidAt, payTxnSeqno: `GB${group.id}${id}`, paymentChannel: 'alipay' }
    : { paymentStatus: ['cancelled', 'failed'].includes(group.status) ? 'cancelled' : 'pending' };

const asRow = (group: GroupBuy) => ({
  orderId: group.id,
  shareUuid: group.shareUuid,
  ...describe(group.product, group.specIndex),
  currentPrice: group.spec.group_price,
  originalPrice: group.spec.original_price,
  groupCount: group.product.group_count,
  participants: Math.max(1, paidIn(group)),
  status: group.status,
  payAmount: group.spec.group_price,
  createdAt: group.createdAt,
  endTime: group.endTime,
  ...paymentOf(group, group.members[0]!),
  ...receiverOf(group.members[0]!),
  ...shippingOf(group),
});

const asParticipant = (group: GroupBuy, member: Member): GroupBuyParticipantRecord => ({
  participantId: member.id,
  joinPayAmount: group.spec.group_price,
  ...paymentOf(group, member),
  ...receiverOf(member),
  ...shippingOf(group),
});

const rosterOf = (group: GroupBuy): GroupBuyRoster => ({
  groupCount: group.product.group_count,
  participantCount: Math.max(1, paidIn(group)),
  members: group.members.map((member, index) => ({
    role: index === 0 ? 'promoter' : 'participant',
    recordId: member.id,
    tag: index === 0 ? '发起人' : `团员 ${index}`,
    nameMasked: masked(member.person),
    payAmount: group.spec.group_price,
    ...paymentOf(group, member),
  })),
});

/** 许** */
export const masked = ({ profile }: Person) => `${(profile.nickname ?? '').charAt(0)}**`;
