/*
 * Plays seven errands against a sandbox platform over a faulty line, and checks that none is done
 * twice and that nobody is told of a success that isn't there. A seed becomes a list of attempts,
 * which walk plays for a freshly signed-in person. After each attempt, what the person read is
 * compared with what stands at the platform. The dialogs are mocked, and each attempt gives them
 * new answers that write to its own result. When a walk fails, it is replayed with ever less going
 * wrong, to report a short list of steps.
 */
import * as account from '../../sandbox/account';
import * as addresses from '../../sandbox/addresses';
import * as applications from '../../sandbox/applications';
import { Applications } from '../../sandbox/applications/Applications';
import * as membership from '../../sandbox/membership';
import { Diamonds } from '../../sandbox/membership/Diamonds';
import * as profile from '../../sandbox/profile';
import * as shop from '../../sandbox/shop';
import { ShopChanges } from '../../sandbox/shop/ShopChanges';
import { SmsCodes } from '../../sandbox/signIn/SmsCodes';
import * as wallet from '../../sandbox/wallet';
import { BankCards, ShopAccounts } from '../../sandbox/wallet/BankCards';
import { SettlementCards } from '../../sandbox/wallet/SettlementCards';
import { Withdrawals } from '../../sandbox/wallet/Withdrawals';
import { BadLine, type Fate } from '../../tests/BadLine';
import type { AgentApplication } from '../api/account/agentApplication';
import { agentDesk } from '../buz/applications/agent/agentDesk';
import { sendApplication } from '../buz/applications/common/sendApplication';
import { applyForRatio } from '../buz/orders/applyForRatio';
import { addAccount } from '../buz/wallet/accounts/addAccount';
import { MERCHANT } from '../buz/wallet/accounts/sides';
import { changeSettlementCard } from '../buz/wallet/settlement/settlementChange';
import { NO_ACCOUNT } from '../domains/money/bankAccount/useBankAccount';
import { createDialogOrigin } from '../platform/alerts/dialogOrigin';
import { showAlertAndWait, showYesNoDialog } from '../platform/alerts/dialogs';
import { storage } from '../platform/storage/storage';
import { saveAddress } from '../screens/addresses/saveAddress';
import { placeExchange } from '../screens/membership/exchange/placeExchange';
import type { ActionResult } from '../services/exactlyOnce/exactlyOnceAction';
import { login } from '../services/session/session';
import { withdraw } from '../services/wallet/withdraw';

// Bare mocks: send gives them their answers before each attempt.
jest.mock('../platform/alerts/dialogs', () => ({ showYesNoDialog: jest.fn(), showAlertAndWait: jest.fn() }));
jest.mock('../platform/log', () => ({ log: { info: () => {}, warn: () => {} } }));

const DOMAINS = [account, addresses, applications, membership, profile, shop, wallet];

const SECOND = 1000;
const MINUTE = 60 * SECOND;

/**
 * Shows how it ended. The errand waits for this promise, so one that stays pending is an alert
 * that nobody has put away.
 */
type Tell = (result: ActionResult<unknown>) => Promise<void>;

/** Something that people want done once, of which they may first send a version that they correct afterwards. */
interface Errand {
  who: string;
  /**
   * Both are compared with what standing yields, so the two must use the same strings.
   */
  versions: [first: string, corrected: string];
  send: (version: string, tell: Tell, line: BadLine) => Promise<void>;
  /** What stands of it at the platform, the latest last. */
  standing: (line: BadLine) => string[];
  /** What staff, or the same person on another phone, make of it. */
  undo: (line: BadLine) => void;
  /** The platform takes the corrected version in the place of the first. */
  corrects?: boolean;
}

const LIN = '13800000001';
const CHEN = '13800000002';
const ZHE = '13800000004';
/**
 * Lists that also hold older records are filtered by this time, so that only what a walk has done
 * is counted.
 */
const BEGINNING = new Date('2026-03-02T10:00:00+08:00');

const person = ({ platform }: BadLine, number: string) => platform.people.withPhone(number)!;

/**
 * The amount alone marks the errand's withdrawals, so it must equal the one that is sent, or
 * nothing would ever seem to stand. A rejected one doesn't count, which allows the next attempt to
 * apply again.
 */
const withdrawalsIn = ({ platform }: BadLine) =>
  platform.of(Withdrawals).all.filter(({ amount, status }) => amount === 23.45 && status !== 'rejected');

