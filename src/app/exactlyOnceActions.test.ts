import * as account from '../../sandbox/account';
import * as addresses from '../../sandbox/addresses';
import * as applications from '../../sandbox/applications';
import { Applications } from '../../sandbox/applications/Applications';
import * as membership from '../../sandbox/membership';
import { DiamondLedger } from '../../sandbox/membership/DiamondLedger';
import * as profile from '../../sandbox/profile';
import * as shop from '../../sandbox/shop';
import { ShopChangeRequests } from '../../sandbox/shop/ShopChangeRequests';
import { VerificationCodes } from '../../sandbox/signIn/VerificationCodes';
import * as wallet from '../../sandbox/wallet';
import { BankCards, ShopWithdrawAccounts } from '../../sandbox/wallet/BankCards';
import { SettlementCards } from '../../sandbox/wallet/SettlementCards';
import { Withdrawals } from '../../sandbox/wallet/Withdrawals';
import { createRandom } from '../../tests/createRandom';
import { UnreliableNetwork, type NetworkConditions } from '../../tests/UnreliableNetwork';
import type { AgentApplication } from '../api/account/agentApplication';
import { agentApplicationConfig } from '../buz/applications/agent/agentApplicationConfig';
import { sendApplication } from '../buz/applications/common/sendApplication';
import { applyForPointsRatio } from '../buz/orders/applyForPointsRatio';
import { MERCHANT_OWNER } from '../buz/wallet/accounts/accountOwners';
import { addWithdrawAccount } from '../buz/wallet/accounts/addWithdrawAccount';
import { changeSettlementCard } from '../buz/wallet/settlement/settlementChange';
import { EMPTY_BANK_ACCOUNT } from '../domains/money/bankAccount/useBankAccountFields';
import { createDialogOrigin } from '../platform/alerts/dialogOrigin';
import { showAlertAndWait, showYesNoDialog } from '../platform/alerts/dialogs';
import { storage } from '../platform/storage/storage';
import { saveAddress } from '../screens/addresses/saveAddress';
import { exchangeDiamonds } from '../screens/membership/exchange/exchangeDiamonds';
import type { ActionResult } from '../services/exactlyOnce/exactlyOnceAction';
import { login } from '../services/session/session';
import { withdraw } from '../services/wallet/withdraw';

jest.mock('../platform/alerts/dialogs', () => ({ showYesNoDialog: jest.fn(), showAlertAndWait: jest.fn() }));
jest.mock('../platform/log', () => ({ log: { info: () => {}, warn: () => {} } }));

const DOMAINS = [account, addresses, applications, membership, profile, shop, wallet];

const SECOND = 1000;
const MINUTE = 60 * SECOND;

type ShowResult = (result: ActionResult<unknown>) => Promise<void>;

/**
 * An action that must be done only once. The user may first send a version with a mistake, and the corrected version
 * later.
 */
interface ActionCase {
  userPhone: string;
  versions: [first: string, corrected: string];
  send: (version: string, showResult: ShowResult, network: UnreliableNetwork) => Promise<void>;
  /** Returns the versions that the server has stored, the newest last. */
  listOnServer: (network: UnreliableNetwork) => string[];
  /** Undoes the action on the server, as staff could do it, or the user on another phone. */
  undo: (network: UnreliableNetwork) => void;
  /** Whether the server replaces the first version by the corrected one. */
  replacesFirstVersion?: boolean;
}

const LIN = '13800000001';
const CHEN = '13800000002';
const ZHE = '13800000004';
const START_TIME = new Date('2026-03-02T10:00:00+08:00');

const findUser = ({ server }: UnreliableNetwork, number: string) => server.users.findByPhone(number)!;

const withdrawalsIn = ({ server }: UnreliableNetwork) =>
  server.getState(Withdrawals).all.filter(({ amount, status }) => amount === 23.45 && status !== 'rejected');

const exchangesIn = (network: UnreliableNetwork) =>
  network.server
    .getState(DiamondLedger)
    .exchangesOf(findUser(network, LIN))
    .filter(({ at, order }) => at >= START_TIME && order.status !== 'closed');

const accountsIn = (network: UnreliableNetwork) =>
  network.server
    .getState(ShopWithdrawAccounts)
    .findByUser(findUser(network, CHEN))
    .filter(({ cardNo }) => cardNo === '6222600012345671234');

const applicationsIn = (network: UnreliableNetwork) =>
  network.server
    .getState(Applications)
    .findByUser(findUser(network, ZHE), 'agent')
    .filter(({ at, status }) => at >= START_TIME && status !== 'rejected');

const addressesIn = (network: UnreliableNetwork) =>
  (findUser(network, LIN).addresses ?? []).filter(({ receiver_name }) => receiver_name === '林晓晴');

