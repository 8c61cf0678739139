// Opens the pages and runs the checks that `main.ts` sends. Each of them gets its own phone and local server.
import { readFileSync } from 'node:fs';
import vm from 'node:vm';

import { AGREEMENT_ACCEPTED, createStoredSession } from '../../e2e/fixtures';
import { startSandbox, type Sandbox } from '../../sandbox/startSandbox';
import { checks } from './checks';
import { getPageSetup, type PageName } from './pages';
import { Phone } from './Phone';
import type { PhoneKind } from './reactNativeModules';

export interface Task {
  kind: PhoneKind;
  /** Name of a page in `pages.ts`, or of a check in `checks/`. */
  name: string;
}

export interface TaskResult {
  errors: string[];
}

/** With a stored location, the app doesn't have to find the phone's position first. */
const INITIAL_STORAGE = {
  ...AGREEMENT_ACCEPTED,
  '@life:deviceId': 'phone',
  '@life:current_city': '贵阳市',
  '@life:search_latitude': '26.6477',
  '@life:search_longitude': '106.6302',
  '@life:search_city_id': '275',
  '@life:search_area_id': '3379',
};

/** Label of the icon on Home that opens the page. */
const ICON_LABEL = '打开';

const bundles = new Map<string, vm.Script>();

function getBundle(kind: PhoneKind, folder: string): vm.Script {
  const { fileMetadata } = JSON.parse(readFileSync(`${folder}/metadata.json`, 'utf8')) as {
    fileMetadata: Record<PhoneKind, { bundle: string }>;
  };
  const filename = `${folder}/${fileMetadata[kind].bundle}`;
  const bundle = bundles.get(filename) ?? new vm.Script(readFileSync(filename, 'utf8'), { filename });
  bundles.set(filename, bundle);
  return bundle;
}

function addHomeIcon(page: PageName, { server }: Sandbox): void {
  const { params: paramsOrFunction } = getPageSetup(page);
  const params = typeof paramsOrFunction === 'function' ? paramsOrFunction(server) : paramsOrFunction;
  const [link_target, ...screens] = page.split('/');
  const link_params = screens.reduceRight<object | undefined>((inner, screen) => ({ screen, params: inner }), params);
  const icon = { id: 1, label: ICON_LABEL, icon_id: 'xgouwu', link_type: 'navigation', link_target, link_params };
  server.fakeReplies.add({ path: '/api/public/shop-home-icons', body: { success: true, data: [icon] } });
}

async function goToPage(page: PageName, phone: Phone, sandbox: Sandbox, bundle: vm.Script): Promise<void> {
  const { text, openedFrom: [previousPage, ...buttons] = [undefined, ICON_LABEL] } = getPageSetup(page);
  if (previousPage) {
    await goToPage(previousPage, phone, sandbox, bundle);
  } else {
    addHomeIcon(page, sandbox);
    phone.start(bundle);
  }
  for (const button of buttons) await phone.press(button);
  await phone.waitForText(text);
  // If an earlier page shows the same text, finding it proves nothing: the test would pass even if this page never
  // opened.
  if (phone.screen.getTextsBehind().includes(text)) throw new Error(`"${text}" is also on an earlier page`);
}

async function runTask({ kind, name }: Task): Promise<string[]> {
  const sandbox = await startSandbox();
  const phone = new Phone(kind, sandbox.origin, INITIAL_STORAGE);
  process.on('unhandledRejection', phone.reportError);
  const bundle = getBundle(kind, checks[name]?.usesCloudChat ? 'build/cloudPhone' : 'build/phone');
  const openPage = (page: PageName) => {
    for (const [key, value] of Object.entries(createStoredSession(sandbox, getPageSetup(page).userPhone))) {
      // The tokens are in the secure store, which doesn't allow "@" and ":" in its keys.
      if (key.endsWith('token')) phone.secrets.set(key.replace(/[@:]+/g, '.'), value);
      else phone.storage.set(key, value);
    }
    return goToPage(page, phone, sandbox, bundle);
  };
  try {
    await (checks[name] ? checks[name].run({ phone, sandbox, openPage }) : openPage(name as PageName));
    // Wait for errors that occur only after the page has appeared.
    await phone.passTime(2000);
  } catch (error) {
    phone.reportError(error);
  }
  phone.close();
  await sandbox.close();
  process.off('unhandledRejection', phone.reportError);
  return [...new Set(phone.errors)];
}

process.on('message', async (task: Task) => process.send!({ errors: await runTask(task) } satisfies TaskResult));