const exchangesIn = (line: BadLine) =>
  line.platform
    .of(Diamonds)
    .exchangesOf(person(line, LIN))
    .filter(({ at, order }) => at >= BEGINNING && order.status !== 'closed');

/**
 * Both versions have this card number and differ only in cnaps_code, so a correction that was
 * added beside the first version counts as two.
 */
const accountsIn = (line: BadLine) =>
  line.platform
    .of(ShopAccounts)
    .of(person(line, CHEN))
    .filter(({ cardNo }) => cardNo === '6222600012345671234');

const applicationsIn = (line: BadLine) =>
  line.platform
    .of(Applications)
    .of(person(line, ZHE), 'agent')
    .filter(({ at, status }) => at >= BEGINNING && status !== 'rejected');

const addressesIn = (line: BadLine) =>
  (person(line, LIN).addresses ?? []).filter(({ receiver_name }) => receiver_name === '林晓晴');

const ratiosIn = (line: BadLine) =>
  line.platform
    .of(ShopChanges)
    .of(person(line, CHEN), 'offline_profit_ratio')
    .filter(({ at, status }) => at >= BEGINNING && status !== 'rejected');

const errands: Record<string, Errand> = {
  withdrawal: {
    who: LIN,
    // To one card, and to another.
    versions: ['0', '1'],
    send: (version, tell, line) => {
      // The version is a position in the person's list of cards. What stands is turned back into
      // such a position by its card number, to be comparable.
      const card = line.platform.of(BankCards).of(person(line, LIN))[Number(version)]!;
      const application = { role: 'consumer', amount: 23.45, bankCardId: card.id, paymentPassword: '123456' } as const;
      return withdraw(application, { called: '' }, tell, createDialogOrigin());
    },
    standing: (line) => {
      const cards = line.platform.of(BankCards).of(person(line, LIN));
      return withdrawalsIn(line).map(({ card }) =>
        String(cards.findIndex(({ cardNumber }) => cardNumber === card.cardNumber)),
      );
    },
    undo: (line) => line.platform.of(Withdrawals).settle(withdrawalsIn(line).at(-1), '银行卡信息有误'),
  },
  exchange: {
    who: LIN,
    versions: ['good-1', 'good-1'],
    // Both versions are the same product, so a correction changes nothing here.
    send: (productUuid, tell) =>
      placeExchange(
        { productUuid, specIndex: 0, price: 380, called: '', after: 0 },
        (result) => tell(result),
        createDialogOrigin(),
      ),
    standing: (line) => exchangesIn(line).map(({ order }) => String(order.product_uuid)),
    // Closes the order and posts the price back. The 380 must match the price in send, or undone
    // exchanges would change what the person has left to spend.
    undo: (line) => {
      for (const { order } of exchangesIn(line)) order.status = 'closed';
      line.platform.of(Diamonds).post(person(line, LIN), 380, '退回');
    },
  },
  'settlement card': {
    who: CHEN,
    versions: ['6228480012345671234', '6228480012354671234'],
    send: (cardNumber, tell, { platform }) => {
      const codes = platform.of(SmsCodes);
      // Asks for a code only if none can be read, so that a repeated attempt can use the one that
      // is there.
      if (!codes.read(CHEN, 'settlement_card')) codes.send(CHEN, 'settlement_card');
      const smsCode = codes.read(CHEN, 'settlement_card')!;
      const papers = { permit: '', front: '202605', back: '202605' };
      return changeSettlementCard(
        { ...NO_ACCOUNT, ...papers, method: 'legal_person', cardNumber, smsCode },
        tell,
        createDialogOrigin(),
      );
    },
    // This yields one entry even before anything was sent, so its number, not the length of the
    // list, tells whether the errand was done.
    standing: (line) => [line.platform.of(SettlementCards).of(person(line, CHEN)).number],
    // Puts a third number in place, which is neither of the versions, so that the next attempt has
    // something to do again.
    undo: (line) => {
      const cards = line.platform.of(SettlementCards);
      cards.change(person(line, CHEN), { ...cards.of(person(line, CHEN)), number: '6228480076541236021' });
    },
    corrects: true,
  },
  account: {
    who: CHEN,
    versions: ['310520115001', '310520115028'],
    send: (cnaps_code, tell) => {
      const account = { realName: '陈建国', idCard: '520102197809233119', bankcard: '6222600012345671234' };
      return addAccount(
        MERCHANT,
        { ...account, accountType: 'personal', bankName: '黔中银行', cnaps_code },
        tell,
        createDialogOrigin(),
      );
    },
    standing: (line) => accountsIn(line).map(({ cnapsCode }) => String(cnapsCode)),
    undo: (line) =>
      accountsIn(line).forEach((account) => line.platform.of(ShopAccounts).remove(person(line, CHEN), account)),
  },
  application: {
    who: ZHE,
    versions: ['贵阳云栖商务服务有限公司', '贵阳云栖商务有限公司'],
    send: (subject_name, tell) =>
      sendApplication(
        agentDesk,
        { called: '', body: { subject_name } as AgentApplication },
        tell,
        createDialogOrigin(),
      ),
    standing: (line) => applicationsIn(line).map(({ name }) => name),
    // Undoing happens only while exactly one application stands, so the first is the one.
    undo: (line) => line.platform.of(Applications).review(applicationsIn(line)[0], '主体信息有误'),
  },
  address: {
    who: LIN,
    versions: ['云栖路 8 号', '云栖路 18 号'],
    send: (detail_address, tell) => {
      const receiver = { receiver_name: '林晓晴', mobile: LIN, is_default: 0 } as const;
      const region = { province: '贵州省', city: '贵阳市', district: '南明区' };
      return saveAddress(
        undefined,
        { ...receiver, ...region, detail_address, latitude: null, longitude: null },
        tell,
        createDialogOrigin(),
      );
    },
    standing: (line) => addressesIn(line).map(({ detail_address }) => detail_address),
    undo: (line) => {
      const undone = addressesIn(line);
      // Compares the objects themselves, which works because addressesIn filters the person's own
      // list without copying its entries.
      person(line, LIN).addresses = person(line, LIN).addresses?.filter((address) => !undone.includes(address));
    },
  },
  'points ratio': {
    who: CHEN,
    versions: ['10', '12'],
    send: (ratio, tell) => applyForRatio(Number(ratio), tell, createDialogOrigin()),
    standing: (line) => ratiosIn(line).map(({ form }) => String(form.offline_profit_ratio)),
    undo: (line) => line.platform.of(ShopChanges).reviewNewest('rejected'),
  },
};

