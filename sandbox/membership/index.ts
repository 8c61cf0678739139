import { randomUUID } from 'node:crypto';

import type { MemberOrder } from '../../src/api/account/membership';
import type { DiamondProductDetail } from '../../src/api/account/rewards';
import { Chat } from '../chat/Chat';
import { notify } from '../chat/notices';
import { isWithin, localDay, localTime } from '../core/localTime';
import type { Person } from '../core/people';
import { signedIn, type Platform } from '../core/Platform';
import { done, notFound, ok, page, refuse } from '../core/replies';
import { CounterOrders } from '../payment/CounterOrders';
import { CouponLedger } from '../wallet/CouponLedger';
import { Diamonds } from './Diamonds';
import { levelAfter, levels } from './levels';
import { diamondProducts } from './products';
import { LOTTERY, PRIZES, raceFor, races } from './races';

export { demonstration } from './demonstration';

const CHECKIN = { uuid: 'task-checkin', name: '每日签到', diamond_reward: 10, exp_reward: 5 };
const PAYMENT = { uuid: 'task-pay', name: '完成一次线下付款', diamond_reward: 20, exp_reward: 30 };
const TASKS = [CHECKIN, PAYMENT, { uuid: 'task-share', name: '分享给微信好友', diamond_reward: 5 }];

