// npm start: Lumora in the browser, with a local platform behind it.
// npm run dev: the same, where each change of the app shows at once.
import { createServer } from 'node:net';

import { buildBrowserVersion, installPackages, LOCAL_PLATFORM, stop, tool } from './prepare.mjs';

const isLive = process.argv.includes('--dev');
const port = Number(process.env.PORT ?? 8090);
/** This computer's address in its network, for phones in the same one. */
const address = process.env.LISTEN ?? '127.0.0.1';

await new Promise((resolve) => {
  const probe = createServer()
    .once('error', ({ code }) =>
      stop(
        code === 'EADDRNOTAVAIL'
          ? `${address} is none of this computer's addresses.`
          : `Port ${port} is taken. Stop what runs there, or choose another: PORT=${port + 1} ${isLive ? 'npm run dev' : 'npm start'}`,
      ),
    )
    .listen(port, address, () => probe.close(resolve));
});

installPackages();
if (!isLive) buildBrowserVersion();
try {
  tool('tsx', ['sandbox/main.ts', String(port), isLive ? '--dev' : 'dist'], LOCAL_PLATFORM);
} catch ({ message, signal, status }) {
  const isStopped = signal === 'SIGINT' || status === 130;
  if (!isStopped) stop(`Lumora has ended by itself: ${message}`);
}
