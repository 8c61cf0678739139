/*
 * Serves group buys from the starter's order to the parcel, all on the shared GroupBuys state. A
 * starter creates a group and pays, which opens it for others to join; enough arrived payments
 * make it succeed, and each member then gets a notice. Payments are recorded here only by control
 * events, and they count once updateStatus finds that their date has come. The starter's endpoints
 * run that update before their own work, while the other reads show the status as last updated.
 * The functions at the end turn groups and members into replies.
 */
import type { GroupBuyParticipantRecord, GroupBuyReceiver, GroupBuyRoster } from '../../../src/api/base/talentGroupBuy';
import { Chat } from '../../chat/Chat';
import { sendNotice } from '../../chat/notices';
import { requireSignIn, type LocalServer, type RoutedRequest } from '../../core/LocalServer';
import { ok, okWithMessage, paginate, refuse } from '../../core/replies';
import type { User } from '../../core/users';
import { countPaidMembers, GroupBuys, type GroupBuy, type GroupBuyMember } from '../GroupBuys';
import { getProductFields } from '../products';

const PATH = '/api/public/talent-group-buy-orders';
const NOT_FOUND = '拼单不存在';

export function addGroupBuyEndpoints(server: LocalServer): void {
  const { users } = server;
  const groups = server.getState(GroupBuys);
  const chat = server.getState(Chat);

  server.addEndpoint<'getTalentGroupBuyProducts'>('GET /api/public/talent-group-buy-products', ({ query }) =>
    ok(groups.products.filter(({ title, description }) => `${title}${description}`.includes(query.q ?? ''))),
  );

  // The starter is recognised by position alone, so members[0] must remain the starter for as long
  // as the group exists.
  const startedBy = (user: User) => groups.all.filter(({ members }) => members[0]!.user === user);
  const joinedBy = (user: User) =>
    groups.all.filter(({ members }) => members.slice(1).some((member) => member.user === user));

  server.addEndpoint<'createTalentGroupBuyOrder'>(
    `POST ${PATH}`,
    requireSignIn(({ user, body }) => {
      // An unpaid group counts as running too, so a user can't open a second one for the same
      // product before paying.
      const isRunning = ({ product, status }: GroupBuy) =>
        product.id === Number(body.product_id) && ['pending_payment', 'ongoing'].includes(status);
      if (startedBy(user).some(isRunning)) return refuse('您已发起该商品的拼团，请先完成或取消');
      const group = groups.start(user, body.product_id, Number(body.spec_index) || 0);
      return group ? okWithMessage('拼单已创建，请尽快支付', asRow(group)) : refuse('该规格已售罄');
    }),
  );

  server.addEndpoint<'getMyTalentGroupBuyOrders'>(
    `GET ${PATH}/my`,
    requireSignIn(({ user, query }) => ok(paginate(startedBy(user).toReversed().map(asRow), query))),
  );

  server.addEndpoint<'getMyJoinedTalentGroupBuyOrders'>(
    `GET ${PATH}/my-joined`,
    requireSignIn(({ user, query }) => {
      // The row's paymentStatus belongs to the starter. The user's own payment is therefore added
      // separately as participantPaymentStatus.
      const rows = joinedBy(user).map((group) => {
        const own = group.members.find((member) => member.user === user)!;
        return {
          ...asRow(group),
          joinedAt: own.joinedAt,
          participantId: own.id,
          participantPaymentStatus: own.paid ? 'paid' : 'pending',
        };
      });
      // Sorted by when the groups were started, newest first, not by when the user joined.
      return ok(paginate(rows.toReversed(), query));
    }),
  );

  /** Refuses users who didn't start the group. Updates the group's status before the endpoint's own work. */
  const requireStarter = <Result>(work: (group: GroupBuy, body: RoutedRequest['body']) => Result) =>
    requireSignIn(({ user, query, body }) => {
      // GET requests carry order_id in the query and POST requests in the body, which may be
      // absent on a GET.
      const group = groups.find(query.order_id ?? body?.order_id);
      if (group?.members[0]!.user !== user) return refuse(NOT_FOUND);
      // A payment dated 10 seconds ahead isn't marked as paid when it is recorded. Without this
      // call, the starter's later requests would keep seeing it as pending.
      groups.updateStatus(group);
      return work(group, body);
    });

  server.addEndpoint<'getTalentGroupBuyOrderDetail'>(
    `GET ${PATH}/detail`,
    requireStarter((group) => ok(asRow(group))),
  );

  server.addEndpoint<'getTalentGroupBuyOrderByShareUuid'>(`GET ${PATH}/by-uuid/:uuid`, ({ params }) => {
    const group = groups.findByShareUuid(params.uuid);
    return group ? ok(asRow(group)) : refuse(NOT_FOUND);
  });

  server.addEndpoint<'getTalentGroupBuyMyParticipant'>(
    `GET ${PATH}/participant/me`,
    requireSignIn(({ user, query }) => {
      // The starter is a member as well, so this also answers for the user who started the group.
      const group = groups.find(query.order_id);
      const member = group?.members.find((each) => each.user === user);
      return group && member ? ok(asParticipant(group, member)) : refuse('您还没有参团');
    }),
  );

  server.addEndpoint<'getTalentGroupBuyRoster'>(`GET ${PATH}/roster`, ({ query }) => {
    const group = groups.find(query.order_id);
    return group?.shareUuid === query.share_uuid ? ok(rosterOf(group!)) : refuse(NOT_FOUND);
  });

  server.addEndpoint<'updateTalentGroupBuyOrderReceiver'>(
    `POST ${PATH}/receiver`,
    requireStarter((group, body) => {
      // Only the shipment locks the address; it can still change after the group has succeeded.
      if (group.shipment) return refuse('包裹已发出，不能修改收货信息');
      group.members[0]!.receiver = body as GroupBuyReceiver;
      return okWithMessage('收货信息已保存');
    }),
  );

  server.addEndpoint<'joinTalentGroupBuyOrder'>(
    `POST ${PATH}/join`,
    requireSignIn(({ user, body }) => {
      const group = groups.findByShareUuid(body.uuid);
      // A group whose starter hasn't paid is still pending_payment and can't be joined yet.
      if (group?.status !== 'ongoing') return refuse('该拼单已结束');
      if (group.members.some((member) => member.user === user)) return refuse('您已在该拼单中');
      // Joining only reserves a place. The member starts unpaid and doesn't count towards the
      // group's size until a payment arrives.
      groups.join(group, user, body as GroupBuyReceiver);
      return okWithMessage('参团成功，请前往小程序完成支付');
    }),
  );

  server.addEndpoint<'createTalentGroupBuyPayOrder'>(
    `POST ${PATH}/pay/create`,
    requireStarter((group) => {
      // Once the first payment has arrived, the update in requireStarter has moved the group on,
      // so no second payment can be created.
      if (group.status !== 'pending_payment') return refuse('订单状态已变化，请刷新');
      const payload = `https://qr.alipay.example/GB${group.id}`;
      return ok({ raw: { ret_code: '0000', ret_msg: '交易成功', payload, txn_seqno: `GB${group.id}` } });
    }),
  );

  // Records nothing; it reports whether the starter's payment has arrived, so a client can ask
  // repeatedly until `paid` or `failed` is true.
  server.addEndpoint<'confirmTalentGroupBuyPay'>(
    `POST ${PATH}/pay/confirm`,
    requireStarter((group) => ok({ paid: group.members[0]!.paid, failed: isOver(group) })),
  );

  server.addEndpoint<'cancelTalentGroupBuyOrder'>(
    `POST ${PATH}/cancel`,
    requireStarter((group) => {
      const isPaid = group.members[0]!.paid;
      // end() changes the status and the stock but not the members' `paid` flags. paymentOf later
      // shows those payments as refunded because the group is over.
      groups.end(group, 'cancelled');
      return okWithMessage(isPaid ? '已取消，款项将原路退回' : '拼单已取消');
    }),
  );

  server.addEndpoint<'cancelTalentGroupBuyParticipant'>(
    `POST ${PATH}/participant/cancel`,
    requireSignIn(({ user, body }) => {
      const group = groups.find(body.order_id);
      // Skips the starter, who has to cancel the whole group instead.
      const member = group?.members.slice(1).find((each) => each.user === user);
      if (group?.status !== 'ongoing' || !member) return refuse('当前不能退出');
      // Removing only later members keeps the starter in first place. The user can join again
      // afterwards and then gets a new member id.
      group.members = group.members.filter((each) => each !== member);
      return okWithMessage('已退出拼单');
    }),
  );

  // Runs once for each group, because updateStatus calls listeners only on the step from ongoing
  // to success.
  groups.onSuccess((group) => {
    for (const { user } of group.members)
      sendNotice(chat, {
        from: 'vaxo_dr',
        to: user.profile.uuid,
        title: '拼单成功',
        content: `${group.product.title}已成团，商家正在备货。`,
        about: { type: 'talent_group_buy_completed', order_id: group.id, share_uuid: group.shareUuid },
      });
  });

  // Groups are stored in the order they were started, so the last match is the newest.
  const newest = (status: GroupBuy['status']) => groups.all.findLast((group) => group.status === status);
  const getOtherUsers = () => users.all().filter(({ profile }) => !profile.uuid.startsWith('person-'));
  server.addEvent('拼团和砍价', '一位朋友参团并付款', () => {
    const group = newest('ongoing');
    const friend = getOtherUsers().find((user) => !group?.members.some((member) => member.user === user));
    // Passing the current time skips paymentDelayMs, so the payment counts immediately.
    if (group && friend) groups.pay(group, groups.join(group, friend), Date.now());
  });
  server.addEvent('拼团和砍价', '参团的人都付了款', () => {
    // pay() ignores members who already have a payment date and groups that are no longer open. If
    // a group needs 2 and has three unpaid members, the starter's payment opens it, the second
    // completes it and the third is ignored.
    for (const group of groups.all) for (const member of group.members) groups.pay(group, member, Date.now());
  });
  server.addEvent('拼团和砍价', '成团的包裹发出', () => {
    // Each use ships one group, the newest that succeeded and has no shipment yet.
    const group = groups.all.findLast(({ status, shipment }) => status === 'success' && !shipment);
    if (group) group.shipment = { at: Date.now(), company: '黔运快递', trackingNo: `QY${group.id}88013` };
  });
  // Affects only later calls of pay() that give no date. Payments already recorded keep theirs.
  server.addEvent('拼团和砍价', '拼团的钱晚到 10 秒', () => (groups.paymentDelayMs = 10_000));
  server.addEvent('拼团和砍价', '拼团的钱马上到', () => (groups.paymentDelayMs = 0));
}

