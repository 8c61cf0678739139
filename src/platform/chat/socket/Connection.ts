import { CODE, isConnectionError, type SdkResult } from '../chatSdk.types';
import type { CallFrame, EventFrame, Login, ServerFrame } from './protocol';

const RESPONSE_TIMEOUT_MS = 20_000;
/**
 * Time limit for `FAST_CALLS`, which normally get a response at once. If nothing at all arrives in this time, the
 * connection counts as lost.
 */
const SILENCE_TIMEOUT_MS = 5_000;
const FAST_CALLS = new Set(['ping', 'getSelfInfo', 'sendMessage']);
const CONNECT_TIMEOUT_MS = 10_000;
const HEARTBEAT_MS = 30_000;
const MAX_RETRY_PAUSE_MS = 10_000;

const NO_ANSWER: SdkResult = { code: CODE.NO_ANSWER, desc: 'request timeout' };
const NO_NETWORK: SdkResult = { code: CODE.NO_NETWORK, desc: 'network unavailable' };
const NOT_LOGGED_IN: SdkResult = { code: CODE.NOT_LOGGED_IN, desc: 'not logged in' };

interface PendingCall {
  frame: CallFrame;
  finish: (result: SdkResult) => void;
  /**
   * Called before a waiting request is sent after a reconnect. Returns `false` if it must no longer be sent, for
   * example because the user has deleted the message.
   */
  isWanted: () => boolean;
}

/**
 * One user's WebSocket connection to the chat server.
 *
 * After a network failure it reconnects by itself. Requests without a response are sent again, and missed events arrive
 * in order.
 */
export class Connection {
  private socket?: WebSocket;
  /** Ends a login that is still running on this socket, so that its caller gets a result at once. */
  private endLogin?: (result: SdkResult) => void;
  private login?: Login;
  /** Whether the server has accepted the login on this socket. */
  private isReady = false;
  private readyAt = 0;
  private lastCallID = 0;
  /** Number of received messages. If it doesn't grow, the network may have failed silently. */
  private receivedFrames = 0;
  /**
   * Pause before the next reconnect. It is doubled after each lost connection, and reset after a connection that has
   * lasted longer than `MAX_RETRY_PAUSE_MS`.
   */
  private retryPauseMs = 0;
  private retryTimer?: ReturnType<typeof setTimeout>;
  private heartbeat?: ReturnType<typeof setInterval>;
  private readonly pendingCalls = new Map<number, PendingCall>();

  constructor(
    private readonly address: string,
    private readonly onEvent: (event: EventFrame) => void,
    /** Called when the server refuses the login after a reconnect. */
    private readonly onRefused: (result: SdkResult) => void,
  ) {}

  async open(login: Login): Promise<SdkResult> {
    this.close();
    const currentLogin = (this.login = { ...login });
    const result = await this.connect();
    // Don't close a newer login that has started in the meantime.
    if (result.code !== CODE.OK && this.login === currentLogin) this.close();
    return result;
  }

  close(): void {
    clearTimeout(this.retryTimer);
    this.login = undefined;
    this.retryPauseMs = 0;
    this.closeSocket();
    for (const { finish } of this.pendingCalls.values()) finish(NOT_LOGGED_IN);
  }

  call(name: string, args: unknown[], isWanted?: PendingCall['isWanted']): Promise<SdkResult> {
    if (!this.login) return Promise.resolve(NOT_LOGGED_IN);
    const send = (frame: string) => {
      if (this.isReady) this.socket?.send(frame);
    };
    return this.sendCall(name, args, send, isWanted);
  }

  /**
   * Call when the network is back or the app returns to the foreground. Sends a ping to find out whether the connection
   * still works. If it is known to be lost, reconnects without a pause.
   */
  checkConnection(): void {
    if (this.isReady) void this.call('ping', []);
    if (this.isReady || !this.login || this.retryPauseMs === 0) return;
    this.closeSocket();
    void this.reconnect();
  }

