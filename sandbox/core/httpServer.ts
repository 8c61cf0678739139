import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';

import { CONTROL_PAGE_PATH } from './controlPage';
import type { LocalServer, SocketHandler } from './LocalServer';
import { notFound, refuse, Reply } from './replies';
import type { ParsedRequest } from './serverBehaviour';

export interface RunningServer {
  origin: string;
  close: () => Promise<void>;
}

interface AppFile {
  send: (request: IncomingMessage, response: ServerResponse) => void;
}

/** The browser version of the app, from a build or from a development server. */
export interface AppFiles {
  find: (path: string) => AppFile | undefined;
  /** Returns the app's HTML page, for paths that the app's own router handles. */
  page: () => AppFile;
  findSocketHandler?: (path: string) => SocketHandler | undefined;
}

interface ListenOptions {
  host: string;
  port: number;
  files?: AppFiles;
}

/** Serves the local server on one port, together with the browser version of the app if there are `files`. */
export async function startHttpServer(
  server: LocalServer,
  { host, port, files }: ListenOptions,
): Promise<RunningServer> {
  const httpServer = createServer((request, response) => {
    handleRequest(server, { host, files }, request, response).catch((error: unknown) => {
      // The client has cancelled the request, for example because the page was reloaded during an upload.
      if (request.destroyed && !request.complete) return;
      server.printMessage(`${request.method} ${request.url} 出错：${error instanceof Error ? error.stack : error}`);
      response.destroy();
    });
  });
  httpServer.on('upgrade', (request, socket, head) => {
    const path = parseUrl(request).pathname;
    const handler = server.findSocketHandler(path) ?? files?.findSocketHandler?.(path);
    if (handler) handler(request, socket, head);
    else socket.destroy();
  });
  // Unit tests start one server after another on the same port. A reused connection could belong to the previous
  // server.
  if (!files) httpServer.maxRequestsPerSocket = 1;
  await new Promise<void>((resolve, reject) => httpServer.once('error', reject).listen(port, host, () => resolve()));
  return {
    origin: `http://${host}:${(httpServer.address() as AddressInfo).port}`,
    close: () =>
      new Promise((resolve) => {
        server.close();
        httpServer.close(() => resolve());
        httpServer.closeAllConnections();
      }),
  };
}

const UNKNOWN_ENDPOINT = notFound('本地平台还没有这个接口');

/** Allows requests from other origins, because the browser version may run on another port. */
const CORS_HEADERS = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Methods': 'GET, POST, PUT, DELETE',
  'Access-Control-Allow-Headers': '*, Authorization',
  'Access-Control-Expose-Headers': 'ETag, Content-Range',
};

async function handleRequest(
  server: LocalServer,
  { host, files }: Omit<ListenOptions, 'port'>,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  const url = parseUrl(request);
  const path = url.pathname;
  const method = request.method ?? 'GET';

  // The links of shared videos open the website, which has the same address as the app here.
  const isWebsiteLink = url.searchParams.has('video');
  const file = method === 'GET' && !isWebsiteLink ? files?.find(path) : undefined;
  if (file) return file.send(request, response);

  if (method === 'OPTIONS') return sendReply(response, new Reply(204, ''));

  const query = Object.fromEntries(url.searchParams);
  const body = await readBody(request);
  const token = request.headers.authorization?.replace(/^Bearer /, '');
  const logged = { method, host: request.headers.host ?? '', path, query, body, token, status: 0 };
  const isControlRequest = path.startsWith(CONTROL_PAGE_PATH);
  if (isControlRequest && !isFromTrustedOrigin(request, host))
    return sendReply(response, new Reply(403, refuse('只能在本地平台自己的页面上操作')));
  if (!isControlRequest) server.logRequest(logged);

  const fakeReply = isControlRequest ? undefined : server.fakeReplies.take(method, path);
  if (fakeReply?.silent) return;
  if (fakeReply?.delayMs) await wait(fakeReply.delayMs);
  await fakeReply?.after;

  let reply: Reply;
  if (fakeReply && (fakeReply.status !== undefined || fakeReply.body !== undefined)) {
    reply = new Reply(fakeReply.status ?? 200, fakeReply.body ?? refuse(`HTTP ${fakeReply.status}`));
  } else {
    const parsed = { method, path, query, body, headers: request.headers, user: server.users.findByToken(token) };
    reply = await server.behaviourMiddleware.handle(parsed, (each) => callHandler(server, each));
  }
  logged.status = reply.status;
  if (fakeReply?.lost) return breakConnection(response);

  if (reply === UNKNOWN_ENDPOINT && method === 'GET' && files && acceptsHtml(request)) {
    return files.page().send(request, response);
  }
  sendReply(response, reply);
}

/**
 * Breaks the connection after the headers were sent. Without headers, the browser would repeat the request by itself.
 */
function breakConnection(response: ServerResponse): void {
  response.writeHead(200, { 'Content-Length': 1 }).flushHeaders();
  response.socket?.end();
}

async function callHandler(server: LocalServer, request: ParsedRequest): Promise<Reply> {
  const { method, path } = request;
  const found = server.findRoute(method, path);
  if (!found) {
    server.printMessage(`还没有这个接口：${method} ${path}`);
    return UNKNOWN_ENDPOINT;
  }
  try {
    const result = await found.handler({ ...request, params: found.params });
    return result instanceof Reply ? result : new Reply(200, result);
  } catch (error) {
    server.printMessage(`${method} ${path} 出错：${error instanceof Error ? error.stack : error}`);
    return new Reply(500, refuse('服务器开小差了，请稍后重试'));
  }
}

function sendReply(response: ServerResponse, { status, body, headers }: Reply): void {
  const raw = typeof body === 'string' || Buffer.isBuffer(body);
  response.writeHead(status, { 'Content-Type': 'application/json; charset=utf-8', ...CORS_HEADERS, ...headers });
  response.end(raw ? body : JSON.stringify(body));
}

async function readBody(request: IncomingMessage): Promise<unknown> {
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

/** Adds a host in front of the path. Without the host, a path that begins with "//" would be read as a host name. */
const parseUrl = (request: IncomingMessage) => new URL(`http://local${request.url}`);

/**
 * Whether the request was sent to this server's own address, and not by a page of another website.
 *
 * Without this check, a website whose domain points to this computer could read the SMS codes.
 */
function isFromTrustedOrigin({ headers: { host = '', origin }, socket }: IncomingMessage, listensAt: string): boolean {
  const own = ['localhost', listensAt, socket.localAddress];
  return own.includes(host.replace(/:\d+$/, '')) && (origin === undefined || origin === `http://${host}`);
}

const acceptsHtml = (request: IncomingMessage) => request.headers.accept?.includes('text/html') ?? false;