const ratiosIn = (network: UnreliableNetwork) =>
  network.server
    .getState(ShopChangeRequests)
    .findByUser(findUser(network, CHEN), 'offline_profit_ratio')
    .filter(({ at, status }) => at >= START_TIME && status !== 'rejected');

const actionCases: Record<string, ActionCase> = {
  withdrawal: {
    userPhone: LIN,
    // Indexes of the user's bank cards: the corrected version sends the money to another card.
    versions: ['0', '1'],
    send: (version, showResult, network) => {
      const card = network.server.getState(BankCards).findByUser(findUser(network, LIN))[Number(version)]!;
      const application = { role: 'consumer', amount: 23.45, bankCardId: card.id, paymentPassword: '123456' } as const;
      return withdraw(application, { actionName: '' }, showResult, createDialogOrigin());
    },
    listOnServer: (network) => {
      const cards = network.server.getState(BankCards).findByUser(findUser(network, LIN));
      return withdrawalsIn(network).map(({ card }) =>
        String(cards.findIndex(({ cardNumber }) => cardNumber === card.cardNumber)),
      );
    },
    undo: (network) => network.server.getState(Withdrawals).review(withdrawalsIn(network).at(-1), '银行卡信息有误'),
  },
  exchange: {
    userPhone: LIN,
    versions: ['good-1', 'good-1'],
    send: (productUuid, showResult) =>
      exchangeDiamonds(
        { productUuid, specIndex: 0, price: 380, actionName: '', balanceAfter: 0 },
        (result) => showResult(result),
        createDialogOrigin(),
      ),
    listOnServer: (network) => exchangesIn(network).map(({ order }) => String(order.product_uuid)),
    undo: (network) => {
      for (const { order } of exchangesIn(network)) order.status = 'closed';
      network.server.getState(DiamondLedger).addEntry(findUser(network, LIN), 380, '退回');
    },
  },
  'settlement card': {
    userPhone: CHEN,
    versions: ['6228480012345671234', '6228480012354671234'],
    send: (cardNumber, showResult, { server }) => {
      const codes = server.getState(VerificationCodes);
      if (!codes.getLastCode(CHEN, 'settlement_card')) codes.send(CHEN, 'settlement_card');
      const smsCode = codes.getLastCode(CHEN, 'settlement_card')!;
      const papers = { permit: '', front: '202605', back: '202605' };
      return changeSettlementCard(
        { ...EMPTY_BANK_ACCOUNT, ...papers, method: 'legal_person', cardNumber, smsCode },
        showResult,
        createDialogOrigin(),
      );
    },
    listOnServer: (network) => [network.server.getState(SettlementCards).get(findUser(network, CHEN)).number],
    undo: (network) => {
      const cards = network.server.getState(SettlementCards);
      cards.change(findUser(network, CHEN), { ...cards.get(findUser(network, CHEN)), number: '6228480076541236021' });
    },
    replacesFirstVersion: true,
  },
  account: {
    userPhone: CHEN,
    versions: ['310520115001', '310520115028'],
    send: (cnaps_code, showResult) => {
      const account = { realName: '陈建国', idCard: '520102197809233119', bankcard: '6222600012345671234' };
      return addWithdrawAccount(
        MERCHANT_OWNER,
        { ...account, accountType: 'personal', bankName: '黔中银行', cnaps_code },
        showResult,
        createDialogOrigin(),
      );
    },
    listOnServer: (network) => accountsIn(network).map(({ cnapsCode }) => String(cnapsCode)),
    undo: (network) =>
      accountsIn(network).forEach((account) =>
        network.server.getState(ShopWithdrawAccounts).remove(findUser(network, CHEN), account),
      ),
  },
  application: {
    userPhone: ZHE,
    versions: ['贵阳云栖商务服务有限公司', '贵阳云栖商务有限公司'],
    send: (subject_name, showResult) =>
      sendApplication(
        agentApplicationConfig,
        { actionName: '', body: { subject_name } as AgentApplication },
        showResult,
        createDialogOrigin(),
      ),
    listOnServer: (network) => applicationsIn(network).map(({ name }) => name),
    undo: (network) => network.server.getState(Applications).review(applicationsIn(network)[0], '主体信息有误'),
  },
  address: {
    userPhone: LIN,
    versions: ['云栖路 8 号', '云栖路 18 号'],
    send: (detail_address, showResult) => {
      const receiver = { receiver_name: '林晓晴', mobile: LIN, is_default: 0 } as const;
      const region = { province: '贵州省', city: '贵阳市', district: '南明区' };
      return saveAddress(
        undefined,
        { ...receiver, ...region, detail_address, latitude: null, longitude: null },
        showResult,
        createDialogOrigin(),
      );
    },
    listOnServer: (network) => addressesIn(network).map(({ detail_address }) => detail_address),
    undo: (network) => {
      const undone = addressesIn(network);
      findUser(network, LIN).addresses = findUser(network, LIN).addresses?.filter(
        (address) => !undone.includes(address),
      );
    },
  },
  'points ratio': {
    userPhone: CHEN,
    versions: ['10', '12'],
    send: (ratio, showResult) => applyForPointsRatio(Number(ratio), showResult, createDialogOrigin()),
    listOnServer: (network) => ratiosIn(network).map(({ form }) => String(form.offline_profit_ratio)),
    undo: (network) => network.server.getState(ShopChangeRequests).reviewNewest('rejected'),
  },
};