  private sendCall(
    call: string,
    args: unknown[],
    send: (frame: string) => void,
    isWanted = () => true,
  ): Promise<SdkResult> {
    const frame: CallFrame = { id: ++this.lastCallID, call, args, seen: this.login?.after };
    const framesBefore = this.receivedFrames;
    return new Promise((resolve) => {
      const silence = setTimeout(
        () => {
          if (this.isReady && this.receivedFrames === framesBefore) this.scheduleReconnect();
        },
        FAST_CALLS.has(call) ? SILENCE_TIMEOUT_MS : RESPONSE_TIMEOUT_MS,
      );
      const limit = setTimeout(() => finish(NO_ANSWER), RESPONSE_TIMEOUT_MS);
      const finish = (result: SdkResult) => {
        clearTimeout(silence);
        clearTimeout(limit);
        this.pendingCalls.delete(frame.id);
        resolve(result);
      };
      this.pendingCalls.set(frame.id, { frame, finish, isWanted });
      send(JSON.stringify(frame));
    });
  }

  private connect(): Promise<SdkResult> {
    const socket = new WebSocket(this.address);
    this.socket = socket;
    let loginCallID = 0;
    return new Promise((resolve) => {
      /**
       * Ends this connection. If its login is still running, the login ends, too. Doesn't wait for the socket's `close`
       * event, which takes up to a minute without a network.
       */
      const end = (result: SdkResult) => {
        clearTimeout(limit);
        this.pendingCalls.get(loginCallID)?.finish(result);
        resolve(result);
        if (this.socket === socket) this.scheduleReconnect();
      };
      this.endLogin = end;
      const limit = setTimeout(end, CONNECT_TIMEOUT_MS, NO_NETWORK);
      socket.addEventListener('open', async () => {
        clearTimeout(limit);
        if (this.socket !== socket) return socket.close();
        loginCallID = this.lastCallID + 1;
        const result = await this.sendCall('login', [this.login], (frame) => socket.send(frame));
        if (result.code !== CODE.OK || this.socket !== socket) return end(result);
        this.becomeReady();
        resolve(result);
      });
      socket.addEventListener('message', ({ data }) => {
        if (this.socket === socket) this.receive(JSON.parse(String(data)) as ServerFrame);
      });
      socket.addEventListener('close', () => end(NO_NETWORK));
    });
  }

  private becomeReady(): void {
    this.isReady = true;
    this.readyAt = Date.now();
    for (const { frame, finish, isWanted } of this.pendingCalls.values()) {
      if (isWanted()) this.socket?.send(JSON.stringify(frame));
      else finish(NO_ANSWER);
    }
    this.heartbeat = setInterval(() => void this.call('ping', []), HEARTBEAT_MS);
  }

  private receive(frame: ServerFrame): void {
    this.receivedFrames += 1;
    if ('answers' in frame) return this.pendingCalls.get(frame.answers)?.finish(frame.result);
    this.login!.after = frame.event;
    this.onEvent(frame);
  }

  private scheduleReconnect(): void {
    const wasReady = this.isReady;
    this.closeSocket();
    // A failed first login isn't repeated here: the caller does that.
    if (!this.login || (!wasReady && this.retryPauseMs === 0)) return;
    if (wasReady && Date.now() - this.readyAt > MAX_RETRY_PAUSE_MS) this.retryPauseMs = 0;
    this.retryPauseMs = Math.min(MAX_RETRY_PAUSE_MS, this.retryPauseMs * 2 || 500);
    // The random part of the pause keeps all clients from reconnecting at the same moment after an outage.
    this.retryTimer = setTimeout(() => void this.reconnect(), this.retryPauseMs * (0.5 + Math.random() / 2));
  }

  private async reconnect(): Promise<void> {
    clearTimeout(this.retryTimer);
    const result = await this.connect();
    if (result.code === CODE.OK || isConnectionError(result.code)) return;
    this.close();
    this.onRefused(result);
  }

  private closeSocket(): void {
    const { socket } = this;
    clearInterval(this.heartbeat);
    this.socket = undefined;
    this.isReady = false;
    socket?.close();
    this.endLogin?.(NO_NETWORK);
  }
}
