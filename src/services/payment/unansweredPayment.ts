import { generateRequestId } from '../../api/core/requestId';
import { log } from '../../platform/log';
import { storage } from '../../platform/storage';
import { sessionState } from '../session/session';
import type { CounterPayment } from './requestPayment';

/** A payment that nobody has said anything about since it was asked for: it may have been carried out. */
export interface UnansweredPayment {
  payment: CounterPayment | { kind: 'wechat'; share: string; amount: number };
  phone?: string;
  requestId: string;
  /** When it was asked for first, and when last. */
  begunAt: number;
  sentAt: number;
}

const KEY = '@pay:unanswered';

/** Whoever pays the same at the same counter much later means a new payment. */
const REPEAT_MS = 10 * 60 * 1000;

let open: UnansweredPayment | undefined;
let restored: Promise<void> | undefined;

/** People restart an app that seems to hang, so the payment waits on the phone, too. */
export const restoreUnansweredPayment = () =>
  (restored ??= storage
    .getItem(KEY)
    .then((text) => {
      open = JSON.parse(text || 'null') ?? undefined;
    })
    .catch((error: unknown) => log.warn('读取未确认的付款失败:', error)));

/** What the signed-in user lately began to pay at this counter without learning how it ended. */
export function unansweredPayment(share: string): UnansweredPayment | undefined {
  const isTheirs = open?.phone === sessionState().userInfo?.phone && open?.payment.share === share;
  return isTheirs && open && Date.now() - open.sentAt < REPEAT_MS ? open : undefined;
}

export const beginPayment = (payment: UnansweredPayment['payment']): UnansweredPayment => ({
  payment,
  phone: sessionState().userInfo?.phone,
  requestId: generateRequestId(`offline_${payment.kind}`),
  begunAt: Date.now(),
  sentAt: Date.now(),
});

export async function keepUnansweredPayment(payment: UnansweredPayment): Promise<void> {
  open = payment;
  await storage
    .setItem(KEY, JSON.stringify(payment))
    .catch((error: unknown) => log.warn('保存未确认的付款失败:', error));
}

/** It is known now how this payment ended: the same once more would be another one. */
export function forgetUnansweredPayment({ requestId }: UnansweredPayment): void {
  if (open?.requestId !== requestId) return;
  open = undefined;
  storage.removeItem(KEY).catch((error: unknown) => log.warn('清除未确认的付款失败:', error));
}