/**
 * The shipment is checked first because a shipped group still has the status success.
 */
const shippingOf = ({ status, shipment }: GroupBuy) => ({
  deliveryStatus: shipment ? 'shipped' : status === 'success' ? 'pending_shipment' : 'none',
  ...(shipment && { trackingNo: shipment.trackingNo, shippingCompany: shipment.company, shippedAt: shipment.at }),
});

const receiverOf = ({ receiver }: GroupBuyMember) => ({
  receiverName: receiver?.receiver_name,
  receiverPhone: receiver?.receiver_phone,
  receiverAddress: receiver?.receiver_address,
});

/** Whether the group was cancelled or has failed. Members who have paid get their money back. */
const isOver = ({ status }: GroupBuy) => status === 'cancelled' || status === 'failed';

/**
 * Combines the member's payment with the group's fate: a paid member shows paid, or refunded once
 * the group is over, and an unpaid one pending or cancelled. Member 3001 of group 20501 gets the
 * number GB205013001.
 */
const paymentOf = (group: GroupBuy, { paid, paidAt, paymentChannel, id }: GroupBuyMember) =>
  paid
    ? {
        paymentStatus: isOver(group) ? 'refunded' : 'paid',
        paidAt,
        payTxnSeqno: `GB${group.id}${id}`,
        paymentChannel,
      }
    : { paymentStatus: isOver(group) ? 'cancelled' : 'pending' };

