import type TencentCloudChat from '@tencentcloud/chat';
import type { ChatSDK } from '@tencentcloud/chat';

import { onNetworkReconnect } from '../../device/network';
import { CODE, isConnectionError, type ChatEvents, type SdkResult } from '../chatSdk.types';
import { NetworkMonitor } from './NetworkMonitor';
import { loadSdk } from './sdk';
import { toFailureResult } from './toFailureResult';
import { Uploader } from './Uploader';

export const RESPONSE_TIMEOUT_MS = 20_000;
const CONNECT_TIMEOUT_MS = 10_000;
const MIN_RETRY_PAUSE_MS = 500;
const MAX_RETRY_PAUSE_MS = 10_000;
/** After a connection has lasted this long, reconnecting starts again with the shortest pause. */
const STABLE_CONNECTION_MS = 30_000;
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

/** A call to the vendor's SDK. `types` contains the SDK's constants. */
export type SdkCall<T> = (
  chat: ChatSDK,
  types: typeof TencentCloudChat.TYPES,
) => Promise<{ data?: T } | undefined | void>;

export type EmitChatEvent = <Name extends keyof ChatEvents>(
  name: Name,
  ...data: Parameters<NonNullable<ChatEvents[Name]>>
) => void;

/**
 * Logs one user in and out, and keeps the connection to the chat server.
 *
 * Each login creates a new SDK instance. After a failed login the old instance refuses the next login for a while, and
 * after a logout its timers keep running.
 */
export class Session {
  userID = '';
  isConnected = true;
  private chat?: ChatSDK;
  private types?: typeof TencentCloudChat.TYPES;
  private previousSdkDestroyed: Promise<unknown> = Promise.resolve();
  private failedLogins = 0;
  private readonly monitor = new NetworkMonitor();
  private readonly listeners = new Map<EventName, Set<(event: SdkEvent) => void>>();
  /** SDK events that were received since the login. */
  private readonly receivedEvents = new Set<EventName>();
  private readonly pending = new Set<(result: SdkResult<never>) => void>();

