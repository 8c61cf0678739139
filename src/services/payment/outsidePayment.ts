import { nameDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { isInFront, onForeground } from '../../platform/device/foreground';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';
import { msSinceSent, wasResent, type createUnconfirmedStore, type Unconfirmed } from '../exactlyOnce/unconfirmed';
import { sessionState } from '../session/session';
import { lookUntilKnown, OFFLINE_PAY_POLL_INTERVAL_MS, pause } from './lookUntilKnown';

/**
 * How a payment stands, by the word of the platform:
 * - `paid`: the money is there, and what it was for stands
 * - `owed`: the money is there, but what it was for doesn't stand yet
 * - `closed`: nothing was paid, and nothing can be any more
 * - `open`: it can still be paid, or its money is on the way
 * - `none`: nobody knows of it, so that it holds up no other; it may yet appear
 * - `unknown`: nobody says
 */
export type Standing = 'paid' | 'owed' | 'closed' | 'open' | 'none' | 'unknown';

/** With what the platform has told of it. */
export interface Answer<Facts = undefined> {
  standing: Exclude<Standing, 'owed'>;
  facts?: Facts;
}

/** What people have answered is kept with the payment: nobody asks them again. */
export interface Accepted {
  /** They know of it, and want to pay all the same. */
  isAccepted?: boolean;
}

/** What is special about the payments of one domain. */
interface Domain<Thing extends Accepted, Facts> {
  /** Where the phone keeps them: it may end the app behind the other one. */
  kept: ReturnType<typeof createUnconfirmedStore<Thing>>;
  /** What people call it, such as "「慢时光」的付款 ¥25.00". */
  called: (payment: Unconfirmed<Thing>) => string;
  lookUp: (payment: Unconfirmed<Thing>) => Promise<Answer<Facts>>;
  /** Keeps something from people until it has ended: then it is never forgotten, however old it is. */
  holdsSomething?: (payment: Unconfirmed<Thing>, facts?: Facts) => boolean;
  /**
   * Does what the money was for; false when that has to be tried again. `isAwaited` by somebody who has pressed a
   * button: they learn what went wrong.
   */
  fulfil?: (
    payment: Unconfirmed<Thing>,
    facts: Facts | undefined,
    isAwaited: boolean,
    origin: DialogOrigin,
  ) => Promise<boolean>;
  /** Ends when people have read it, or with false where a page tells it, which has it forgotten then. */
  tellPaid: (origin: DialogOrigin, payment: Unconfirmed<Thing>, facts?: Facts) => Promise<void | false>;
  /** Told to those who wait for the money. */
  tellClosed?: (origin: DialogOrigin, facts?: Facts) => void;
  tellLate?: (origin: DialogOrigin, payment: Unconfirmed<Thing>) => void;
  /**
   * Whether people may pay, and want to, although an earlier payment has gone through or may do so yet. Left out where
   * nobody asks by `mayPayBeside`.
   */
  mayPayAgain?: (
    origin: DialogOrigin,
    payment: Unconfirmed<Thing>,
    standing: 'owed' | 'open' | 'unknown',
    facts: Facts | undefined,
  ) => Promise<boolean>;
}

/** So long after the other app was opened, people may have just come back from it. */
export const ONE_VISIT_MS = 360_000;

const DAY_MS = 24 * 60 * 60 * 1000;
/** Until an alert is drawn: what its text needs is read from the storage first. */
const ALERT_IS_UP_MS = 1000;
/** After people have come back from where they pay. */
const MOST_MONEY_IS_THERE_MS = 5000;
/** What has just been paid may take a moment to appear: it is looked for again after these pauses. */
const PAUSES_MS = [0, 1200, 3500, 7000];

/**
 * Payments that another app takes. It opens, and may come back with word of the payment, without, or not at all: what it
 * says is a reason to look, and only the platform tells how the payment stands. All this lives outside the screens,
 * since people leave them while they pay. Whoever learns the end first tells it, once.
 */
export function outsidePayments<Thing extends Accepted, Facts = undefined>(domain: Domain<Thing, Facts>) {
  type Payment = Unconfirmed<Thing>;
  type Outcome = { standing: Standing; facts?: Facts };
  const { kept } = domain;
  const runInOrder = createSerialQueue();
  const listeners = new Set<() => void>();
  const endListeners = new Set<(payment: Payment, standing: 'paid' | 'closed') => void>();
  /** The latest wait for the money of each payment, and whether it still holds people up. */
  const waits = new Map<string, { payment: Payment; isBusy: boolean }>();
  /** Those that hold people up. */
  let awaited: Payment[] = [];
  /** Their end is on the screen, and not read yet. */
  const beingTold = new Set<string>();
  /** When each was told last in this run. */
  const toldAt = new Map<string, number>();

  const change = () => {
    awaited = [...waits.values()].filter(({ isBusy }) => isBusy).map(({ payment }) => payment);
    for (const listener of listeners) listener();
  };
  /** The presses that have opened the other app, by their payments. */
  const presses = new Map<string, DialogOrigin>();
  const matterOf = (payment: Payment, origin = presses.get(payment.requestId)) =>
    nameDialogOrigin(domain.called(payment), payment.requestId, origin);

  const letGo = ({ requestId }: Payment) => {
    if (waits.delete(requestId)) change();
  };
  const find = async ({ requestId }: Payment) => (await kept.list()).find((open) => open.requestId === requestId);

  const forget = async (payment: Payment) => {
    letGo(payment);
    return kept.remove(payment);
  };

  /** Asks the platform. What has ended is told, and kept no longer. */
  const look = async (known: Payment, isAwaited = false): Promise<Outcome> => {
    // More may have been learnt of it than whoever asks knows.
    const payment = (await find(known)) ?? known;
    const answer = await domain.lookUp(payment);
    const { standing } = answer;
    if (standing === 'unknown') return answer;
    if (standing === 'paid' || standing === 'closed') return end(payment, answer, isAwaited);
    if (Date.now() - payment.begunAt <= DAY_MS || domain.holdsSomething?.(payment, answer.facts)) return answer;
    await forget(payment);
    return { standing: 'closed' };
  };

  /** It is kept until people have read of it: whoever closes the app before would pay again. */
  const tell = async (payment: Payment, work: () => Promise<void | false>): Promise<void> => {
    const { requestId, owner } = payment;
    // Their session has ended meanwhile: nothing is settled without them, and nobody else hears of it.
    if (owner !== sessionState().userKey) return;
    beingTold.add(requestId);
    toldAt.set(requestId, Date.now());
    if ((await work()) !== false) await kept.markRead(payment);
    beingTold.delete(requestId);
  };

  /** One after the other: several may hear of the same end. */
  const end = (payment: Payment, heard: Answer<Facts>, isAwaited: boolean) =>
    runInOrder(async (): Promise<Outcome> => {
      const open = await find(payment);
      if (!open || beingTold.has(open.requestId)) return heard;
      // Also while this was asked: what is paid is closed afterwards.
      const answer = heard.standing === 'closed' ? await domain.lookUp(open) : heard;
      const { standing, facts } = answer;
      if (standing !== 'paid' && standing !== 'closed') return answer;
      if (standing === 'paid' && domain.fulfil && !(await domain.fulfil(open, facts, isAwaited, matterOf(open))))
        return { standing: 'owed', facts };
      const wasExpected = waits.has(open.requestId);
      if (standing === 'paid') letGo(open);
      else if (!(await forget(open))) return answer;
      for (const listener of endListeners) listener(open, standing);
      if (standing === 'paid') void tell(open, () => domain.tellPaid(matterOf(open), open, facts));
      else if (wasExpected) domain.tellClosed?.(matterOf(open), facts);
      return answer;
    });

  /** Asks until the money is there, also when the screen is left meanwhile. Whoever comes back can soon go on. */
  const waitFor = async (payment: Payment, isHere = () => false): Promise<void> => {
    const wait = { payment, isBusy: true };
    waits.set(payment.requestId, wait);
    change();
    const letPeopleGoOn = () => {
      if (!isInFront()) return;
      wait.isBusy = false;
      change();
    };
    // From now on, since they may never have left; anew when they come back.
    let timer = setTimeout(letPeopleGoOn, MOST_MONEY_IS_THERE_MS);
    const stopListening = onForeground(() => {
      clearTimeout(timer);
      timer = setTimeout(letPeopleGoOn, MOST_MONEY_IS_THERE_MS);
    });
    const isWaiting = () => waits.get(payment.requestId) === wait && sessionState().userKey === payment.owner;

    const lookForEnd = async () => {
      const { standing } = await look(payment, true);
      return standing === 'paid' || standing === 'closed' || standing === 'owed' ? standing : undefined;
    };
    await pause(OFFLINE_PAY_POLL_INTERVAL_MS);
    const end = await lookUntilKnown(lookForEnd, { isWaiting });
    // Whoever has gone on by then has no use for it.
    if (!end && isWaiting() && isHere()) domain.tellLate?.(matterOf(payment), (await find(payment)) ?? payment);
    clearTimeout(timer);
    stopListening();
    if (waits.get(payment.requestId) === wait) letGo(payment);
  };

  /** For whoever has pressed a button: what is paid is told, so that they learn why nothing comes of it. */
  const lookForPress = async (payment: Payment, origin?: DialogOrigin): Promise<Outcome> => {
    const pressedAt = Date.now();
    const outcome = await look(payment, true);
    // Another window may have told it, and forgotten it since. An alert that was up before the press is lost: nobody can
    // press anything under it.
    const isTold = (toldAt.get(payment.requestId) ?? 0) > pressedAt - ALERT_IS_UP_MS;
    if (outcome.standing === 'paid' && !isTold)
      void tell(payment, () => domain.tellPaid(matterOf(payment, origin), payment, outcome.facts));
    return outcome;
  };

  /** While people were asked, it may have been paid, and told of, by whoever waits for it. */
  const wentThroughSince = async (payment: Payment, before: Standing) => {
    const wasOpen = await find(payment);
    const { standing, facts } = await look(payment);
    // Told in another window: whoever insists in this one must learn why nothing comes of it.
    if (standing === 'paid' && !wasOpen) void tell(payment, () => domain.tellPaid(matterOf(payment), payment, facts));
    if (standing === 'paid' || standing === 'owed') return standing !== before;
    return standing !== 'closed' && !(await find(payment));
  };

  const isAny = async (_payment: Payment) => true;
  let isMeant = isAny;
  let lookingAround: Promise<void> | undefined;
  let looks = 0;
  let endPause = () => {};
  const lookAround = async () => {
    while (looks < PAUSES_MS.length) {
      const ms = PAUSES_MS[looks]!;
      looks += 1;
      if (ms > 0) await Promise.race([pause(ms), new Promise<void>((resolve) => (endPause = resolve))]);
      if (!sessionState().isLoggedIn) return;
      let mayComeSoon = false;
      const isAskedFor = isMeant;
      for (const payment of await kept.list()) {
        if (!(await isAskedFor(payment))) continue;
        const { standing } = await look(payment);
        mayComeSoon ||= ['open', 'none', 'unknown'].includes(standing) && msSinceSent(payment) < ONE_VISIT_MS;
      }
      // Somebody may have asked for more of them meanwhile.
      if (!mayComeSoon && isAskedFor === isMeant) return;
    }
  };

  return {
    /** For `useSyncExternalStore`: the payments whose money people are made to wait for. */
    getAwaited: () => awaited,
    subscribe: (listener: () => void) => {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    onEnd: (listener: (payment: Payment, standing: 'paid' | 'closed') => void) => {
      endListeners.add(listener);
      return () => void endListeners.delete(listener);
    },
    look,
    lookForPress,
    forget,
    waitFor,

    /**
     * How everything stands that has no known end: at the start, at each return, and where it shows. Some may leave out
     * what isn't theirs to tell.
     */
    lookAround: (isOwn = isAny): Promise<void> => {
      if (!lookingAround || isOwn === isAny) isMeant = isOwn;
      // Several screens and the app itself may come to the front at once. Whoever asks later, since they are back once
      // more or have pressed a button, doesn't wait for the end of a pause.
      looks = lookingAround ? 1 : 0;
      endPause();
      lookingAround ??= lookAround().finally(() => (lookingAround = undefined));
      return lookingAround;
    },

    /**
     * Keeps the payment, and opens the other app with it. When that doesn't open, all is as before, and the reason is
     * thrown. Then waits for the money for whoever has `pressed`, unless a page of its own does.
     */
    handOver: async (payment: Payment, open: () => Promise<void>, origin?: DialogOrigin): Promise<void> => {
      const before = await find(payment);
      // From here on it may be paid once more, whatever people have said of it.
      const thing = { ...payment.thing, isAccepted: undefined };
      const now = Date.now();
      await kept.save({ ...payment, thing, begunAt: before?.begunAt ?? now, sentAt: now });
      try {
        await open();
      } catch (error) {
        await (before ? kept.save(before) : kept.remove(payment));
        throw error;
      }
      if (!origin) return;
      presses.set(payment.requestId, origin);
      void waitFor(payment, origin.isPageVisible);
    },

    /** The other app has come back and says how it went. */
    hear: async (payment: Payment, saysPaid: boolean): Promise<void> => {
      const { standing } = await look(payment);
      // Both say that nothing was paid. The other app speaks of the last try alone: money of an earlier one may yet come.
      const isOver = !saysPaid && (standing === 'open' || standing === 'none');
      const open = await find(payment);
      if (isOver && open && !wasResent(open)) await forget(open);
    },

    /**
     * Whether another payment may begin beside these earlier ones. One that the platform recognises as the same doesn't
     * take the money twice.
     */
    mayPayBeside: async (
      origin: DialogOrigin,
      earlier: Payment[],
      isSame: (payment: Payment, standing: Standing) => boolean = () => false,
    ): Promise<boolean> => {
      for (const payment of earlier) {
        const { standing, facts } = await lookForPress(payment, origin);
        if (standing === 'paid') return false;
        const { isAccepted } = ((await find(payment)) ?? payment).thing;
        if (standing === 'closed' || standing === 'none' || isAccepted) continue;
        if (standing !== 'owed' && isSame(payment, standing)) continue;
        if (!(await domain.mayPayAgain?.(matterOf(payment, origin), payment, standing, facts))) return false;
        if (await wentThroughSince(payment, standing)) return false;
        const known = await find(payment);
        if (known) await kept.save({ ...known, thing: { ...known.thing, isAccepted: true } });
      }
      return true;
    },
  };
}
