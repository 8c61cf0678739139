import { setImmediate as nextTurn } from 'node:timers/promises';
import { WebSocket } from 'ws';

import type { CallFrame, ServerFrame } from '../../src/platform/chat/socket/protocol';

/**
 * The made-up host of all servers in the bundles (see scripts/bundles.mjs). `Network` sends its requests to the phone's
 * own local server.
 */
const HOST = 'platform.test';

/** Whether this address belongs to the local server. Requests to all other hosts fail. */
const isLocalServer = (url: string) => new URL(url).hostname === HOST;

export interface NativeRequest {
  method: string;
  url: string;
  headers: Iterable<[string, string]>;
  data?: { string?: string };
}

type EmitEvent = (event: string, ...args: unknown[]) => void;

/** Connects a phone to its local server, and knows which requests are still pending. */
export class Network {
  private readonly pendingWork = new Set<unknown>();
  private readonly sockets = new Map<number, WebSocket>();
  private onWorkFinished = () => {};

  constructor(
    private readonly origin: string,
    private readonly emit: EmitEvent,
  ) {}

  private readonly toLocalUrl = (url: string) => url.replace(HOST, new URL(this.origin).host);

  /** Waits until no request is pending, and the app has processed all responses. */
  async waitUntilIdle(): Promise<void> {
    await nextTurn();
    while (this.pendingWork.size > 0) {
      await new Promise<void>((resolve) => (this.onWorkFinished = resolve));
      await nextTurn();
    }
  }

  private finishWork(work: unknown): void {
    this.pendingWork.delete(work);
    this.onWorkFinished();
  }

  async sendRequest({
    method,
    url,
    headers,
    data,
  }: NativeRequest): Promise<{ status: number; headers: object; text: string }> {
    if (!isLocalServer(url)) throw new Error('no network');
    const request = {};
    this.pendingWork.add(request);
    try {
      const response = await fetch(this.toLocalUrl(url), {
        method,
        headers: new Headers([...headers]),
        body: data?.string,
      });
      return { status: response.status, headers: Object.fromEntries(response.headers), text: await response.text() };
    } finally {
      // Wait until the app has received the response.
      setImmediate(() => this.finishWork(request));
    }
  }

  /** React Native's native module behind `WebSocket`. */
  readonly webSocketModule = {
    connect: (url: string, _protocols: unknown, _options: unknown, id: number): void => {
      if (!isLocalServer(url))
        return void setImmediate(() => this.emit('websocketFailed', { id, message: 'no network' }));
      const socket = new WebSocket(this.toLocalUrl(url));
      this.sockets.set(id, socket);
      this.pendingWork.add(socket);
      socket.on('open', () => {
        this.emit('websocketOpen', { id, protocol: '' });
        this.finishWork(socket);
      });
      socket.on('message', (data) => {
        this.emit('websocketMessage', { id, type: 'text', data: String(data) });
        const frame = JSON.parse(String(data)) as ServerFrame;
        if ('answers' in frame) this.finishWork(`${id} ${frame.answers}`);
      });
      socket.on('close', (code) => {
        this.emit('websocketClosed', { id, code, reason: '' });
        for (const work of this.pendingWork)
          if (work === socket || String(work).startsWith(`${id} `)) this.pendingWork.delete(work);
        this.onWorkFinished();
      });
      socket.on('error', ({ message }) => this.emit('websocketFailed', { id, message }));
    },
    send: (text: string, id: number): void => {
      this.pendingWork.add(`${id} ${(JSON.parse(text) as CallFrame).id}`);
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
