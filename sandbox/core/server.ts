import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';

import type { Asked } from './habits';
import type { Platform, SocketHandler } from './Platform';
import { notFound, refuse, Reply } from './replies';
import { STEERING_PATH } from './steering';

export interface RunningServer {
  origin: string;
  close: () => Promise<void>;
}

interface AppFile {
  send: (request: IncomingMessage, response: ServerResponse) => void;
}

/** The app itself in its browser version, wherever it comes from. */
export interface AppFiles {
  find: (path: string) => AppFile | undefined;
  /** For any address that the app opens by its own navigation. */
  page: () => AppFile;
  socketAt?: (path: string) => SocketHandler | undefined;
}

interface Place {
  /** The address that it listens at. */
  host: string;
  port: number;
  files?: AppFiles;
}

/** Serves the platform, and the browser build of the app where there is one, at one address. */
export async function serve(platform: Platform, { host, port, files }: Place): Promise<RunningServer> {
  const server = createServer((request, response) => {
    answer(platform, { host, files }, request, response).catch((error: unknown) => {
      // Whoever has broken off, as a page does that is loaded anew during an upload, hears nothing any more.
      if (request.destroyed && !request.complete) return;
      platform.tell(`${request.method} ${request.url} 出错：${error instanceof Error ? error.stack : error}`);
      response.destroy();
    });
  });
  server.on('upgrade', (request, socket, head) => {
    const path = urlOf(request).pathname;
    const handler = platform.socketAt(path) ?? files?.socketAt?.(path);
    if (handler) handler(request, socket, head);
    else socket.destroy();
  });
  // Unit tests start a platform each, at the same address: no request may reach for a connection to the one before.
  if (!files) server.maxRequestsPerSocket = 1;
  await new Promise<void>((resolve, reject) => server.once('error', reject).listen(port, host, () => resolve()));
  return {
    origin: `http://${host}:${(server.address() as AddressInfo).port}`,
    close: () =>
      new Promise((resolve) => {
        platform.close();
        server.close(() => resolve());
        server.closeAllConnections();
      }),
  };
}

const UNKNOWN = notFound('本地平台还没有这个接口');

/** The browser version may be served from another address than the platform. */
const OPEN_TO_ALL = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Methods': 'GET, POST, PUT, DELETE',
  'Access-Control-Allow-Headers': '*, Authorization',
  'Access-Control-Expose-Headers': 'ETag, Content-Range',
};

async function answer(
  platform: Platform,
  { host, files }: Omit<Place, 'port'>,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  const url = urlOf(request);
  const path = url.pathname;
  const method = request.method ?? 'GET';

  const file = method === 'GET' ? files?.find(path) : undefined;
  if (file) return file.send(request, response);

  if (method === 'OPTIONS') return send(response, new Reply(204, ''));

  const query = Object.fromEntries(url.searchParams);
  const body = await bodyOf(request);
  const token = request.headers.authorization?.replace(/^Bearer /, '');
  const logged = { method, host: request.headers.host ?? '', path, query, body, token, status: 0 };
  const steering = path.startsWith(STEERING_PATH);
  if (steering && !isAskedForHere(request, host))
    return send(response, new Reply(403, refuse('只能在本地平台自己的页面上操作')));
  if (!steering) platform.log(logged);

  const faked = steering ? undefined : platform.faked.take(method, path);
  if (faked?.silent) return;
  if (faked?.delayMs) await wait(faked.delayMs);
  await faked?.after;

  let reply: Reply;
  if (faked && (faked.status !== undefined || faked.body !== undefined)) {
    reply = new Reply(faked.status ?? 200, faked.body ?? refuse(`HTTP ${faked.status}`));
  } else {
    const asked = { method, path, query, body, headers: request.headers, person: platform.people.withToken(token) };
    reply = await platform.habitual.answer(asked, (each) => work(platform, each));
  }
  logged.status = reply.status;
  if (faked?.lost) return breakOff(response);

  if (reply === UNKNOWN && method === 'GET' && files && acceptsPage(request)) {
    return files.page().send(request, response);
  }
  send(response, reply);
}

/** Within the answer: a connection that broke before it would make the browser ask once more by itself. */
function breakOff(response: ServerResponse): void {
  response.writeHead(200, { 'Content-Length': 1 }).flushHeaders();
  response.socket?.end();
}

async function work(platform: Platform, asked: Asked): Promise<Reply> {
  const { method, path } = asked;
  const found = platform.find(method, path);
  if (!found) {
    platform.tell(`还没有这个接口：${method} ${path}`);
    return UNKNOWN;
  }
  try {
    const result = await found.handler({ ...asked, params: found.params });
    return result instanceof Reply ? result : new Reply(200, result);
  } catch (error) {
    platform.tell(`${method} ${path} 出错：${error instanceof Error ? error.stack : error}`);
    return new Reply(500, refuse('服务器开小差了，请稍后重试'));
  }
}

function send(response: ServerResponse, { status, body, headers }: Reply): void {
  const raw = typeof body === 'string' || Buffer.isBuffer(body);
  response.writeHead(status, { 'Content-Type': 'application/json; charset=utf-8', ...OPEN_TO_ALL, ...headers });
  response.end(raw ? body : JSON.stringify(body));
}

async function bodyOf(request: IncomingMessage): Promise<unknown> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk as Buffer);
  const bytes = Buffer.concat(chunks);
  if (!request.headers['content-type']?.includes('json')) return bytes.length > 0 ? bytes : undefined;
  try {
    return JSON.parse(bytes.toString()) as unknown;
  } catch {
    return undefined;
  }
}

/** The path may begin with "//", which alone would be read as another host. */
const urlOf = (request: IncomingMessage) => new URL(`http://local${request.url}`);

/**
 * By this computer's own address, and by no page that another one has served. A page from elsewhere can have its name lead
 * here, and would then read the SMS codes as its own.
 */
function isAskedForHere({ headers: { host = '', origin }, socket }: IncomingMessage, listensAt: string): boolean {
  const own = ['localhost', listensAt, socket.localAddress];
  return own.includes(host.replace(/:\d+$/, '')) && (origin === undefined || origin === `http://${host}`);
}

const acceptsPage = (request: IncomingMessage) => request.headers.accept?.includes('text/html') ?? false;
