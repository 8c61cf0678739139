import { readId, type Id } from '../../api/core/fields';
import { INSTANCE_ID, isInstanceRunning, withCrossWindowLock } from '../../platform/device/appInstance';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';
import {
  createUnconfirmed,
  createUnconfirmedStore,
  mayStillBeProcessed,
  type Unconfirmed,
} from '../exactlyOnce/unconfirmed';
import type { Accepted } from './outsidePayment';

/** What a consumer pays at a counter. Amounts in yuan. */
export type CounterPayment = {
  /** The token of the merchant's collection code. A shop may have several. */
  share: string;
  /** Known to the phone alone; earlier versions of the app have kept none. */
  merchantId?: Id;
  amount: number;
} & (
  | { kind: 'coupon' }
  /** `couponAmount` from coupons, the rest through Alipay */
  | { kind: 'combined'; couponAmount: number }
  /** The whole amount through Alipay */
  | { kind: 'aggregate' }
  /** The mini-program in WeChat makes this one, also with coupons; the platform hears of it from there. */
  | { kind: 'wechat'; couponAmount?: number }
);

export type Payee = Pick<CounterPayment, 'share' | 'merchantId'>;

/**
 * How the money of each is taken:
 * - `by coupons`: all of it within the request
 * - `ordered first`: by another app. The answer to the request tells the order's number, without which that is never opened
 * - `ordered there`: by another app, which makes the order, too
 */
const COURSES: Record<CounterPayment['kind'], 'by coupons' | 'ordered first' | 'ordered there'> = {
  coupon: 'by coupons',
  combined: 'ordered first',
  aggregate: 'ordered first',
  wechat: 'ordered there',
};

export const isByCoupons = ({ kind }: CounterPayment) => COURSES[kind] === 'by coupons';
export const isOrderedFirst = ({ kind }: CounterPayment) => COURSES[kind] === 'ordered first';
export const isOrderedThere = ({ kind }: CounterPayment) => COURSES[kind] === 'ordered there';

/** What a shop without a name is called. */
export const NAMELESS_SHOP = '商家';

/**
 * Where a payment stands until people have read how it ended:
 * - `sent`: it has left, and nobody knows more. What another app is to take can't be paid before that is opened
 * - `open`: the other app was opened with it
 * - `said paid`: people say that they have paid it there
 * - `given up`: people say that they haven't paid it, or the other app was never opened with it
 */
type Stage = 'sent' | 'open' | 'said paid' | 'given up';

interface Begun extends Accepted {
  payment: CounterPayment;
  stage: Stage;
  /** The shop's name, by which its orders are known. */
  shop?: string;
  /** The coupons that were on offer when it left; missing once the platform refuses to give its own back. */
  balance?: number;
  /** The platform's number for it, as soon as anybody has told it. */
  orderNo?: string;
  /** The numbers of the newest orders as they were before it left; missing when nobody told them in time. */
  ordersBefore?: string[];
  /** The run of the app that sent it last. */
  run?: string;
  /** The one that tells people how it ended. */
  toldBy?: string;
}

export type BegunPayment = Unconfirmed<Begun>;

/** What was begun at counters, until people have read how it ended. */
export const begunPayments = createUnconfirmedStore<Begun>('@pay:unsettled');

/** Also by another code of the same shop. */
export function isSamePayee(one: Payee, other: Payee): boolean {
  const merchantId = readId(one.merchantId);
  return one.share === other.share || (Boolean(merchantId) && merchantId === readId(other.merchantId));
}

export const paymentsAt = async (payee: Payee): Promise<BegunPayment[]> =>
  (await begunPayments.list()).filter(({ thing }) => isSamePayee(thing.payment, payee));

/** As it stands now; undefined once people have read how it ended. */
export const presentOf = async ({ requestId }: BegunPayment): Promise<BegunPayment | undefined> =>
  (await begunPayments.list()).find((begun) => begun.requestId === requestId);

/** What an order for this payment sets aside until it is paid or closed. */
export const couponsOf = ({ thing: { payment } }: BegunPayment): number =>
  'couponAmount' in payment ? (payment.couponAmount ?? 0) : 0;

/** Nobody is paying it as far as anybody knows. WeChat's page stays open, and may take it all the same. */
export const isUnpayable = ({ thing: { payment, stage } }: BegunPayment): boolean =>
  !isByCoupons(payment) && stage !== 'open' && stage !== 'said paid';

const runInOrder = createSerialQueue();

/**
 * One change after the other, in all windows: what has left is seen by the next that leaves, and what is given up never
 * leaves any more. A phone has no other windows, and `alone` keeps nobody out there.
 */
export const singly = <T>(work: () => Promise<T>): Promise<T> =>
  runInOrder(() => withCrossWindowLock('payments at counters', work));

/** Notes what has been learnt of a payment, unless its end is known by now. */
export const updatePayment = (begun: BegunPayment, news: Partial<Begun>): Promise<void> =>
  singly(async () => {
    const present = await presentOf(begun);
    if (present) await begunPayments.save({ ...present, thing: { ...present.thing, ...news } });
  });

/** A payment of its own, which no other one is taken for. */
export const beginPayment = (
  payment: CounterPayment,
  about: Pick<Begun, 'shop' | 'balance' | 'ordersBefore'> = {},
): BegunPayment => createUnconfirmed({ payment, stage: 'sent', ...about }, `offline_${payment.kind}`);

/** What this run waits for an answer to, or is about to open another app with; twice what was sent twice. */
const inHand: string[] = [];

/** It leaves now, for the first time or once more, and is in hand until `letGo`. */
export async function noteLeaving(begun: BegunPayment): Promise<BegunPayment> {
  inHand.push(begun.requestId);
  const known = await presentOf(begun);
  const { thing, ...rest } = known ?? begun;
  const leaving = {
    ...rest,
    thing: { ...thing, run: INSTANCE_ID, toldBy: INSTANCE_ID },
    sentAt: known ? Date.now() : begun.sentAt,
  };
  await begunPayments.save(leaving);
  return leaving;
}

export async function letGo(begun: BegunPayment): Promise<void> {
  inHand.splice(inHand.indexOf(begun.requestId), 1);
  if (!isInHand(begun)) await updatePayment(begun, { run: undefined });
}

export const isInHand = ({ requestId }: BegunPayment): boolean => inHand.includes(requestId);

/** Another window waits for its answer, and opens the other app with it. */
export async function isInHandElsewhere({ thing, ...times }: BegunPayment): Promise<boolean> {
  const { stage, run = INSTANCE_ID } = thing;
  return stage === 'sent' && run !== INSTANCE_ID && mayStillBeProcessed({ thing, ...times }) && isInstanceRunning(run);
}

/** Whether this window tells how it ended: it does so in the place of one that has gone. */
export const isToldHere = (begun: BegunPayment): Promise<boolean> =>
  singly(async () => {
    const present = await presentOf(begun);
    const { toldBy = '' } = present?.thing ?? {};
    if (!present || toldBy === INSTANCE_ID) return Boolean(present);
    if (await isInstanceRunning(toldBy)) return false;
    await begunPayments.save({ ...present, thing: { ...present.thing, toldBy: INSTANCE_ID } });
    return true;
  });
