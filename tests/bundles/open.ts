// Opens the pages that `main.ts` names, each on a phone of its own with a fresh local platform.
import { readFileSync } from 'node:fs';
import vm from 'node:vm';

import { AGREED, session } from '../../e2e/lumora';
import { startSandbox, type Sandbox } from '../../sandbox/startSandbox';
import { wayTo, type PageName } from './pages';
import { Phone } from './Phone';
import type { PhoneKind } from './reactNativeModules';

export interface Task {
  kind: PhoneKind;
  page: PageName;
}

/** What `main.ts` hears of it. */
export interface Told {
  faults: string[];
}

/** A place from before, so that nothing has to be located first. */
const STORED = {
  ...AGREED,
  '@life:deviceId': 'phone',
  '@life:current_city': '贵阳市',
  '@life:search_latitude': '26.6477',
  '@life:search_longitude': '106.6302',
  '@life:search_city_id': '275',
  '@life:search_area_id': '3379',
};

/** Only what hangs runs into it, not what waits its turn on a busy machine. */
const LIMIT_MS = 180_000;

/** The icon on Home that opens any route. */
const OPEN = '打开';

const FOLDER = 'build/phone';
const { fileMetadata } = JSON.parse(readFileSync(`${FOLDER}/metadata.json`, 'utf8')) as {
  fileMetadata: Record<PhoneKind, { bundle: string }>;
};
const bundles = new Map<PhoneKind, vm.Script>();

function bundleFor(kind: PhoneKind): vm.Script {
  const filename = `${FOLDER}/${fileMetadata[kind].bundle}`;
  const bundle = bundles.get(kind) ?? new vm.Script(readFileSync(filename, 'utf8'), { filename });
  bundles.set(kind, bundle);
  return bundle;
}

function putOnHome(page: PageName, { platform }: Sandbox): void {
  const { with: given } = wayTo(page);
  const params = typeof given === 'function' ? given(platform) : given;
  const [link_target, ...screens] = page.split('/');
  const link_params = screens.reduceRight<object | undefined>((inner, screen) => ({ screen, params: inner }), params);
  const icon = { id: 1, label: OPEN, icon_id: 'xgouwu', link_type: 'navigation', link_target, link_params };
  platform.faked.add({ path: '/api/public/shop-home-icons', body: { success: true, data: [icon] } });
}

/** `start` opens the app, once Home has what leads to the first page. */
async function come(page: PageName, phone: Phone, sandbox: Sandbox, start: () => void): Promise<void> {
  const { words, from: [earlier, ...presses] = [undefined, OPEN] } = wayTo(page);
  if (earlier) {
    await come(earlier, phone, sandbox, start);
  } else {
    putOnHome(page, sandbox);
    start();
  }
  for (const press of presses) {
    if (!(await phone.until(({ screen }) => screen.press(press)))) throw new Error(`nothing to press: ${press}`);
  }
  if (!(await phone.until(({ screen }) => screen.words().includes(words))))
    throw new Error(`${page} never says "${words}". There stands: ${phone.screen.words().join(' ')}`);
}

async function faultsOf({ kind, page }: Task): Promise<string[]> {
  const limit = setTimeout(() => {
    console.log(`${kind} ${page} hangs`);
    process.exit(1);
  }, LIMIT_MS);
  const sandbox = await startSandbox();
  const phone = new Phone(kind, sandbox.origin, { ...STORED, ...session(sandbox, wayTo(page).as) });
  process.on('unhandledRejection', phone.report);
  try {
    await come(page, phone, sandbox, () => phone.start(bundleFor(kind)));
    // For what comes after the first look.
    await phone.pass(2000);
  } catch (error) {
    phone.report(error);
  }
  phone.close();
  await sandbox.close();
  process.off('unhandledRejection', phone.report);
  clearTimeout(limit);
  return [...new Set(phone.faults)];
}

process.on('message', async (task: Task) => process.send!({ faults: await faultsOf(task) } satisfies Told));
