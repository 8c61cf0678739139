import { setImmediate as nextTurn } from 'node:timers/promises';
import { WebSocket } from 'ws';

import type { CallFrame, ServerFrame } from '../../src/platform/chat/socket/protocol';

/** The host that the bundles know (scripts/bundles.mjs). Each phone has a local platform of its own in its place. */
const HOST = 'platform.test';

/** Nothing else can be reached. */
const isHere = (url: string) => new URL(url).hostname === HOST;

export interface Request {
  method: string;
  url: string;
  headers: Iterable<[string, string]>;
  data?: { string?: string };
}

type Tell = (event: string, ...args: unknown[]) => void;

/** A phone's line to its local platform, which knows what is still under way on it. */
export class Line {
  private readonly underWay = new Set<unknown>();
  private readonly sockets = new Map<number, WebSocket>();
  private ended = () => {};

  constructor(
    private readonly origin: string,
    private readonly tell: Tell,
  ) {}

  private readonly here = (url: string) => url.replace(HOST, new URL(this.origin).host);

  /** Until nothing is under way, and the app has heard all of it. */
  async rest(): Promise<void> {
    await nextTurn();
    while (this.underWay.size > 0) {
      await new Promise<void>((resolve) => (this.ended = resolve));
      await nextTurn();
    }
  }

  private end(what: unknown): void {
    this.underWay.delete(what);
    this.ended();
  }

  async ask({ method, url, headers, data }: Request): Promise<{ status: number; headers: object; text: string }> {
    if (!isHere(url)) throw new Error('no network');
    const request = {};
    this.underWay.add(request);
    try {
      const answer = await fetch(this.here(url), { method, headers: new Headers([...headers]), body: data?.string });
      return { status: answer.status, headers: Object.fromEntries(answer.headers), text: await answer.text() };
    } finally {
      // Once the app has been told.
      setImmediate(() => this.end(request));
    }
  }

  /** What React Native calls for `WebSocket`. */
  readonly webSockets = {
    connect: (url: string, _protocols: unknown, _options: unknown, id: number): void => {
      if (!isHere(url)) return void setImmediate(() => this.tell('websocketFailed', { id, message: 'no network' }));
      const socket = new WebSocket(this.here(url));
      this.sockets.set(id, socket);
      this.underWay.add(socket);
      socket.on('open', () => {
        this.tell('websocketOpen', { id, protocol: '' });
        this.end(socket);
      });
      socket.on('message', (data) => {
        this.tell('websocketMessage', { id, type: 'text', data: String(data) });
        const frame = JSON.parse(String(data)) as ServerFrame;
        if ('answers' in frame) this.end(`${id} ${frame.answers}`);
      });
      socket.on('close', (code) => {
        this.tell('websocketClosed', { id, code, reason: '' });
        for (const what of this.underWay)
          if (what === socket || String(what).startsWith(`${id} `)) this.underWay.delete(what);
        this.ended();
      });
      socket.on('error', ({ message }) => this.tell('websocketFailed', { id, message }));
    },
    send: (text: string, id: number): void => {
      this.underWay.add(`${id} ${(JSON.parse(text) as CallFrame).id}`);
      this.sockets.get(id)?.send(text);
    },
    close: (_code: number, _reason: string, id: number): void => this.sockets.get(id)?.close(),
  };

  close(): void {
    for (const socket of this.sockets.values())
      socket
        .removeAllListeners()
        .on('error', () => {})
        .terminate();
  }
}
