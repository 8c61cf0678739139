import type TencentCloudChat from '@tencentcloud/chat';
import type { ChatSDK } from '@tencentcloud/chat';

import { onNetworkBack } from '../../device/network';
import { CODE, isOfTheLine, type ChatEvents, type SdkResult } from '../chatSdk.types';
import { failure } from './failure';
import { NetworkMonitor } from './networkMonitor';
import { loadSdk } from './sdk';
import { Uploader } from './Uploader';

export const ANSWER_LIMIT_MS = 20_000;
const CONNECT_LIMIT_MS = 10_000;
const SHORTEST_PAUSE_MS = 500;
const LONGEST_PAUSE_MS = 10_000;
/** A line that has lasted so long comes back without a pause. */
const HOLDS_MS = 30_000;
const NO_LOGS = 4;

export const NO_ANSWER: SdkResult<never> = { code: CODE.NO_ANSWER, desc: 'request timeout' };
const NOT_LOGGED_IN: SdkResult<never> = { code: CODE.NOT_LOGGED_IN, desc: 'not logged in' };

const EVENTS = [
  'SDK_READY',
  'KICKED_OUT',
  'NET_STATE_CHANGE',
  'MESSAGE_RECEIVED',
  'MESSAGE_REVOKED',
  'CONVERSATION_LIST_UPDATED',
  'GROUP_LIST_UPDATED',
  'FRIEND_LIST_UPDATED',
  'FRIEND_APPLICATION_LIST_UPDATED',
  'BLACKLIST_UPDATED',
] as const satisfies (keyof typeof TencentCloudChat.EVENT)[];
export type EventName = (typeof EVENTS)[number];

interface SdkEvent {
  // eslint-disable-next-line typescript/no-explicit-any -- each event brings its own
  data: any;
  isSyncCompleted?: boolean;
}

/** What is asked of the SDK, in its own words for things. */
export type Question<T> = (
  chat: ChatSDK,
  types: typeof TencentCloudChat.TYPES,
) => Promise<{ data?: T } | undefined | void>;

export type Tell = <Name extends keyof ChatEvents>(
  name: Name,
  ...data: Parameters<NonNullable<ChatEvents[Name]>>
) => void;

/**
 * One user's way in and out, and the line to the service. Each login gets an SDK of its own: one that has failed refuses
 * the next for a while, and one that is logged out goes on ticking.
 */
export class Session {
  userID = '';
  isConnected = true;
  private chat?: ChatSDK;
  private types?: typeof TencentCloudChat.TYPES;
  /** The former one has gone. */
  private gone: Promise<unknown> = Promise.resolve();
  private failures = 0;
  private readonly monitor = new NetworkMonitor();
  private readonly listeners = new Map<EventName, Set<(event: SdkEvent) => void>>();
  /** Since the login. */
  private readonly heard = new Set<EventName>();
  private readonly pending = new Set<(result: SdkResult<never>) => void>();

