/*
 * Runs the membership programme on the local server, with most endpoints reading or writing one
 * shared DiamondLedger. Its entries are more than a history: their titles and dates tell which
 * tasks are done today, and their number picks the lottery prize. Counter payments reach it
 * through a callback, not an endpoint. A shop order passes its checks, lowers stock, takes the
 * diamonds and is stored as an exchange, which the shipping event may later change in place.
 */
import { randomUUID } from 'node:crypto';

import type { MemberOrder } from '../../src/api/account/membership';
import type { DiamondProductDetail } from '../../src/api/account/rewards';
import { Chat } from '../chat/Chat';
import { sendNotice } from '../chat/notices';
import { formatDate, formatDateTime, isInDateRange } from '../core/dates';
import { requireSignIn, type LocalServer } from '../core/LocalServer';
import { notFound, ok, okWithMessage, paginate, refuse } from '../core/replies';
import type { User } from '../core/users';
import { CounterOrders } from '../payment/CounterOrders';
import { CouponLedger } from '../wallet/CouponLedger';
import { getRaceDetail, levelRaces, LOTTERY, PRIZES } from './activities';
import { DiamondLedger } from './DiamondLedger';
import { findNextLevel, levels } from './levels';
import { createDiamondProducts } from './products';

export { addDemoData } from './demoData';

/**
 * The name is also the title of the ledger entry, and isDoneToday() finds the task by it. Two
 * tasks with the same name would count as done together, and the demo data writes the same titles.
 */
const CHECKIN = { uuid: 'task-checkin', name: '每日签到', diamond_reward: 10, exp_reward: 5 };
const PAYMENT = { uuid: 'task-pay', name: '完成一次线下付款', diamond_reward: 20, exp_reward: 30 };
const TASKS = [CHECKIN, PAYMENT, { uuid: 'task-share', name: '分享给微信好友', diamond_reward: 5, exp_reward: 5 }];