  private connectedAt = 0;
  private retryPauseMs = 0;
  private retryTimer?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly appID: number,
    private readonly emit: EmitChatEvent,
    /** Called when another user logs in, to clear the data of the previous user. */
    private readonly onUserChange: () => void,
  ) {
    this.on('NET_STATE_CHANGE', ({ data }) => this.handleNetworkState(data.state));
    this.on('KICKED_OUT', ({ data }) => {
      this.close();
      this.emit(data.type === 'userSigExpired' ? 'onUserSigExpired' : 'onKickedOffline');
    });
  }

  async login(userID: string, userSig: string): Promise<SdkResult> {
    this.close();
    if (!(await this.waitForPreviousSdk())) return NO_ANSWER;
    if (userID !== this.userID) this.onUserChange();
    this.userID = userID;
    const sdk = await loadSdk();
    const options = {
      SDKAppID: this.appID,
      // Switch off throttling: with it, the SDK reports changes up to a second late.
      eventThrottling: false,
      // Some networks can't find the SDK's first host, and the SDK needs a minute to try the next one. So every second
      // login attempt skips the first host.
      disableIndependentDomain: this.failedLogins % 2 === 1,
    };
    const chat = (this.chat = sdk.create(options));
    this.types = sdk.TYPES;
    chat.setLogLevel(NO_LOGS);
    chat.registerPlugin({ 'tim-upload-plugin': Uploader, 'chat-network-monitor': this.monitor });
    this.receivedEvents.clear();
    this.isConnected = true;
    for (const name of EVENTS)
      chat.on(sdk.EVENT[name], (event: SdkEvent) => {
        if (this.chat === chat || name === 'NET_STATE_CHANGE') this.receive(name, event);
      });
    // When the network is back, end this attempt so that the caller can start a new one. The SDK would wait for its own
    // timeout first.
    const stop = onNetworkReconnect(() => this.close());
    const result = await this.call(async () => {
      await chat.login({ userID, userSig });
      // The SDK accepts calls only after this event.
      await this.waitForFirst('SDK_READY');
    });
    stop();
    this.failedLogins = result.code === CODE.OK ? 0 : this.failedLogins + 1;
    // Don't close a newer login that has started in the meantime.
    if (this.failedLogins > 0 && this.chat === chat) this.close();
    return result;
  }

  /** Ends the session. Pending calls return "not logged in" at once. */
  close(): void {
    const { chat } = this;
    if (!chat) return;
    this.chat = undefined;
    for (const end of this.pending) end(NOT_LOGGED_IN);
    // Call `destroy` asynchronously: when the SDK reports that the user was logged out, it hasn't finished its own
    // logout yet. `destroy` throws if nobody was logged in, but still ends the instance.
    this.previousSdkDestroyed = Promise.resolve()
      .then(() => chat.destroy())
      .catch(() => {})
      .finally(() => clearTimeout(this.retryTimer));
    // `destroy` sends a logout request to the server. If the connection is lost, reconnect first.
    this.retryPauseMs = 0;
    if (!this.isConnected) this.reconnectAfter(MIN_RETRY_PAUSE_MS);
  }

  /**
   * Returns whether the previous SDK instance has ended in time. The instance waits for the server's response to the
   * logout, which may never arrive on a bad connection.
   */
  private waitForPreviousSdk = (): Promise<boolean> =>
    new Promise((resolve) => {
      const limit = setTimeout(resolve, RESPONSE_TIMEOUT_MS, false);
      void this.previousSdkDestroyed.then(() => {
        clearTimeout(limit);
        resolve(true);
      });
    });

  /**
   * Calls the SDK with a timeout. Otherwise, a call might never return: the SDK drops pending calls at a logout, and
   * repeats them after each reconnect.
   */
  call<T>(call: SdkCall<T>, limitMs = RESPONSE_TIMEOUT_MS): Promise<SdkResult<T>> {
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
        .then(() => call(chat, types))
        .then(
          (response) => end({ code: CODE.OK, desc: '', data: response?.data }),
          (error: unknown) => end(toFailureResult(error)),
        );
    });
  }

  /** Loads a list that arrives in parts, and returns it when it is complete. */
  loadCompleteList<T extends { isSyncCompleted: boolean }>(
    changeEvent: EventName,
    load: (chat: ChatSDK) => Promise<{ data: T }>,
  ): Promise<SdkResult<T>> {
    return this.call(async (chat) => {
      for (;;) {
        // Listen before the call: the rest of the list may arrive before the response is read.
        const change = this.waitForNext(changeEvent);
        const response = await load(chat);
        if (response.data.isSyncCompleted) return response;
        await change;
      }
    });
  }

  on(name: EventName, listener: (event: SdkEvent) => void): void {
    this.listeners.set(name, (this.listeners.get(name) ?? new Set()).add(listener));
  }

  waitForNext = (name: EventName): Promise<void> =>
    new Promise((resolve) => {
      const listener = () => {
        this.listeners.get(name)?.delete(listener);
        resolve();
      };
      this.on(name, listener);
    });

  /**
   * Waits for an event, unless it has already occurred since the login. Some SDK lists are empty until their event
   * occurs.
   */
  waitForFirst = async (name: EventName): Promise<void> => {
    if (!this.receivedEvents.has(name)) await this.waitForNext(name);
  };

  readonly reconnect = this.monitor.reconnect;

  /** Waits until the chat is connected. Returns `false` if the connection isn't back before the timeout. */
  async waitForConnection(): Promise<boolean> {
    const { code } = await this.call(async () => {
      while (!this.isConnected) await this.waitForNext('NET_STATE_CHANGE');
    });
    return code === CODE.OK;
  }

  /** Returns whether the chat server responds. Uses a request that the SDK can't answer from its own cache. */
  async isServerReachable(): Promise<boolean> {
    const { code } = await this.call((chat, { SNS_CHECK_TYPE_SINGLE: type }) =>
      chat.checkFriend({ userIDList: [this.userID], type }),
    );
    return !isConnectionError(code);
  }

  private receive(name: EventName, event: SdkEvent): void {
    this.receivedEvents.add(name);
    for (const listener of this.listeners.get(name) ?? []) listener(event);
  }

  /** Reconnects after the connection was lost. The SDK itself would try again only after a minute. */
  private handleNetworkState(state: 'connected' | 'connecting' | 'disconnected'): void {
    const wasConnected = this.isConnected;
    this.isConnected = state === 'connected';
    clearTimeout(this.retryTimer);
    if (this.isConnected) {
      this.connectedAt = Date.now();
      if (!wasConnected) this.emit('onConnectSuccess');
      return;
    }
    if (state === 'connecting') return this.reconnectAfter(CONNECT_TIMEOUT_MS);
    // A failed login isn't repeated here: the caller does that.
    if (!this.receivedEvents.has('SDK_READY')) return this.close();
    if (wasConnected && Date.now() - this.connectedAt > STABLE_CONNECTION_MS) this.retryPauseMs = 0;
    this.retryPauseMs = Math.min(MAX_RETRY_PAUSE_MS, this.retryPauseMs * 2 || MIN_RETRY_PAUSE_MS);
    // The random part of the pause keeps all clients from reconnecting at the same moment after an outage.
    this.reconnectAfter(this.retryPauseMs * (0.5 + Math.random() / 2));
  }

  private reconnectAfter(pauseMs: number): void {
    clearTimeout(this.retryTimer);
    this.retryTimer = setTimeout(() => {
      this.reconnectAfter(CONNECT_TIMEOUT_MS);
      this.monitor.reconnect();
    }, pauseMs);
  }
}