/**
 * Each entry is either 'nothing' or a status with a body. The third one has status 200 and an
 * error only in its body, so the status alone doesn't give it away. Using satisfies keeps the
 * exact keys, from which Attempt takes its type for answer.
 */
const INSTEAD = {
  'the line breaks': 'nothing',
  '504': [504, { code: 504, msg: 'gateway timeout', data: null }],
  'the words of a gateway': [200, { code: 504, msg: 'gateway timeout', data: null }],
  'an empty record': [200, {}],
} satisfies Record<string, Fate['instead']>;

/** One attempt, with all that goes wrong in it. */
interface Attempt {
  /** What comes back of what was sent. */
  answer?: keyof typeof INSTEAD;
  /**
   * The same fate that requests meet while the line is dead.
   */
  isLost?: boolean;
  /**
   * Also puts off the end of the dead time, which is counted from the end of this delay.
   */
  takesMs?: number;
  /** From then on nothing passes. */
  deadMs?: number;
  /** What the app looks at fails. */
  isBlind?: boolean;
  /** People close the app so long after the press, or before they have read how it ended. */
  closesMs?: number;
  /**
   * The result arrives but is never read, so the attempt counts as one of which the person heard
   * nothing.
   */
  isUnread?: boolean;
  /** People close the app at its alert, and others undo what was done. */
  isUndone?: boolean;
  /** They have seen a mistake in what they wrote. */
  isCorrected?: boolean;
  /**
   * The pause before the next attempt; without it, the next follows at once.
   */
  waitsMs?: number;
}

/** Nothing goes wrong any more. */
const CALM = Array.from({ length: 8 }, (): Attempt => ({ waitsMs: 2 * MINUTE }));

