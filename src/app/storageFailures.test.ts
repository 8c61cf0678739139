import * as fileSystem from 'expo-file-system';
import type * as reactNative from 'react-native';

import { createRandom } from '../../tests/createRandom';
import type * as request from '../api/core/http';
import type * as chat from '../services/chat/store/unsentMessages';
import type * as forms from '../services/forms/Draft';
import type * as payments from '../services/payment/unconfirmedPayments';
import type * as session from '../services/session/session';

jest.mock('../platform/log', () => ({ log: { info: () => {}, warn: () => {} } }));

/** Long enough for the app to store what the user has typed. */
const PAUSE_MS = 3_000;
const USERS = ['lin', 'chen'] as const;
type User = (typeof USERS)[number];
const SHOPS = ['noodles', 'coffee'];

type App = ReturnType<Phone['startApp']>;

/** What a user has written and paid on the phone. */
interface Belongings {
  /** The text that the user has typed into a form, and not sent. */
  formText: string;
  messages: string[];
  /** Payment codes of the shops where the user has paid, without learning the result. */
  unconfirmedShops: string[];
}

/**
 * A phone whose storage sometimes fails: in each run of the app, each value can't be written once, or can't be read twice
 * in a row. Like Android's key store, it may also lose a secret without an error, but only when it is read again.
 */
class Phone {
  isCalm = false;
  private run = 0;
  /** The app is already installed. */
  private readonly texts = new Map([['@life:deviceId', 'phone']]);
  private readonly secrets = new Map<string, string>();

  constructor(private readonly random: () => number) {}

  /** Starts the app again. Nothing of its former run reaches the phone any more. */
  startApp() {
    this.run += 1;
    jest.clearAllTimers();
    jest.resetModules();
    const texts = this.createStorage(this.texts);
    const secrets = this.createStorage(this.secrets);
    jest.doMock('@react-native-async-storage/async-storage', () => ({ __esModule: true, default: texts }));
    jest.doMock('expo-file-system', () => fileSystem);
    jest.doMock('expo-secure-store', () => ({
      getItemAsync: secrets.getItem,
      setItemAsync: secrets.setItem,
      deleteItemAsync: secrets.removeItem,
    }));
    return {
      ...(require('../services/session/session') as typeof session),
      ...(require('../api/core/http') as typeof request),
      ...(require('../services/forms/Draft') as typeof forms),
      ...(require('../services/chat/store/unsentMessages') as typeof chat),
      ...(require('../services/payment/unconfirmedPayments') as typeof payments),
    };
  }

  private createStorage(items: Map<string, string>) {
    const { run } = this;
    const readKeys = new Set<string>();
    /** How often each operation still fails in this run. */
    const failuresLeft = new Map<string, number>();
    const access = async <T>(operation: string, maxFailures: number, work: () => T): Promise<T> => {
      await Promise.resolve();
      if (run !== this.run) return new Promise(() => {});
      if (this.isCalm) return work();
      const left = failuresLeft.get(operation) ?? (this.random() < 0.1 ? maxFailures : 0);
      failuresLeft.set(operation, Math.max(0, left - 1));
      if (left > 0) throw new Error('database is locked');
      return work();
    };
    return {
      getItem: (key: string) =>
        access(`get ${key}`, 2, () => {
          if (items === this.secrets && readKeys.has(key) && this.random() < 0.2) items.delete(key);
          readKeys.add(key);
          return items.get(key) ?? null;
        }),
      setItem: (key: string, value: string) => access(`set ${key}`, 1, () => void items.set(key, value)),
      removeItem: (key: string) => access(`remove ${key}`, 1, () => void items.delete(key)),
    };
  }
}

/** Users of one phone, who do things at random. Each method returns a fault, or undefined. */
class Household {
  readonly steps: string[] = [];
  private readonly phone: Phone;
  private app: App;
  private user: User | undefined;
  private readonly belongings = Object.fromEntries(
    USERS.map((user) => [user, { formText: '', messages: [], unconfirmedShops: [] }]),
  ) as unknown as Record<User, Belongings>;
  /** The token that the server accepts. */
  private validToken = '';
  private count = 0;

  constructor(private readonly random: () => number) {
    this.phone = new Phone(random);
    this.app = this.phone.startApp();
    globalThis.fetch = async (_address, options) => {
      const token = new Headers(options?.headers).get('Authorization')?.replace('Bearer ', '');
      if (token !== this.validToken) return new Response('{"success":false}', { status: 401 });
      if (this.random() < 0.5) return new Response('{"success":true}');
      this.validToken = `token ${(this.count += 1)}`;
      return new Response(JSON.stringify({ success: true, token: this.validToken }));
    };
  }

  private pick = <T>(...all: T[]): T => all[Math.floor(this.random() * all.length)]!;

  async act(): Promise<string | undefined> {
    const action = this.pick('type', 'write', 'pay', 'pay', 'request', 'request', 'restart', 'restart', 'switch user');
    this.steps.push(`${this.user ?? 'nobody'}: ${action}`);
    const fault = await this.carryOut(action);
    await jest.advanceTimersByTimeAsync(PAUSE_MS);
    return fault ?? (this.random() < 0.2 ? this.findMissing() : undefined);
  }

