import { CHAT_SOCKET_URL } from '../../src/config/settings';
import type { SdkResult } from '../../src/platform/chat/chatSdk.types';
import type { CallFrame, EventFrame, Login, ServerFrame } from '../../src/platform/chat/socket/protocol';

const SECOND = 1000;
const RESPONSE_TIMEOUT_MS = 15 * SECOND;
const TIMEOUTS_MS: Record<string, number | undefined> = { login: 90 * SECOND, ping: 3 * SECOND };
const SILENCE_MS = 10 * SECOND;
/**
 * How often the SDK sends statistics. After a failed reconnect, the SDK tries again only when it sends its next
 * request, such as these statistics.
 */
const STATISTICS_MS = 60 * SECOND;

/** The SDK's error code for each error code of the local server. */
const CODES: Record<number, number | undefined> = { 6012: 2801, 9508: 2800, 6014: 2024, 6206: 70_001 };
const KICKED = 6208;
const EXPIRED = 70_001;

export class SdkError extends Error {
  constructor(
    readonly code: number,
    message: string,
    readonly data: object,
  ) {
    super(message);
  }
}

export const createResponse = (data: unknown = {}) => ({ code: 0, data });
export const createError = (code: number, message = '', data = {}) => new SdkError(code, message, data);

interface PendingRequest {
  frame: CallFrame;
  since: number;
  resolve: (data: unknown) => void;
  reject: (error: SdkError) => void;
  /**
   * Whether the request belongs to an earlier login. Then it isn't sent again, because another user may be logged in.
   */
  isFromEarlierLogin?: boolean;
}

export type NetState = 'connected' | 'connecting' | 'disconnected';

interface ConnectionListener {
  onEvent: (event: EventFrame, isMissed: boolean) => void;
  onState: (state: NetState) => void;
  /** Called when the connection is back and the server has logged the same user in again. */
  onReconnect: () => void;
  /** Called when the user has logged in on another device, or when the signature has expired. */
  onRefused: (isExpired: boolean) => void;
}

/**
 * Imitates the SDK's connection, with the local server on the other end.
 *
 * After a reconnect, all pending requests are sent again. A lost connection comes back as slowly as with the real SDK.
 */
export class ServerConnection {
  private socket?: WebSocket;
  /** Whether the server has accepted the login on this socket. */
  private isLoggedIn = false;
  private login?: Login;
  /** Number of the last event that was received. */
  lastEvent?: number;
  private state: NetState = 'connected';
  private isFirst = true;
  private openedAt = 0;
  private receivedAt = 0;
  private attemptedAt = 0;
  private lastCall = 0;
  private readonly pendingRequests = new Map<number, PendingRequest>();
  private readonly timer = setInterval(() => this.checkTimeouts(), SECOND);

  constructor(private readonly listener: ConnectionListener) {
    this.connect();
  }

  /**
   * Set `seen` if the request marks messages as read: it is the number of the last event that the app has received.
   * Messages that arrive later stay unread, even if the request is delayed.
   */
  request<T>(call: string, args: unknown[] = [], seen?: number): Promise<T> {
    const frame: CallFrame = { id: (this.lastCall += 1), call, args, seen };
    return new Promise((resolve, reject) => {
      this.pendingRequests.set(frame.id, {
        frame,
        since: Date.now(),
        resolve: resolve as PendingRequest['resolve'],
        reject,
      });
      if (!this.socket) this.connect();
      else if (this.isLoggedIn || call === 'login' || call === 'ping') this.send(frame);
    });
  }

  async logIn(login: Login): Promise<void> {
    await this.request('login', [login]);
    this.login = login;
    this.isLoggedIn = true;
  }

  /** Ends the user's session. Pending requests aren't sent again, but still end with their timeout. */
  logOut(): void {
    this.login = this.lastEvent = undefined;
    for (const request of this.pendingRequests.values()) request.isFromEarlierLogin = true;
    this.closeSocket();
    this.isFirst = true;
    this.state = 'connected';
  }

