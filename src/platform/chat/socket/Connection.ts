import { CODE, isOfTheLine, type SdkResult } from '../chatSdk.types';
import type { CallFrame, EventFrame, Login, ServerFrame } from './protocol';

const ANSWER_LIMIT_MS = 20_000;
/** After so long without a word the network counts as gone, where an answer is small and comes at once. */
const SILENCE_LIMIT_MS = 5_000;
const SMALL = new Set(['ping', 'getSelfInfo', 'sendMessage']);
const CONNECT_LIMIT_MS = 10_000;
const HEARTBEAT_MS = 30_000;
const LONGEST_PAUSE_MS = 10_000;

const NO_ANSWER: SdkResult = { code: CODE.NO_ANSWER, desc: 'request timeout' };
const NO_NETWORK: SdkResult = { code: CODE.NO_NETWORK, desc: 'network unavailable' };
const NOT_LOGGED_IN: SdkResult = { code: CODE.NOT_LOGGED_IN, desc: 'not logged in' };

interface Waiting {
  frame: CallFrame;
  answer: (result: SdkResult) => void;
  /** Whoever asked may have taken it back by the time the line returns. */
  isWanted: () => boolean;
}

/**
 * One user's connection to the chat service. When the network breaks it comes back by itself: calls that wait for
 * their answer go out again, and events that were missed arrive in order.
 */
export class Connection {
  private socket?: WebSocket;
  /** Ends the login on it, if that is still under way: whoever waits for it hears at once. */
  private endLogin?: (result: SdkResult) => void;
  private login?: Login;
  /** The service knows who is speaking on this socket. */
  private ready = false;
  private readyAt = 0;
  private lastCall = 0;
  /** Counts what came in: when nothing does, the network may be gone without a word. */
  private heard = 0;
  /** Grows with each end of the line, until one has held for longer than any pause. */
  private pauseMs = 0;
  private retry?: ReturnType<typeof setTimeout>;
  private heartbeat?: ReturnType<typeof setInterval>;
  private readonly waiting = new Map<number, Waiting>();

  constructor(
    private readonly address: string,
    private readonly onEvent: (event: EventFrame) => void,
    /** The service refused to take the user back. */
    private readonly onRefused: (result: SdkResult) => void,
  ) {}

  async open(login: Login): Promise<SdkResult> {
    this.close();
    const own = (this.login = { ...login });
    const result = await this.connect();
    // Another one may have begun since.
    if (result.code !== CODE.OK && this.login === own) this.close();
    return result;
  }

  close(): void {
    clearTimeout(this.retry);
    this.login = undefined;
    this.pauseMs = 0;
    this.drop();
    for (const { answer } of this.waiting.values()) answer(NOT_LOGGED_IN);
  }

  call(name: string, args: unknown[], isWanted?: Waiting['isWanted']): Promise<SdkResult> {
    if (!this.login) return Promise.resolve(NOT_LOGGED_IN);
    const send = (frame: string) => {
      if (this.ready) this.socket?.send(frame);
    };
    return this.ask(name, args, send, isWanted);
  }

  /** The network may have gone without a word, or have just come back: finds out at once. */
  check(): void {
    if (this.ready) void this.call('ping', []);
    if (this.ready || !this.login || this.pauseMs === 0) return;
    this.drop();
    void this.tryAgain();
  }

  private ask(call: string, args: unknown[], send: (frame: string) => void, isWanted = () => true): Promise<SdkResult> {
    const frame: CallFrame = { id: ++this.lastCall, call, args, seen: this.login?.after };
    const heardBefore = this.heard;
    return new Promise((resolve) => {
      const silence = setTimeout(
        () => {
          if (this.ready && this.heard === heardBefore) this.comeBack();
        },
        SMALL.has(call) ? SILENCE_LIMIT_MS : ANSWER_LIMIT_MS,
      );
      const limit = setTimeout(() => answer(NO_ANSWER), ANSWER_LIMIT_MS);
      const answer = (result: SdkResult) => {
        clearTimeout(silence);
        clearTimeout(limit);
        this.waiting.delete(frame.id);
        resolve(result);
      };
      this.waiting.set(frame.id, { frame, answer, isWanted });
      send(JSON.stringify(frame));
    });
  }

  private connect(): Promise<SdkResult> {
    const socket = new WebSocket(this.address);
    this.socket = socket;
    let greeting = 0;
    return new Promise((resolve) => {
      /** Doesn't wait for the socket to close: without a network that takes up to a minute. */
      const end = (result: SdkResult) => {
        clearTimeout(limit);
        this.waiting.get(greeting)?.answer(result);
        resolve(result);
        if (this.socket === socket) this.comeBack();
      };
      this.endLogin = end;
      const limit = setTimeout(end, CONNECT_LIMIT_MS, NO_NETWORK);
      socket.addEventListener('open', async () => {
        clearTimeout(limit);
        if (this.socket !== socket) return socket.close();
        greeting = this.lastCall + 1;
        const result = await this.ask('login', [this.login], (frame) => socket.send(frame));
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
    this.ready = true;
    this.readyAt = Date.now();
    for (const { frame, answer, isWanted } of this.waiting.values()) {
      if (isWanted()) this.socket?.send(JSON.stringify(frame));
      else answer(NO_ANSWER);
    }
    this.heartbeat = setInterval(() => void this.call('ping', []), HEARTBEAT_MS);
  }

  private receive(frame: ServerFrame): void {
    this.heard += 1;
    if ('answers' in frame) return this.waiting.get(frame.answers)?.answer(frame.result);
    this.login!.after = frame.event;
    this.onEvent(frame);
  }

  private comeBack(): void {
    const wasReady = this.ready;
    this.drop();
    // A first login that fails is the caller's to repeat.
    if (!this.login || (!wasReady && this.pauseMs === 0)) return;
    if (wasReady && Date.now() - this.readyAt > LONGEST_PAUSE_MS) this.pauseMs = 0;
    this.pauseMs = Math.min(LONGEST_PAUSE_MS, this.pauseMs * 2 || 500);
    // After an outage not everybody comes in the same moment.
    this.retry = setTimeout(() => void this.tryAgain(), this.pauseMs * (0.5 + Math.random() / 2));
  }

  private async tryAgain(): Promise<void> {
    clearTimeout(this.retry);
    const result = await this.connect();
    if (result.code === CODE.OK || isOfTheLine(result.code)) return;
    this.close();
    this.onRefused(result);
  }

  private drop(): void {
    const { socket } = this;
    clearInterval(this.heartbeat);
    this.socket = undefined;
    this.ready = false;
    socket?.close();
    this.endLogin?.(NO_NETWORK);
  }
}