  private async carryOut(action: string) {
    if (action === 'restart') return this.restart();
    if (action === 'switch user' || !this.user) return this.switchUser();
    const { app, user } = this;
    const own = this.belongings[user];
    const text = `${user} ${(this.count += 1)}`;
    if (action === 'type') {
      own.formText = text;
      this.getForm().edit(() => ({ text }));
    } else if (action === 'write') {
      own.messages.push(text);
      const entry = { key: text, id: text, type: 'text', content: text, timestamp: 0, sending: 'failed' } as const;
      const unsent = app.getUnsentMessageStore(user);
      await settle(unsent.ready);
      unsent.save('c2c_friend', [...unsent.getEntries('c2c_friend'), entry as never]);
    } else if (action === 'pay') return this.pay(this.pick(...SHOPS));
    else await settle(app.createHttpClient('http://server')('/'));
    return undefined;
  }

  private getForm = () =>
    this.app.getFormDraft<{ text: string }>(this.user!, { kind: 'shop', recordId: 1 }, () => false);

  /** The user pays only if the app knows of no earlier payment at this shop. The response to the payment is lost. */
  private async pay(share: string): Promise<string | undefined> {
    const { app } = this;
    const { unconfirmedShops } = this.belongings[this.user!];
    const earlier = await settle(app.findUnconfirmedPaymentsAt({ share }));
    if (earlier?.length !== 0) return undefined;
    if (unconfirmedShops.includes(share)) return `pays twice at ${share}`;
    unconfirmedShops.push(share);
    await settle(app.saveAsSending(app.createUnsentPayment({ kind: 'coupon', share, amount: 1 })));
    return undefined;
  }

  private async restart(): Promise<void> {
    const { AppState } = require('react-native') as typeof reactNative;
    for (const [, listener] of jest.mocked(AppState.addEventListener).mock.calls) listener('background');
    await jest.advanceTimersByTimeAsync(PAUSE_MS);
    this.app = this.phone.startApp();
    await settle(this.app.checkAuth());
    if (!this.user) return;
    // The app reads the session again when the user returns to it.
    for (let returns = 0; returns < 3; returns += 1) await settle(this.app.syncAuthStateFromStorage());
    this.getForm();
    await settle(this.app.getUnsentMessageStore(this.user).ready);
    await jest.advanceTimersByTimeAsync(PAUSE_MS);
  }

  /** Signs the user out like the settings do, which discards their forms. Then signs in, half of the time as another user. */
  private async switchUser(): Promise<void> {
    const { app } = this;
    if (this.user) {
      // If the phone can't read the forms, they stay stored for their user.
      this.phone.isCalm = true;
      await settle(app.clearFormDrafts());
      this.phone.isCalm = false;
      for (const user of USERS) this.belongings[user].formText = '';
      while (app.sessionState().isLoggedIn) await settle(app.logout());
    }
    const next = this.pick(...USERS);
    this.steps.push(`${next} signs in`);
    this.validToken = `token ${(this.count += 1)}`;
    const signIn = () =>
      app.login(this.validToken, { phone: next }, { im_uid: next, im_token: `signature of ${next}` });
    while (app.sessionState().userKey !== next) await settle(signIn());
    this.user = next;
  }

  /** Restarts the app while the storage works, and looks at everything that the user sees. */
  private async findMissing(): Promise<string | undefined> {
    if (!this.user) return undefined;
    this.phone.isCalm = true;
    await this.restart();
    const { app, user } = this;
    const { userKey } = app.sessionState();
    const unsent = app.getUnsentMessageStore(user);
    this.getForm();
    await settle(unsent.ready);
    const payments = await settle(app.unconfirmedPayments.list());
    const seen = {
      userKey,
      formText: this.getForm().state.getState().changes.text ?? '',
      messages: unsent.getEntries('c2c_friend').map(({ content }) => content),
      unconfirmedShops: payments?.map(({ info }) => info.payment.share).toReversed(),
    };
    this.phone.isCalm = false;
    const expected = { userKey: user, ...this.belongings[user] };
    return JSON.stringify(seen) === JSON.stringify(expected)
      ? undefined
      : `sees ${JSON.stringify(seen)} instead of ${JSON.stringify(expected)}`;
  }
}

const PENDING = Symbol('pending');

/** Lets time pass until the promise is settled. Returns undefined if it was rejected. */
async function settle<T>(promise: Promise<T>): Promise<T | undefined> {
  const settled = promise.catch(() => undefined);
  while ((await Promise.race([settled, PENDING])) === PENDING) await jest.advanceTimersByTimeAsync(50);
  return settled;
}

const HOUSEHOLDS = Number(process.env.WALKS ?? 40);

test('loses nothing that users have written or paid although the phone’s storage sometimes fails', async () => {
  jest.useFakeTimers();
  for (let seed = 1; seed <= HOUSEHOLDS; seed += 1) {
    const household = new Household(createRandom(seed));
    for (let step = 0; step < 30; step += 1) {
      const fault = await household.act();
      if (fault) throw new Error([`${fault} (seed ${seed}):`, ...household.steps].join('\n  '));
    }
  }
});