/** The same numbers for the same seed. */
function numbersFrom(seed: number): () => number {
  // Keeps neighbouring seeds apart: seed 1 starts at 7932, seed 2 at 15851.
  let state = seed * 7919 + 13;
  return () => {
    // Wraps the sum to 32 bits, so that it stays within the range that the bit operations below
    // work in.
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    // The shift makes the number unsigned, and the division brings it to at least 0 and below 1.
    // An index made from it therefore stays inside its list.
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

/**
 * The values are picked before often and rarely decide whether to keep them, so each attempt uses
 * up the same count of random numbers. Adding, removing or moving a field changes what every seed
 * stands for.
 */
function attemptsFrom(seed: number): Attempt[] {
  const random = numbersFrom(seed);
  // With four choices, 0.6 gives 0.6 * 4 = 2.4, rounded down to index 2, the third choice.
  const pick = <T>(...all: T[]) => all[Math.floor(random() * all.length)]!;
  const often = <T>(value: T) => (random() < 0.5 ? value : undefined);
  const rarely = <T>(value: T) => (random() < 0.2 ? value : undefined);
  return Array.from({ length: pick(1, 2, 3, 4) }, () => ({
    answer: often(pick(...(Object.keys(INSTEAD) as (keyof typeof INSTEAD)[]))),
    isLost: rarely(true),
    takesMs: rarely(pick(3, 20, 40, 90) * SECOND),
    deadMs: often(pick(2, 10, 40) * SECOND),
    isBlind: rarely(true),
    closesMs: rarely(pick(1, 3, 6, 20) * SECOND),
    isUnread: rarely(true),
    isUndone: rarely(true),
    isCorrected: rarely(true),
    waitsMs: often(pick(10 * SECOND, MINUTE, 5 * MINUTE, 24 * 60 * MINUTE)),
  }));
}

/** Does the errand as careful people do, and gives what went wrong, after all that they did and read. */
async function walk(errand: Errand, attempts: Attempt[]): Promise<string | undefined> {
  // Each walk gets its own line and an empty storage, so that nothing from an earlier walk can
  // hide or cause a fault.
  const line = new BadLine(BEGINNING, DOMAINS);
  await storage.clear();
  await login(line.platform.people.signIn(person(line, errand.who)), { phone: errand.who });
  const steps: string[] = [];
  const told = await goOnUntilKnown(errand, line, attempts, (step) => steps.push(step));
  // A slow platform may still be at an earlier attempt.
  await line.pass(2 * MINUTE);
  line.closeApp();
  // Counts once more after the wait, since a late request may have added a second one when the
  // person already had an answer. A fault found on the way takes precedence.
  const { length } = errand.standing(line);
  const fault = told ?? (length > 1 ? `done ${length} times in the end` : undefined);
  return fault && [`${fault}:`, ...steps].join('\n  ');
}

/**
 * Returns a fault, or undefined once the person knows where the errand stands. For an address, it
 * is enough to learn that the first version stands when the corrected one was sent. An errand with
 * corrects goes on until the wanted version stands.
 */
async function goOnUntilKnown(errand: Errand, line: BadLine, attempts: Attempt[], note: (step: string) => void) {
  const [first, corrected] = errand.versions;
  let wanted = first;
  for (const attempt of [...attempts, ...CALM]) {
    // Nobody returns to the first version: once corrected, all later attempts send the correction.
    if (attempt.isCorrected) wanted = corrected;
    note(`sends ${wanted} ${JSON.stringify(attempt)}`);
    const read = await send(errand, line, attempt, wanted, note);
    const standing = errand.standing(line);
    const isThere = standing.at(-1) === wanted;
    // Checked before anything that was read, because a second one is a fault whatever people were
    // told.
    if (standing.length > 1) return `done ${standing.length} times`;
    // Being told "done" is about the version just sent, so an older version that stands in its
    // place is a fault too.
    if (read === 'done' && !isThere) return `told as done, though ${standing.join() || 'nothing'} stands`;
    if (attempt.isUndone && standing.length > 0) {
      note('closes the app there; others undo it');
      line.closeApp();
      errand.undo(line);
      await line.pass(attempt.waitsMs ?? 0);
      // What was read no longer holds after the undoing, so it can't end the walk: the errand has
      // to be done anew.
      continue;
    }
    // Whoever hears no tries again. All others look where they are told to, and can't always correct what stands there.
    if (read && read !== 'refused' && (isThere || (standing.length > 0 && !errand.corrects))) return undefined;
    await line.pass(attempt.waitsMs ?? 0);
  }
  // Even the calm attempts at the end brought no usable answer, for example because each was
  // refused.
  return 'never comes to an end';
}

/** Yields how people read that it ended, if they did. */
async function send(errand: Errand, line: BadLine, attempt: Attempt, version: string, note: (step: string) => void) {
  // Without closesMs, people wait three minutes for an answer before they close the app.
  const { answer, isLost, takesMs = 0, deadMs = 0, isBlind, closesMs = 3 * MINUTE, isUnread, isUndone } = attempt;
  let deadUntil = 0;
  line.fateOf = (method) => {
    // Comes before the check of the method, so that a dead line stops reading as well as sending.
    if (Date.now() < deadUntil) return { isLost: true };
    // Reads meet no other trouble than this, so the remaining faults fall on requests that change
    // something.
    if (method === 'GET') return isBlind ? { instead: INSTEAD['504'] } : {};
    // With takesMs 20 s and deadMs 10 s, nothing more passes for 30 s after this request was sent.
    if (deadMs > 0) deadUntil = Date.now() + takesMs + deadMs;
    return { isLost, takesMs, instead: answer && INSTEAD[answer] };
  };
  // Stays undefined until the person has read something. The dialogs and tell below set it.
  let read: ActionResult<unknown>['outcome'] | undefined;
  // Set anew for each attempt, so that a dialog writes to the result of the attempt in which it
  // appears.
  jest.mocked(showYesNoDialog).mockImplementation(async (_matter, title) => {
    // Nobody wants a second one, but for a correction.
    const isWanted = title === '上一次提交的内容已经成功' && errand.corrects === true;
    note(`  reads “${title}”, says ${isWanted ? 'yes' : 'no'}`);
    // A dialog that claims success while nothing stands counts as "done", which the caller then
    // reports as a fault. If something stands, it may be the earlier version, so "earlier" is all
    // that the person knows. After a yes, nothing is noted yet, because the errand goes on and
    // tells its own result.
    if (!isWanted) read = title.endsWith('已经成功') && errand.standing(line).length === 0 ? 'done' : 'earlier';
    return isWanted;
  });
  jest.mocked(showAlertAndWait).mockImplementation(async (_matter, title) => {
    note(`  reads “${title}”`);
    read = 'earlier';
  });
  const tell: Tell = async (result) => {
    // The app is closed just before.
    if (isUnread) return new Promise(() => {});
    // Some refusals say that it is there.
    const isKnown = 'message' in result && /^(您已提交过申请|该银行卡已被绑定)/.test(result.message ?? '');
    // Such a refusal would otherwise count as "refused" and make the person try again, though it
    // says that there is nothing left to do.
    read = isKnown ? 'earlier' : result.outcome;
    note(`  reads “${'message' in result ? result.message : read}”`);
    if (isUndone) return new Promise(() => {});
  };
  // Not awaited: a promise that stays pending, as in tell, would block here, and the line below
  // has to let the time pass.
  void errand.send(version, tell, line);
  // Ends as soon as something was read, or when the person's patience is over.
  await line.pass(closesMs, () => read !== undefined);
  // Whoever has read nothing by now closes the app. Otherwise one more second lets the errand
  // finish what follows the alert.
  if (read === undefined) line.closeApp();
  else await line.pass(SECOND);
  return read;
}

/** Leaves out whatever the fault doesn't need. */
async function shorten(errand: Errand, attempts: Attempt[], fault: string): Promise<string> {
  // Offers each list with one attempt less or one trouble less: two attempts with three troubles
  // in all give 2 + 3 = 5 lists. Values that are already undefined are skipped, or the search
  // would repeat the same list without end. The lists are copies, so the failing one stays as it
  // was.
  const shorter = attempts.flatMap((attempt, index) => [
    attempts.toSpliced(index, 1),
    ...Object.entries(attempt).flatMap(([name, value]) =>
      value === undefined ? [] : [attempts.with(index, { ...attempt, [name]: undefined })],
    ),
  ]);
  for (const each of shorter) {
    // Any fault will do, even another one than before, and the search goes on with that one.
    const sameFault = await walk(errand, each);
    if (sameFault) return shorten(errand, each, sameFault);
  }
  // No smaller list fails, so each remaining attempt and trouble is needed for the fault.
  return fault;
}

/** More of them find more. */
const WALKS = Number(process.env.WALKS ?? 60);

/** On a busy machine; else some seconds are enough. */
const PATIENCE_MS = 120_000;

test.each(Object.entries(errands))(
  '%s: done once, and told as it is, however bad the line',
  async (_name, errand) => {
    // Every errand gets the same seeds in the same order. A larger WALKS repeats the smaller run
    // first and then adds to it: 200 plays seeds 1 to 60 as before, then 140 more.
    for (let seed = 1; seed <= WALKS; seed += 1) {
      const attempts = attemptsFrom(seed);
      const fault = await walk(errand, attempts);
      if (fault) throw new Error(await shorten(errand, attempts, fault));
    }
  },
  PATIENCE_MS,
);
