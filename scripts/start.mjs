// npm start: Lumora in the browser, with a local platform behind it.
import { createServer } from 'node:net';

import { buildBrowserVersion, installPackages, stop, tool } from './prepare.mjs';

const port = Number(process.env.PORT ?? 8090);
/** This computer's address in its network, for phones in the same one. */
const address = process.env.LISTEN ?? '127.0.0.1';

await new Promise((resolve) => {
  const probe = createServer()
    .once('error', ({ code }) =>
      stop(
        code === 'EADDRNOTAVAIL'
          ? `${address} is none of this computer's addresses.`
          : `Port ${port} is taken. Stop what runs there, or choose another: PORT=${port + 1} npm start`,
      ),
    )
    .listen(port, address, () => probe.close(resolve));
});

installPackages();
buildBrowserVersion();
try {
  tool('tsx', ['sandbox/main.ts', String(port), 'dist']);
} catch ({ message, signal, status }) {
  const isStopped = signal === 'SIGINT' || status === 130;
  if (!isStopped) stop(`Lumora has ended by itself: ${message}`);
}