/** Adds the endpoints for members: levels, daily tasks, diamonds and their shop, and campaigns. */
export function addEndpoints(server: LocalServer): void {
  const diamonds = server.getState(DiamondLedger);
  const chat = server.getState(Chat);
  const counterOrders = server.getState(CounterOrders);
  const couponLedger = server.getState(CouponLedger);
  const goods = createDiamondProducts();

  /** Whether the user has done this task today. Only the reward in the diamond ledger shows it. */
  const isDoneToday = (user: User, { name }: { name: string }) =>
    diamonds.entriesOf(user).some(({ title, at }) => title === name && formatDate(at) === formatDate(new Date()));
  // Experience points are added here by hand, next to the ledger entry. Both sit behind the check,
  // so a second call on the same day changes neither.
  const rewardOnce = (user: User, task: typeof CHECKIN) => {
    if (isDoneToday(user, task)) return;
    diamonds.addEntry(user, task.diamond_reward, task.name);
    user.account.vip_exp += task.exp_reward;
  };
  // Only the first payment of a day earns the reward. Later ones pass without an error.
  counterOrders.onPaid(({ customer }) => rewardOnce(customer, PAYMENT));

  server.addEndpoint<'getMemberLevelConfig'>(
    'GET /user/member/level-config',
    requireSignIn(() => ok({ levels })),
  );

  server.addEndpoint<'getMemberCenter'>(
    'GET /user/member/center',
    requireSignIn(({ user }) => {
      const { vip_exp, diamond_balance, consumed_amount } = user.account;
      // With 1200 points the next level starts at 5000. From 20,000 points on there is none, and
      // next_level_exp is undefined.
      return ok({
        vip_exp,
        diamond_balance,
        total_consume_amount: consumed_amount,
        next_level_exp: findNextLevel(vip_exp)?.min_exp,
        checkin_status: { today_checked: isDoneToday(user, CHECKIN) },
      });
    }),
  );

  server.addEndpoint<'memberCheckin'>(
    'POST /user/member/checkin',
    requireSignIn(({ user }) => {
      // rewardOnce() gives no sign when it skips a reward, so without this check a second check-in
      // would be answered as a success.
      if (isDoneToday(user, CHECKIN)) return refuse('今天已经签到过了');
      rewardOnce(user, CHECKIN);
      // Read after the reward, so that the reply shows the new totals.
      const { vip_exp, diamond_balance } = user.account;
      return okWithMessage(`签到成功，钻石 +${CHECKIN.diamond_reward}`, { vip_exp, diamond_balance });
    }),
  );

  server.addEndpoint<'getMemberTasks'>(
    'GET /user/member/tasks',
    requireSignIn(({ user }) => ok(TASKS.map((task) => ({ ...task, completed_today: isDoneToday(user, task) })))),
  );

  // Counts by product, not by spec: three cakes of different sizes together reach a limit of 3.
  const countExchanges = (user: User, good: DiamondProductDetail) =>
    diamonds.exchangesOf(user).filter(({ order }) => order.product_uuid === good.uuid).length;

  // Leaves out the specs and the long description, which the endpoint for a single product
  // returns.
  server.addEndpoint<'getDiamondProducts'>(
    'GET /user/member/products',
    requireSignIn(() => ok(goods.map(({ specs: _specs, detail_content: _detail, ...good }) => good))),
  );

  server.addEndpoint<'getDiamondProduct'>(
    'GET /user/member/products/:uuid',
    requireSignIn(({ user, params }) => {
      const good = goods.find(({ uuid }) => uuid === params.uuid);
      return good ? ok({ ...good, user_exchange_count: countExchanges(user, good) }) : notFound('商品已下架');
    }),
  );

  server.addEndpoint<'createDiamondOrder'>(
    'POST /user/member/order',
    requireSignIn(({ user, body }) => {
      const good = goods.find(({ uuid }) => uuid === body.product_uuid);
      // A product without specs acts as its own spec, so price and stock are read the same way
      // below. A missing or non-numeric index means the first spec, and an index out of range
      // gives undefined, which is refused as an unknown product.
      const spec = good?.specs ? good.specs[Number(body.spec_index) || 0] : good;
      const address = user.addresses?.find(({ id }) => id === body.address_id);
      if (!good || !spec) return refuse('商品已下架');
      // Only 0 means sold out. A stock of -1 or none at all passes here and is not counted down
      // later. All refusals come before the first change, so a refused order leaves stock and
      // balance alone.
      if (spec.stock === 0) return refuse('库存不足');
      // A limit that is missing or 0 does not restrict the user.
      if (good.exchange_limit_per_user && countExchanges(user, good) >= good.exchange_limit_per_user)
        return refuse('已达兑换上限');
      if (good.need_shipping_address && !address) return refuse('请选择收货地址');
      // A balance equal to the price is enough.
      if (spec.diamond_price > user.account.diamond_balance) return refuse('钻石余额不足');

      // `spec` is the object inside `goods`, so the lower stock shows in later replies to all
      // users.
      if (typeof spec.stock === 'number' && spec.stock > 0) spec.stock -= 1;
      const name = good.specs ? `${good.name} ${spec.name}` : good.name;
      diamonds.addEntry(user, -spec.diamond_price, `兑换 ${name}`);
      const at = new Date();
      // With an address the order waits as pending until the shipping event. Without one it is
      // completed at once and carries a code.
      const order: MemberOrder = {
        uuid: randomUUID(),
        product_name: name,
        product_uuid: good.uuid,
        status: address ? 'pending' : 'completed',
        diamond_price: spec.diamond_price,
        created_at: formatDateTime(at),
        extra: address
          ? { type: 'logistics', shipping_address: address }
          : { type: 'code', code: `MSG-${randomUUID().slice(0, 8).toUpperCase()}` },
      };
      diamonds.exchanges.push({ user, at, order });
      return okWithMessage('兑换成功', { uuid: order.uuid });
    }),
  );

  server.addEndpoint<'getMemberActivities'>(
    'GET /user/member/activities',
    requireSignIn(() => ok([LOTTERY, ...levelRaces])),
  );
  server.addEndpoint<'getMemberLevelUpgradeActivityDetail'>(
    'GET /user/member/activities/:uuid/level-upgrade-detail',
    requireSignIn(({ user, params, headers }) => {
      const race = getRaceDetail(user, params.uuid!, `http://${headers.host}`);
      return race ? ok(race) : notFound('活动不存在');
    }),
  );
  server.addEndpoint<'memberLottery'>(
    'POST /user/member/activity/:uuid/lottery',
    requireSignIn(({ user, params }) => {
      const cost = LOTTERY.config!.cost!;
      if (params.uuid !== LOTTERY.uuid) return refuse('活动不存在');
      if (user.account.diamond_balance < cost) return refuse('钻石余额不足');
      // The cost must be booked before the prize is picked, because this entry counts in the pick.
      diamonds.addEntry(user, -cost, LOTTERY.name);
      // The pick is not random: a user with 47 entries before the draw gets index 48 %
      // PRIZES.length. A diamond prize adds one more entry, which moves the next pick on by two
      // instead of one.
      const prize = PRIZES[diamonds.entriesOf(user).length % PRIZES.length]!;
      if (prize.diamonds) diamonds.addEntry(user, prize.diamonds, '抽奖奖品');
      if (prize.coupons) couponLedger.addEntry(user, prize.coupons, { description: '抽奖奖品', bizType: 'lottery' });
      return okWithMessage('抽奖完成', prize.name ? { prize: { name: prize.name } } : {});
    }),
  );

  server.addEndpoint<'getMemberDiamondLedger'>(
    'GET /user/member/diamond-ledger',
    requireSignIn(({ user, query }) => {
      const entries = diamonds.entriesOf(user).filter(({ at }) => isInDateRange(at, query.date_from, query.date_to));
      // The totals cover the whole date range, not just the page shown. Entries of 10, 60 and -20
      // give an income of 70, an expense of 20, with its sign turned, and a net of 50.
      const total = (fits: (amount: number) => boolean) =>
        entries.reduce((sum, { amount }) => (fits(amount) ? sum + amount : sum), 0);
      const shown = paginate(
        entries.map(({ id, amount, title, at, balance }) => ({
          id,
          title,
          amount,
          created_at: formatDateTime(at),
          balance_after: balance,
        })),
        query,
      );
      // With 20 entries a page, page 2 has more after it at a total of 41, but not at 40.
      return ok({
        ...shown,
        has_more: shown.page * shown.pageSize < shown.total,
        stats: {
          income_total: total((amount) => amount > 0),
          expense_total: -total((amount) => amount < 0),
          net_total: total(() => true),
        },
      });
    }),
  );

  server.addEndpoint<'getMemberOrders'>(
    'GET /user/member/orders',
    requireSignIn(({ user, query }) => {
      // Without a keyword, every order that has a product name matches. One without a name is left
      // out.
      const matching = diamonds
        .exchangesOf(user)
        .filter(
          ({ at, order }) =>
            isInDateRange(at, query.date_from, query.date_to) && order.product_name?.includes(query.keyword ?? ''),
        );
      const shown = paginate(
        matching.map(({ order }) => order),
        query,
      );
      return ok({ ...shown, has_more: shown.page * shown.pageSize < shown.total });
    }),
  );
  server.addEndpoint<'getMemberOrderDetail'>(
    'GET /user/member/orders/:uuid',
    requireSignIn(({ user, params }) => {
      // Searches the user's own exchanges only, so another user's order gets the same reply as an
      // unknown one.
      const found = diamonds.exchangesOf(user).find(({ order }) => order.uuid === params.uuid);
      return found ? ok(found.order) : notFound('兑换记录不存在');
    }),
  );

  server.addEvent('会员', '最新的兑换发货', () => {
    // Takes the pending exchange that was added last. As its status then changes, running the
    // event again ships the one before it.
    const waiting = diamonds.exchanges.findLast(({ order }) => order.status === 'pending');
    if (!waiting) return;
    const { order, user } = waiting;
    order.status = 'success';
    // The spread keeps the type and the shipping address. An order whose uuid starts with 4c1f08e2
    // gets the tracking number TC4c1f08e2.
    order.extra = { ...order.extra, company: '同城专送', tracking_no: `TC${order.uuid.slice(0, 8)}` };
    sendNotice(chat, {
      from: 'vaxo_services',
      to: user.profile.uuid,
      title: '兑换的商品已发货',
      content: order.product_name,
      about: { type: 'member_diamond_order_shipped', order_uuid: order.uuid },
    });
  });
}
