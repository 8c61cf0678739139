// npm run phone: starts the development server for a real phone. The phone uses the servers that .env names.
import { existsSync } from 'node:fs';
import { join } from 'node:path';

import { exitWithMessage, installPackages, root, runTool } from './prepare.mjs';

if (!existsSync(join(root, '.env')))
  exitWithMessage('Create the file .env with the addresses of the servers: docs/phones.md explains how.');
installPackages();
// `--dev-client` opens Lumora's own app, not Expo Go, also when the developer presses `a` for a phone on a cable.
runTool('expo', ['start', '--dev-client', ...process.argv.slice(2)]);