/** Levels, diamonds, and what they are good for. */
export function endpoints(platform: Platform): void {
  const diamonds = platform.of(Diamonds);
  const chat = platform.of(Chat);
  const counterOrders = platform.of(CounterOrders);
  const couponLedger = platform.of(CouponLedger);
  const goods = diamondProducts();

  /** Each is rewarded once a day; the reward is what tells that it is done. */
  const isDone = (person: Person, { name }: { name: string }) =>
    diamonds.of(person).some(({ title, at }) => title === name && localDay(at) === localDay(new Date()));
  const reward = (person: Person, task: typeof CHECKIN) => {
    if (isDone(person, task)) return;
    diamonds.post(person, task.diamond_reward, task.name);
    person.account.vip_exp += task.exp_reward;
  };
  counterOrders.onPaid(({ person }) => reward(person, PAYMENT));

  platform.on<'getMemberLevelConfig'>(
    'GET /user/member/level-config',
    signedIn(() => ok({ levels })),
  );

  platform.on<'getMemberCenter'>(
    'GET /user/member/center',
    signedIn(({ person }) => {
      const { vip_exp, diamond_balance, consumed_amount } = person.account;
      return ok({
        vip_exp,
        diamond_balance,
        total_consume_amount: consumed_amount,
        next_level_exp: levelAfter(vip_exp)?.min_exp,
        checkin_status: { today_checked: isDone(person, CHECKIN) },
      });
    }),
  );

  platform.on<'memberCheckin'>(
    'POST /user/member/checkin',
    signedIn(({ person }) => {
      if (isDone(person, CHECKIN)) return refuse('今天已经签到过了');
      reward(person, CHECKIN);
      const { vip_exp, diamond_balance } = person.account;
      return done(`签到成功，钻石 +${CHECKIN.diamond_reward}`, { vip_exp, diamond_balance });
    }),
  );

  platform.on<'getMemberTasks'>(
    'GET /user/member/tasks',
    signedIn(({ person }) => ok(TASKS.map((task) => ({ ...task, completed_today: isDone(person, task) })))),
  );

  const countOf = (person: Person, good: DiamondProductDetail) =>
    diamonds.exchangesOf(person).filter(({ order }) => order.product_uuid === good.uuid).length;

  platform.on<'getDiamondProducts'>(
    'GET /user/member/products',
    signedIn(() => ok(goods.map(({ specs: _specs, detail_content: _detail, ...good }) => good))),
  );

  platform.on<'getDiamondProduct'>(
    'GET /user/member/products/:uuid',
    signedIn(({ person, params }) => {
      const good = goods.find(({ uuid }) => uuid === params.uuid);
      return good ? ok({ ...good, user_exchange_count: countOf(person, good) }) : notFound('商品已下架');
    }),
  );

  platform.on<'createDiamondOrder'>(
    'POST /user/member/order',
    signedIn(({ person, body }) => {
      const good = goods.find(({ uuid }) => uuid === body.product_uuid);
      const spec = good?.specs ? good.specs[Number(body.spec_index) || 0] : good;
      const address = person.addresses?.find(({ id }) => id === body.address_id);
      if (!good || !spec) return refuse('商品已下架');
      if (spec.stock === 0) return refuse('库存不足');
      if (good.exchange_limit_per_user && countOf(person, good) >= good.exchange_limit_per_user)
        return refuse('已达兑换上限');
      if (good.need_shipping_address && !address) return refuse('请选择收货地址');
      if (spec.diamond_price > person.account.diamond_balance) return refuse('钻石余额不足');

      if (typeof spec.stock === 'number' && spec.stock > 0) spec.stock -= 1;
      const name = good.specs ? `${good.name} ${spec.name}` : good.name;
      diamonds.post(person, -spec.diamond_price, `兑换 ${name}`);
      const at = new Date();
      const order: MemberOrder = {
        uuid: randomUUID(),
        product_name: name,
        product_uuid: good.uuid,
        status: address ? 'pending' : 'completed',
        diamond_price: spec.diamond_price,
        created_at: localTime(at),
        extra: address
          ? { type: 'logistics', shipping_address: address }
          : { type: 'code', code: `MSG-${randomUUID().slice(0, 8).toUpperCase()}` },
      };
      diamonds.exchanges.push({ person, at, order });
      return done('兑换成功', { uuid: order.uuid });
    }),
  );

  platform.on<'getMemberActivities'>(
    'GET /user/member/activities',
    signedIn(() => ok([LOTTERY, ...races])),
  );
  platform.on<'getMemberLevelUpgradeActivityDetail'>(
    'GET /user/member/activities/:uuid/level-upgrade-detail',
    signedIn(({ person, params, headers }) => {
      const race = raceFor(person, params.uuid!, `http://${headers.host}`);
      return race ? ok(race) : notFound('活动不存在');
    }),
  );
  platform.on<'memberLottery'>(
    'POST /user/member/activity/:uuid/lottery',
    signedIn(({ person, params }) => {
      const cost = LOTTERY.config!.cost!;
      if (params.uuid !== LOTTERY.uuid) return refuse('活动不存在');
      if (person.account.diamond_balance < cost) return refuse('钻石余额不足');
      diamonds.post(person, -cost, LOTTERY.name);
      const prize = PRIZES[diamonds.of(person).length % PRIZES.length]!;
      if (prize.diamonds) diamonds.post(person, prize.diamonds, '抽奖奖品');
      if (prize.coupons) couponLedger.post(person, prize.coupons, { description: '抽奖奖品', bizType: 'lottery' });
      return done('抽奖完成', prize.name ? { prize: { name: prize.name } } : {});
    }),
  );

  platform.on<'getMemberDiamondLedger'>(
    'GET /user/member/diamond-ledger',
    signedIn(({ person, query }) => {
      const entries = diamonds.of(person).filter(({ at }) => isWithin(at, query.date_from, query.date_to));
      const total = (fits: (amount: number) => boolean) =>
        entries.reduce((sum, { amount }) => (fits(amount) ? sum + amount : sum), 0);
      const shown = page(
        entries.map(({ id, amount, title, at, balance }) => ({
          id,
          title,
          amount,
          created_at: localTime(at),
          balance_after: balance,
        })),
        query,
      );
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

  platform.on<'getMemberOrders'>(
    'GET /user/member/orders',
    signedIn(({ person, query }) => {
      const fitting = diamonds
        .exchangesOf(person)
        .filter(
          ({ at, order }) =>
            isWithin(at, query.date_from, query.date_to) && order.product_name?.includes(query.keyword ?? ''),
        );
      const shown = page(
        fitting.map(({ order }) => order),
        query,
      );
      return ok({ ...shown, has_more: shown.page * shown.pageSize < shown.total });
    }),
  );
  platform.on<'getMemberOrderDetail'>(
    'GET /user/member/orders/:uuid',
    signedIn(({ person, params }) => {
      const found = diamonds.exchangesOf(person).find(({ order }) => order.uuid === params.uuid);
      return found ? ok(found.order) : notFound('兑换记录不存在');
    }),
  );

  platform.event('会员', '最新的兑换发货', () => {
    const waiting = diamonds.exchanges.findLast(({ order }) => order.status === 'pending');
    if (!waiting) return;
    const { order, person } = waiting;
    order.status = 'success';
    order.extra = { ...order.extra, company: '同城专送', tracking_no: `TC${order.uuid.slice(0, 8)}` };
    notify(chat, {
      from: 'vaxo_services',
      to: person.profile.uuid,
      title: '兑换的商品已发货',
      content: order.product_name,
      about: { type: 'member_diamond_order_shipped', order_uuid: order.uuid },
    });
  });
}