const BAD_RESPONSES = {
  'the line breaks': 'nothing',
  '504': [504, { code: 504, msg: 'gateway timeout', data: null }],
  'the words of a gateway': [200, { code: 504, msg: 'gateway timeout', data: null }],
  'an empty record': [200, {}],
} satisfies Record<string, NetworkConditions['replacement']>;

/** One attempt to send the action, with everything that goes wrong meanwhile. */
interface Attempt {
  /** The app gets this response instead of the real one. */
  badResponse?: keyof typeof BAD_RESPONSES;
  isLost?: boolean;
  takesMs?: number;
  /** How long the network is down after the request. */
  offlineMs?: number;
  /** Whether all requests that load data fail. */
  failsToLoad?: boolean;
  /** The user closes the app this long after the press, or, with `isUnread`, right before the result is shown. */
  closesAppAfterMs?: number;
  isUnread?: boolean;
  /** The user closes the app when the result is shown. Then somebody else undoes the action on the server. */
  isUndone?: boolean;
  /** From this attempt on, the user sends the corrected version. */
  isCorrected?: boolean;
  pauseMs?: number;
}

/** After the random attempts, the user tries again without any failures. */
const GOOD_ATTEMPTS = Array.from({ length: 8 }, (): Attempt => ({ pauseMs: 2 * MINUTE }));

function createRandomAttempts(seed: number): Attempt[] {
  const random = createRandom(seed);
  const pick = <T>(...all: T[]) => all[Math.floor(random() * all.length)]!;
  const often = <T>(value: T) => (random() < 0.5 ? value : undefined);
  const rarely = <T>(value: T) => (random() < 0.2 ? value : undefined);
  return Array.from({ length: pick(1, 2, 3, 4) }, () => ({
    badResponse: often(pick(...(Object.keys(BAD_RESPONSES) as (keyof typeof BAD_RESPONSES)[]))),
    isLost: rarely(true),
    takesMs: rarely(pick(3, 20, 40, 90) * SECOND),
    offlineMs: often(pick(2, 10, 40) * SECOND),
    failsToLoad: rarely(true),
    closesAppAfterMs: rarely(pick(1, 3, 6, 20) * SECOND),
    isUnread: rarely(true),
    isUndone: rarely(true),
    isCorrected: rarely(true),
    pauseMs: often(pick(10 * SECOND, MINUTE, 5 * MINUTE, 24 * 60 * MINUTE)),
  }));
}

/**
 * Sends the action like a careful user would, until it is done. Returns the first fault with all steps that led to it,
 * or undefined.
 */
async function findFault(actionCase: ActionCase, attempts: Attempt[]): Promise<string | undefined> {
  const network = new UnreliableNetwork(START_TIME, DOMAINS);
  await storage.clear();
  await login(network.server.users.createToken(findUser(network, actionCase.userPhone)), {
    phone: actionCase.userPhone,
  });
  const steps: string[] = [];
  const result = await attemptUntilDone(actionCase, network, attempts, (step) => steps.push(step));
  // A slow server may still be processing an earlier attempt.
  await network.passTime(2 * MINUTE);
  network.closeApp();
  const { length } = actionCase.listOnServer(network);
  const fault = result ?? (length > 1 ? `done ${length} times in the end` : undefined);
  return fault && [`${fault}:`, ...steps].join('\n  ');
}

