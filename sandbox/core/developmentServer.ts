import { fork } from 'node:child_process';
import { once } from 'node:events';
import { existsSync } from 'node:fs';
import { request as ask, type IncomingMessage, type ServerResponse } from 'node:http';
import { connect, createServer, type AddressInfo } from 'node:net';
import { join } from 'node:path';
import { pipeline, type Duplex } from 'node:stream';

import type { AppFiles } from './server';

const EXPO = 'node_modules/expo/bin/cli';
/** It asks nobody in the network for news, and tells nobody there that it is here. */
const ALONE = { EXPO_OFFLINE: '1', EXPO_UNSTABLE_HEADLESS: '1' };
/** With the shell's `CI=1`, pages would never hear of a change. */
const WATCHES = { CI: '0' };
/** However this process ends, the server ends with it. */
const ENDS_TOGETHER = ['--import', 'data:text/javascript,process.once("disconnect",()=>process.exit())'];

/** Scripts, and the pictures that they import. */
const BUILT = /\.(bundle|map)$|^\/assets\//;
/** By these, pages hear what has changed. */
const SOCKETS = ['/hot', '/message'];

/**
 * The app as it stands in the code at each moment. It comes from Expo's development server, which only this computer
 * reaches: whatever pages ask of it is handed on.
 */
export async function startDevelopmentServer(): Promise<AppFiles> {
  const port = await freePort();
  await start(port);
  const file = { send: (request: IncomingMessage, response: ServerResponse) => handOn(port, request, response) };
  return {
    find: (path) => (BUILT.test(path) || existsSync(join('public', path)) ? file : undefined),
    page: () => file,
    socketAt: (path) => (SOCKETS.includes(path) ? (...opened) => handOnSocket(port, ...opened) : undefined),
  };
}

/** The port that it would take by itself belongs to the development server for phones. */
async function freePort(): Promise<number> {
  const probe = createServer().listen(0, 'localhost');
  await once(probe, 'listening');
  const { port } = probe.address() as AddressInfo;
  await once(probe.close(), 'close');
  return port;
}

/** Ready once it says where it waits. */
function start(port: number): Promise<void> {
  const server = fork(EXPO, ['start', '--localhost', '--port', String(port)], {
    env: { ...process.env, ...ALONE, ...WATCHES },
    execArgv: ENDS_TOGETHER,
    // In a terminal of its own it would wait for keys, and take Ctrl+C for one.
    stdio: ['ignore', 'pipe', 'pipe', 'ipc'],
  });
  const { stdout, stderr } = server;
  let said = '';
  // All that it said has come by then.
  server.once('close', () => {
    console.error(`${said}\n开发服务器已停止。`);
    process.exit(1);
  });
  return new Promise((resolve) => {
    // Its first words are told only when it fails: they call every Node.js unsupported that is too old to build for phones.
    const hear = (words: Buffer) => {
      said += words.toString();
      if (!said.includes(`http://localhost:${port}`)) return;
      said = '';
      stdout!.off('data', hear).pipe(process.stdout);
      stderr!.off('data', hear).pipe(process.stderr);
      resolve();
    };
    stdout!.on('data', hear);
    stderr!.on('data', hear);
  });
}

function handOn(port: number, request: IncomingMessage, response: ServerResponse): void {
  const { url: path, method, headers } = request;
  ask({ host: 'localhost', port, path, method, headers, agent: false }, (answer) => {
    response.writeHead(answer.statusCode!, answer.headers);
    pipeline(answer, response, () => {});
  })
    .once('error', () => response.destroy())
    .end();
}

function handOnSocket(port: number, { method, url, rawHeaders }: IncomingMessage, socket: Duplex, head: Buffer): void {
  const server = connect(port, 'localhost');
  const headers = rawHeaders.map((each, place) => (place % 2 ? `${each}\r\n` : `${each}: `));
  server.write(`${method} ${url} HTTP/1.1\r\n${headers.join('')}\r\n`);
  server.write(head);
  pipeline(socket, server, socket, () => {});
}