  private connectedAt = 0;
  private pauseMs = 0;
  private retry?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly appID: number,
    private readonly tell: Tell,
    /** Another user comes: what the parts of chat know is not theirs. */
    private readonly forget: () => void,
  ) {
    this.on('NET_STATE_CHANGE', ({ data }) => this.follow(data.state));
    this.on('KICKED_OUT', ({ data }) => {
      this.close();
      this.tell(data.type === 'userSigExpired' ? 'onUserSigExpired' : 'onKickedOffline');
    });
  }

  async login(userID: string, userSig: string): Promise<SdkResult> {
    this.close();
    if (!(await this.hasGone())) return NO_ANSWER;
    if (userID !== this.userID) this.forget();
    this.userID = userID;
    const sdk = await loadSdk();
    const options = {
      SDKAppID: this.appID,
      // Changes would be told up to a second late.
      eventThrottling: false,
      // Some networks don't find the first of the SDK's hosts, and it takes a minute to try the next.
      disableIndependentDomain: this.failures % 2 === 1,
    };
    const chat = (this.chat = sdk.create(options));
    this.types = sdk.TYPES;
    chat.setLogLevel(NO_LOGS);
    chat.registerPlugin({ 'tim-upload-plugin': Uploader, 'chat-network-monitor': this.monitor });
    this.heard.clear();
    this.isConnected = true;
    for (const name of EVENTS)
      chat.on(sdk.EVENT[name], (event: SdkEvent) => {
        if (this.chat === chat || name === 'NET_STATE_CHANGE') this.receive(name, event);
      });
    // The SDK wouldn't notice until it has given up.
    const stop = onNetworkBack(() => this.close());
    const result = await this.ask(async () => {
      await chat.login({ userID, userSig });
      // Only then does it take calls.
      await this.first('SDK_READY');
    });
    stop();
    this.failures = result.code === CODE.OK ? 0 : this.failures + 1;
    // Another login may have begun since.
    if (this.failures > 0 && this.chat === chat) this.close();
    return result;
  }

  /** Whoever waits for an answer hears at once that none comes. */
  close(): void {
    const { chat } = this;
    if (!chat) return;
    this.chat = undefined;
    for (const end of this.pending) end(NOT_LOGGED_IN);
    // An SDK that tells of its user's end has yet to come to it. It fails when nobody was logged in, and goes all the same.
    this.gone = Promise.resolve()
      .then(() => chat.destroy())
      .catch(() => {})
      .finally(() => clearTimeout(this.retry));
    // It takes leave of the service, for which the line has to be there.
    this.pauseMs = 0;
    if (!this.isConnected) this.tryAgain(SHORTEST_PAUSE_MS);
  }

  /** Whether the former one has gone. It waits for the service's leave, on some lines for ever. */
  private hasGone = (): Promise<boolean> =>
    new Promise((resolve) => {
      const limit = setTimeout(resolve, ANSWER_LIMIT_MS, false);
      void this.gone.then(() => {
        clearTimeout(limit);
        resolve(true);
      });
    });

  /** Has an end of its own: the SDK forgets calls at a logout, and asks again on each new connection. */
  ask<T>(question: Question<T>, limitMs = ANSWER_LIMIT_MS): Promise<SdkResult<T>> {
    const { chat, types } = this;
    if (!chat || !types) return Promise.resolve(NOT_LOGGED_IN);
    return new Promise((resolve) => {
      const end = (result: SdkResult<T>) => {
        clearTimeout(limit);
        this.pending.delete(end);
        resolve(result);
      };
      const limit = setTimeout(end, limitMs, NO_ANSWER);
      this.pending.add(end);
      Promise.resolve()
        .then(() => question(chat, types))
        .then(
          (answer) => end({ code: CODE.OK, desc: '', data: answer?.data }),
          (error: unknown) => end(failure(error)),
        );
    });
  }

  /** For lists that come in parts. */
  whole<T extends { isSyncCompleted: boolean }>(
    changed: EventName,
    question: (chat: ChatSDK) => Promise<{ data: T }>,
  ): Promise<SdkResult<T>> {
    return this.ask(async (chat) => {
      for (;;) {
        // The rest may be there before the answer has been read.
        const change = this.next(changed);
        const answer = await question(chat);
        if (answer.data.isSyncCompleted) return answer;
        await change;
      }
    });
  }

  on(name: EventName, hear: (event: SdkEvent) => void): void {
    this.listeners.set(name, (this.listeners.get(name) ?? new Set()).add(hear));
  }

  /** The next time that this happens. */
  next = (name: EventName): Promise<void> =>
    new Promise((resolve) => {
      const hear = () => {
        this.listeners.get(name)?.delete(hear);
        resolve();
      };
      this.on(name, hear);
    });

  /** The first time since the login: until then some lists are empty. */
  first = async (name: EventName): Promise<void> => {
    if (!this.heard.has(name)) await this.next(name);
  };

  readonly renewLine = this.monitor.renew;

  /** Whether the line is there, or comes back in time. */
  async isReached(): Promise<boolean> {
    const { code } = await this.ask(async () => {
      while (!this.isConnected) await this.next('NET_STATE_CHANGE');
    });
    return code === CODE.OK;
  }

  /** Whether the service answers a question that the SDK can't answer by itself. */
  async isHeard(): Promise<boolean> {
    const { code } = await this.ask((chat, { SNS_CHECK_TYPE_SINGLE: type }) =>
      chat.checkFriend({ userIDList: [this.userID], type }),
    );
    return !isOfTheLine(code);
  }

  private receive(name: EventName, event: SdkEvent): void {
    this.heard.add(name);
    for (const hear of this.listeners.get(name) ?? []) hear(event);
  }

  /** By itself, the SDK tries again only a minute later. */
  private follow(state: 'connected' | 'connecting' | 'disconnected'): void {
    const wasConnected = this.isConnected;
    this.isConnected = state === 'connected';
    clearTimeout(this.retry);
    if (this.isConnected) {
      this.connectedAt = Date.now();
      if (!wasConnected) this.tell('onConnectSuccess');
      return;
    }
    if (state === 'connecting') return this.tryAgain(CONNECT_LIMIT_MS);
    // A login that fails is the caller's to repeat.
    if (!this.heard.has('SDK_READY')) return this.close();
    if (wasConnected && Date.now() - this.connectedAt > HOLDS_MS) this.pauseMs = 0;
    this.pauseMs = Math.min(LONGEST_PAUSE_MS, this.pauseMs * 2 || SHORTEST_PAUSE_MS);
    // After an outage not everybody comes in the same moment.
    this.tryAgain(this.pauseMs * (0.5 + Math.random() / 2));
  }

  private tryAgain(pauseMs: number): void {
    clearTimeout(this.retry);
    this.retry = setTimeout(() => {
      this.tryAgain(CONNECT_LIMIT_MS);
      this.monitor.renew();
    }, pauseMs);
  }
}
