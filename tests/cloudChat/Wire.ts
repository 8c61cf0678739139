import { CHAT_SOCKET_URL } from '../../src/config/settings';
import type { SdkResult } from '../../src/platform/chat/chatSdk.types';
import type { CallFrame, EventFrame, Login, ServerFrame } from '../../src/platform/chat/socket/protocol';

const SECOND = 1000;
const ANSWER_LIMIT_MS = 15 * SECOND;
const LIMITS_MS: Record<string, number | undefined> = { login: 90 * SECOND, ping: 3 * SECOND };
const SILENCE_MS = 10 * SECOND;
/** As often as statistics leave, with which a lost connection comes back. */
const STATISTICS_MS = 60 * SECOND;

/** What the service answers where the local platform says so in its own numbers. */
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

export const yes = (data: unknown = {}) => ({ code: 0, data });
export const no = (code: number, message = '', data = {}) => new SdkError(code, message, data);

interface Waiting {
  frame: CallFrame;
  since: number;
  resolve: (data: unknown) => void;
  reject: (error: SdkError) => void;
  /** Somebody else may be speaking on the line since. */
  isPast?: boolean;
}

export type NetState = 'connected' | 'connecting' | 'disconnected';

interface Told {
  event: (event: EventFrame, isMissed: boolean) => void;
  state: (state: NetState) => void;
  /** The line is back, and the service has let the same person in again. */
  back: () => void;
  /** Somebody has signed in elsewhere, or the signature doesn't hold any more. */
  refused: (isExpired: boolean) => void;
}

/**
 * The SDK's line to the service, over the local platform's chat: on each new connection whatever waits goes out again, and
 * one that breaks comes back as slowly as the SDK's does.
 */
export class Wire {
  private socket?: WebSocket;
  /** The service knows who is speaking on this socket. */
  private isIn = false;
  private login?: Login;
  /** The last event that has come. */
  seen?: number;
  private state: NetState = 'connected';
  private isFirst = true;
  private openedAt = 0;
  private heardAt = 0;
  private triedAt = 0;
  private lastCall = 0;
  private readonly waiting = new Map<number, Waiting>();
  private readonly clock = setInterval(() => this.look(), SECOND);

  constructor(private readonly told: Told) {
    this.connect();
  }

  /** `seen` as in a `CallFrame`. */
  request<T>(call: string, args: unknown[] = [], seen?: number): Promise<T> {
    const frame: CallFrame = { id: (this.lastCall += 1), call, args, seen };
    return new Promise((resolve, reject) => {
      this.waiting.set(frame.id, { frame, since: Date.now(), resolve: resolve as Waiting['resolve'], reject });
      if (!this.socket) this.connect();
      else if (this.isIn || call === 'login' || call === 'ping') this.send(frame);
    });
  }

  async logIn(login: Login): Promise<void> {
    await this.request('login', [login]);
    this.login = login;
    this.isIn = true;
  }

  /** Nobody speaks on the line any more. What waits still ends in its time. */
  leave(): void {
    this.login = this.seen = undefined;
    for (const request of this.waiting.values()) request.isPast = true;
    this.hangUp();
    this.isFirst = true;
    this.state = 'connected';
  }

  close(): void {
    clearInterval(this.clock);
    this.waiting.clear();
    this.hangUp();
  }

  /** `isNew`: the phone has found another network. */
  reconnect(isNew = false): void {
    if (this.state === 'connecting' && !isNew) return;
    this.connect();
    this.tell('connecting');
  }

  /** The phone says so. */
  lose = () => this.tell('disconnected');

  private tell(state: NetState): void {
    if (this.state === state) return;
    this.state = state;
    this.told.state(state);
  }

  private hangUp(): void {
    const { socket } = this;
    this.socket = undefined;
    this.isIn = false;
    this.openedAt = 0;
    socket?.close();
  }

  private connect(): void {
    this.hangUp();
    this.triedAt = Date.now();
    const socket = new WebSocket(CHAT_SOCKET_URL);
    this.socket = socket;
    const on = (name: string, hear: (event: MessageEvent) => void) =>
      socket.addEventListener(name, (event) => this.socket === socket && hear(event as MessageEvent));
    socket.addEventListener('error', () => {});
    on('open', () => void this.open());
    on('message', ({ data }) => this.receive(JSON.parse(String(data)) as ServerFrame));
    on('close', () => {
      const hasHeld = this.openedAt > 0 && Date.now() - this.openedAt >= SECOND;
      this.hangUp();
      if (hasHeld) this.reconnect();
      else this.tell('disconnected');
    });
  }

  private async open(): Promise<void> {
    this.openedAt = this.heardAt = Date.now();
    if (!this.isFirst) this.tell('connected');
    this.isFirst = false;
    const { socket, login } = this;
    if (!login) {
      for (const { frame, isPast } of this.waiting.values()) if (frame.call === 'login' && !isPast) this.send(frame);
      return;
    }
    const refusal = await this.request('login', [{ ...login, after: this.seen }]).catch((error: SdkError) => error);
    if (this.socket !== socket || !this.login) return;
    if (refusal instanceof SdkError) {
      if ([KICKED, EXPIRED].includes(refusal.code)) this.told.refused(refusal.code === EXPIRED);
      return;
    }
    this.isIn = true;
    for (const { frame, isPast } of this.waiting.values()) if (frame.call !== 'login' && !isPast) this.send(frame);
    this.told.back();
  }

  private send(frame: CallFrame): void {
    if (this.openedAt > 0) this.socket?.send(JSON.stringify(frame));
  }

  private receive(frame: ServerFrame): void {
    this.heardAt = Date.now();
    if ('event' in frame) {
      this.seen = frame.event;
      return this.told.event(frame, !this.isIn);
    }
    const request = this.waiting.get(frame.answers);
    this.waiting.delete(frame.answers);
    const { code, desc, data } = frame.result as SdkResult;
    if (code === 0) request?.resolve(data);
    else request?.reject(no(CODES[code] ?? code, desc));
  }

  private look(): void {
    const now = Date.now();
    for (const [id, { frame, since, reject }] of this.waiting) {
      if (now - since < (LIMITS_MS[frame.call] ?? ANSWER_LIMIT_MS)) continue;
      this.waiting.delete(id);
      reject(no(2801, 'network timeout'));
    }
    const isPinging = [...this.waiting.values()].some(({ frame }) => frame.call === 'ping');
    if (this.openedAt > 0 && now - this.heardAt >= SILENCE_MS && !isPinging)
      this.request('ping').catch(({ code }: SdkError) => code === 2801 && this.reconnect());
    if (!this.socket && now - this.triedAt >= STATISTICS_MS) this.reconnect();
  }
}
