// npm start: runs Lumora in the browser, with a local server behind it. npm run dev: does the same, and reloads the
// page whenever the app's code changes.
import { createServer } from 'node:net';

import { buildBrowserVersion, exitWithMessage, installPackages, runTool, WITHOUT_DOTENV } from './prepare.mjs';

const isLive = process.argv.includes('--dev');
const port = Number(process.env.PORT ?? 8090);
/** Set `LISTEN` to this computer's network address to open Lumora on phones in the same network. */
const address = process.env.LISTEN ?? '127.0.0.1';

await new Promise((resolve) => {
  const probe = createServer()
    .once('error', ({ code }) =>
      exitWithMessage(
        code === 'EADDRNOTAVAIL'
          ? `This computer doesn't have the address ${address}.`
          : `Port ${port} is in use. Stop the program that uses it, or choose another port: PORT=${port + 1} ${isLive ? 'npm run dev' : 'npm start'}`,
      ),
    )
    .listen(port, address, () => probe.close(resolve));
});

installPackages();
if (!isLive) buildBrowserVersion();
try {
  runTool('tsx', ['sandbox/main.ts', String(port), isLive ? '--dev' : 'dist'], WITHOUT_DOTENV);
} catch ({ message, signal, status }) {
  const isStopped = signal === 'SIGINT' || status === 130;
  if (!isStopped) exitWithMessage(`Lumora has stopped unexpectedly: ${message}`);
}