  close(): void {
    clearInterval(this.timer);
    this.pendingRequests.clear();
    this.closeSocket();
  }

  /**
   * Opens a new connection, unless the SDK is already connecting. Set `isNew` if the phone has switched to another
   * network: the new attempt then replaces a running one.
   */
  reconnect(isNew = false): void {
    if (this.state === 'connecting' && !isNew) return;
    this.connect();
    this.setState('connecting');
  }

  reportOffline = () => this.setState('disconnected');

  private setState(state: NetState): void {
    if (this.state === state) return;
    this.state = state;
    this.listener.onState(state);
  }

  private closeSocket(): void {
    const { socket } = this;
    this.socket = undefined;
    this.isLoggedIn = false;
    this.openedAt = 0;
    socket?.close();
  }

  private connect(): void {
    this.closeSocket();
    this.attemptedAt = Date.now();
    const socket = new WebSocket(CHAT_SOCKET_URL);
    this.socket = socket;
    const on = (name: string, onEvent: (event: MessageEvent) => void) =>
      socket.addEventListener(name, (event) => this.socket === socket && onEvent(event as MessageEvent));
    socket.addEventListener('error', () => {});
    on('open', () => void this.open());
    on('message', ({ data }) => this.receive(JSON.parse(String(data)) as ServerFrame));
    on('close', () => {
      const hasHeld = this.openedAt > 0 && Date.now() - this.openedAt >= SECOND;
      this.closeSocket();
      if (hasHeld) this.reconnect();
      else this.setState('disconnected');
    });
  }

  private async open(): Promise<void> {
    this.openedAt = this.receivedAt = Date.now();
    if (!this.isFirst) this.setState('connected');
    this.isFirst = false;
    const { socket, login } = this;
    if (!login) {
      for (const { frame, isFromEarlierLogin } of this.pendingRequests.values())
        if (frame.call === 'login' && !isFromEarlierLogin) this.send(frame);
      return;
    }
    const refusal = await this.request('login', [{ ...login, after: this.lastEvent }]).catch(
      (error: SdkError) => error,
    );
    if (this.socket !== socket || !this.login) return;
    if (refusal instanceof SdkError) {
      if ([KICKED, EXPIRED].includes(refusal.code)) this.listener.onRefused(refusal.code === EXPIRED);
      return;
    }
    this.isLoggedIn = true;
    for (const { frame, isFromEarlierLogin } of this.pendingRequests.values())
      if (frame.call !== 'login' && !isFromEarlierLogin) this.send(frame);
    this.listener.onReconnect();
  }

  private send(frame: CallFrame): void {
    if (this.openedAt > 0) this.socket?.send(JSON.stringify(frame));
  }

  private receive(frame: ServerFrame): void {
    this.receivedAt = Date.now();
    if ('event' in frame) {
      this.lastEvent = frame.event;
      return this.listener.onEvent(frame, !this.isLoggedIn);
    }
    const request = this.pendingRequests.get(frame.answers);
    this.pendingRequests.delete(frame.answers);
    const { code, desc, data } = frame.result as SdkResult;
    if (code === 0) request?.resolve(data);
    else request?.reject(createError(CODES[code] ?? code, desc));
  }

  private checkTimeouts(): void {
    const now = Date.now();
    for (const [id, { frame, since, reject }] of this.pendingRequests) {
      if (now - since < (TIMEOUTS_MS[frame.call] ?? RESPONSE_TIMEOUT_MS)) continue;
      this.pendingRequests.delete(id);
      reject(createError(2801, 'network timeout'));
    }
    const isPinging = [...this.pendingRequests.values()].some(({ frame }) => frame.call === 'ping');
    if (this.openedAt > 0 && now - this.receivedAt >= SILENCE_MS && !isPinging)
      this.request('ping').catch(({ code }: SdkError) => code === 2801 && this.reconnect());
    if (!this.socket && now - this.attemptedAt >= STATISTICS_MS) this.reconnect();
  }
}