async function attemptUntilDone(
  actionCase: ActionCase,
  network: UnreliableNetwork,
  attempts: Attempt[],
  logStep: (step: string) => void,
) {
  const [first, corrected] = actionCase.versions;
  let wanted = first;
  for (const attempt of [...attempts, ...GOOD_ATTEMPTS]) {
    if (attempt.isCorrected) wanted = corrected;
    logStep(`sends ${wanted} ${JSON.stringify(attempt)}`);
    const shownOutcome = await send(actionCase, network, attempt, wanted, logStep);
    const versionsOnServer = actionCase.listOnServer(network);
    const isOnServer = versionsOnServer.at(-1) === wanted;
    if (versionsOnServer.length > 1) return `done ${versionsOnServer.length} times`;
    if (shownOutcome === 'done' && !isOnServer)
      return `shown as done, but the server has ${versionsOnServer.join() || 'nothing'}`;
    if (attempt.isUndone && versionsOnServer.length > 0) {
      logStep('closes the app; the action is undone on the server');
      network.closeApp();
      actionCase.undo(network);
      await network.passTime(attempt.pauseMs ?? 0);
      continue;
    }
    // The user tries again only after a refusal. Otherwise, they trust the message, as long as the server has the
    // action. If the server accepts no corrections, the first version is enough.
    if (
      shownOutcome &&
      shownOutcome !== 'refused' &&
      (isOnServer || (versionsOnServer.length > 0 && !actionCase.replacesFirstVersion))
    )
      return undefined;
    await network.passTime(attempt.pauseMs ?? 0);
  }
  return 'the user never gets a final result';
}

/** Sends the action once. Returns the outcome that the user has read, or undefined if they closed the app before. */
async function send(
  actionCase: ActionCase,
  network: UnreliableNetwork,
  attempt: Attempt,
  version: string,
  logStep: (step: string) => void,
) {
  const {
    badResponse,
    isLost,
    takesMs = 0,
    offlineMs = 0,
    failsToLoad,
    closesAppAfterMs = 3 * MINUTE,
    isUnread,
    isUndone,
  } = attempt;
  let offlineUntil = 0;
  network.getConditions = (method) => {
    if (Date.now() < offlineUntil) return { isLost: true };
    if (method === 'GET') return failsToLoad ? { replacement: BAD_RESPONSES['504'] } : {};
    if (offlineMs > 0) offlineUntil = Date.now() + takesMs + offlineMs;
    return { isLost, takesMs, replacement: badResponse && BAD_RESPONSES[badResponse] };
  };
  let shownOutcome: ActionResult<unknown>['outcome'] | undefined;
  jest.mocked(showYesNoDialog).mockImplementation(async (_origin, title) => {
    // The user sends again only to correct an action that was already done.
    const wantsToSend = title === '上一次提交的内容已经成功' && actionCase.replacesFirstVersion === true;
    logStep(`  reads “${title}”, says ${wantsToSend ? 'yes' : 'no'}`);
    if (!wantsToSend)
      shownOutcome = title.endsWith('已经成功') && actionCase.listOnServer(network).length === 0 ? 'done' : 'earlier';
    return wantsToSend;
  });
  jest.mocked(showAlertAndWait).mockImplementation(async (_origin, title) => {
    logStep(`  reads “${title}”`);
    shownOutcome = 'earlier';
  });
  const showResult: ShowResult = async (result) => {
    // The app is closed right before the result is shown.
    if (isUnread) return new Promise(() => {});
    // Some refusals say that the action was already done.
    const saysAlreadyDone = 'message' in result && /^(您已提交过申请|该银行卡已被绑定)/.test(result.message ?? '');
    shownOutcome = saysAlreadyDone ? 'earlier' : result.outcome;
    logStep(`  reads “${'message' in result ? result.message : shownOutcome}”`);
    if (isUndone) return new Promise(() => {});
  };
  void actionCase.send(version, showResult, network);
  await network.passTime(closesAppAfterMs, () => shownOutcome !== undefined);
  if (shownOutcome === undefined) network.closeApp();
  else await network.passTime(SECOND);
  return shownOutcome;
}

/** Removes everything from the attempts that isn't needed to reproduce the fault. */
async function minimizeAttempts(actionCase: ActionCase, attempts: Attempt[], fault: string): Promise<string> {
  const shorter = attempts.flatMap((attempt, index) => [
    attempts.toSpliced(index, 1),
    ...Object.entries(attempt).flatMap(([name, value]) =>
      value === undefined ? [] : [attempts.with(index, { ...attempt, [name]: undefined })],
    ),
  ]);
  for (const each of shorter) {
    const sameFault = await findFault(actionCase, each);
    if (sameFault) return minimizeAttempts(actionCase, each, sameFault);
  }
  return fault;
}

/** Number of random runs for each action. More runs find rarer faults. */
const WALKS = Number(process.env.WALKS ?? 60);

/** The test usually takes a few seconds, but much longer on a busy machine. */
const TEST_TIMEOUT_MS = 120_000;

test.each(Object.entries(actionCases))(
  'on an unreliable network, never makes the same withdrawal or other change twice: %s',
  async (_name, actionCase) => {
    for (let seed = 1; seed <= WALKS; seed += 1) {
      const attempts = createRandomAttempts(seed);
      const fault = await findFault(actionCase, attempts);
      if (fault) throw new Error(await minimizeAttempts(actionCase, attempts, fault));
    }
  },
  TEST_TIMEOUT_MS,
);