/**
 * Describes the group from the starter's side: payment and receiver come from members[0]. The
 * starter counts as a participant even before paying, so 0 paid members show as 1.
 */
const asRow = (group: GroupBuy) => ({
  orderId: group.id,
  shareUuid: group.shareUuid,
  ...getProductFields(group.product, group.specIndex),
  currentPrice: group.spec.group_price,
  originalPrice: group.spec.original_price,
  groupCount: group.product.group_count,
  participants: Math.max(1, countPaidMembers(group)),
  status: group.status,
  payAmount: group.spec.group_price,
  createdAt: group.createdAt,
  endTime: group.endTime,
  ...paymentOf(group, group.members[0]!),
  ...receiverOf(group.members[0]!),
  ...shippingOf(group),
});

/**
 * Payment and receiver are the member's own, but the shipping state is shared by the whole group.
 */
const asParticipant = (group: GroupBuy, member: GroupBuyMember): GroupBuyParticipantRecord => ({
  participantId: member.id,
  joinPayAmount: group.spec.group_price,
  ...paymentOf(group, member),
  ...receiverOf(member),
  ...shippingOf(group),
});

/**
 * Lists unpaid members too, so `members` can be longer than participantCount. Tags follow the
 * position: the starter, then 团员 1 and 团员 2. If 团员 1 leaves, the next member takes that tag but
 * keeps the same recordId.
 */
const rosterOf = (group: GroupBuy): GroupBuyRoster => ({
  groupCount: group.product.group_count,
  participantCount: Math.max(1, countPaidMembers(group)),
  members: group.members.map((member, index) => ({
    role: index === 0 ? 'promoter' : 'participant',
    recordId: member.id,
    tag: index === 0 ? '发起人' : `团员 ${index}`,
    nameMasked: maskName(member.user),
    payAmount: group.spec.group_price,
    ...paymentOf(group, member),
  })),
});

/** Returns the first character of the nickname and two asterisks, such as 许**. */
export const maskName = ({ profile }: User) => `${(profile.nickname ?? '').charAt(0)}**`;
