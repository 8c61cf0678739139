import { fork } from 'node:child_process';
import { once } from 'node:events';
import { existsSync } from 'node:fs';
import { request as sendRequest, type IncomingMessage, type ServerResponse } from 'node:http';
import { connect, createServer, type AddressInfo } from 'node:net';
import { join } from 'node:path';
import { pipeline, type Duplex } from 'node:stream';

import type { AppFiles } from './httpServer';

const EXPO_CLI = 'node_modules/expo/bin/cli';
/** Stop Expo from looking for updates on the internet, and from announcing the server in the local network. */
const OFFLINE_ENV = { EXPO_OFFLINE: '1', EXPO_UNSTABLE_HEADLESS: '1' };
/** Let Expo watch the files even if the shell sets `CI=1`. Otherwise, open pages wouldn't update after a change. */
const WATCH_ENV = { CI: '0' };
/** Stops Expo when this process ends, even if it crashes. */
const EXIT_WITH_PARENT = ['--import', 'data:text/javascript,process.once("disconnect",()=>process.exit())'];

/** JavaScript bundles, source maps, and images that the code imports. */
const BUNDLER_PATH = /\.(bundle|map)$|^\/assets\//;
/** WebSocket paths through which open pages learn that the code has changed. */
const HOT_RELOAD_PATHS = ['/hot', '/message'];

/**
 * Starts Expo's development server, and forwards requests for the app to it. The app always shows the current code.
 * Expo's own port can only be reached from this computer.
 */
export async function startDevelopmentServer(): Promise<AppFiles> {
  const port = await findFreePort();
  await startExpo(port);
  const file = {
    send: (request: IncomingMessage, response: ServerResponse) => forwardRequest(port, request, response),
  };
  return {
    find: (path) => (BUNDLER_PATH.test(path) || existsSync(join('public', path)) ? file : undefined),
    page: () => file,
    findSocketHandler: (path) =>
      HOT_RELOAD_PATHS.includes(path) ? (...opened) => forwardSocket(port, ...opened) : undefined,
  };
}

/** Returns an unused port. Expo's default port stays free for the development server for phones. */
async function findFreePort(): Promise<number> {
  const probe = createServer().listen(0, 'localhost');
  await once(probe, 'listening');
  const { port } = probe.address() as AddressInfo;
  await once(probe.close(), 'close');
  return port;
}

/** Starts Expo, and resolves when Expo prints its address. */
function startExpo(port: number): Promise<void> {
  const expo = fork(EXPO_CLI, ['start', '--localhost', '--port', String(port)], {
    env: { ...process.env, ...OFFLINE_ENV, ...WATCH_ENV },
    execArgv: EXIT_WITH_PARENT,
    // Without the terminal's input, Expo doesn't wait for keys, and leaves Ctrl+C to this process.
    stdio: ['ignore', 'pipe', 'pipe', 'ipc'],
  });
  const { stdout, stderr } = expo;
  let output = '';
  // Wait for `close`, not for `exit`: only `close` comes after all output was read.
  expo.once('close', () => {
    console.error(`${output}\n开发服务器已停止。`);
    process.exit(1);
  });
  return new Promise((resolve) => {
    // Hide Expo's first lines, unless Expo fails to start. They warn that this Node.js version is unsupported, but it
    // is only too old for phone builds.
    const onOutput = (chunk: Buffer) => {
      output += chunk.toString();
      if (!output.includes(`http://localhost:${port}`)) return;
      output = '';
      stdout!.off('data', onOutput).pipe(process.stdout);
      stderr!.off('data', onOutput).pipe(process.stderr);
      resolve();
    };
    stdout!.on('data', onOutput);
    stderr!.on('data', onOutput);
  });
}

function forwardRequest(port: number, request: IncomingMessage, response: ServerResponse): void {
  const { url: path, method, headers } = request;
  sendRequest({ host: 'localhost', port, path, method, headers, agent: false }, (reply) => {
    response.writeHead(reply.statusCode!, reply.headers);
    pipeline(reply, response, () => {});
  })
    .once('error', () => response.destroy())
    .end();
}

function forwardSocket(port: number, { method, url, rawHeaders }: IncomingMessage, socket: Duplex, head: Buffer): void {
  const expoSocket = connect(port, 'localhost');
  const headers = rawHeaders.map((each, index) => (index % 2 ? `${each}\r\n` : `${each}: `));
  expoSocket.write(`${method} ${url} HTTP/1.1\r\n${headers.join('')}\r\n`);
  expoSocket.write(head);
  pipeline(socket, expoSocket, socket, () => {});
}
