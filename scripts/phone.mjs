// npm run phone: the development server for a real phone, pointed at the hosts in .env.
import { existsSync } from 'node:fs';
import { join } from 'node:path';

import { installPackages, root, stop, tool } from './prepare.mjs';

if (!existsSync(join(root, '.env')))
  stop('A phone needs to know its hosts: docs/phones.md says what to write into .env.');
installPackages();
// For the app itself, not Expo Go: `a` then also leads a phone on a cable to this server.
tool('expo', ['start', '--dev-client', ...process.argv.slice(2)]);
