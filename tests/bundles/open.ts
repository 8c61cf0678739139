// Opens the pages that `main.ts` names, and tries the checks, each on a phone of its own with a fresh local platform.
import { readFileSync } from 'node:fs';
import vm from 'node:vm';

import { AGREED, session } from '../../e2e/lumora';
import { startSandbox, type Sandbox } from '../../sandbox/startSandbox';
import { checks } from './checks';
import { wayTo, type PageName } from './pages';
import { Phone } from './Phone';
import type { PhoneKind } from './reactNativeModules';

export interface Task {
  kind: PhoneKind;
  /** Of a page or a check. */
  name: string;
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

/** The icon on Home that opens any route. */
const OPEN = '打开';

const bundles = new Map<string, vm.Script>();

function bundleFor(kind: PhoneKind, folder: string): vm.Script {
  const { fileMetadata } = JSON.parse(readFileSync(`${folder}/metadata.json`, 'utf8')) as {
    fileMetadata: Record<PhoneKind, { bundle: string }>;
  };
  const filename = `${folder}/${fileMetadata[kind].bundle}`;
  const bundle = bundles.get(filename) ?? new vm.Script(readFileSync(filename, 'utf8'), { filename });
  bundles.set(filename, bundle);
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

async function come(page: PageName, phone: Phone, sandbox: Sandbox, bundle: vm.Script): Promise<void> {
  const { words, from: [earlier, ...presses] = [undefined, OPEN] } = wayTo(page);
  if (earlier) {
    await come(earlier, phone, sandbox, bundle);
  } else {
    putOnHome(page, sandbox);
    phone.start(bundle);
  }
  for (const press of presses) await phone.press(press);
  await phone.read(words);
  // They would stand there even if this page never came.
  if (phone.screen.wordsBehind().includes(words)) throw new Error(`"${words}" stands on an earlier page, too`);
}

async function faultsOf({ kind, name }: Task): Promise<string[]> {
  const sandbox = await startSandbox();
  const phone = new Phone(kind, sandbox.origin, STORED);
  process.on('unhandledRejection', phone.report);
  const bundle = bundleFor(kind, checks[name]?.inCloud ? 'build/cloudPhone' : 'build/phone');
  const open = (page: PageName) => {
    for (const [key, value] of Object.entries(session(sandbox, wayTo(page).as))) phone.stored.set(key, value);
    return come(page, phone, sandbox, bundle);
  };
  try {
    await (checks[name] ? checks[name].run({ phone, sandbox, open }) : open(name as PageName));
    // For what comes after the first look.
    await phone.pass(2000);
  } catch (error) {
    phone.report(error);
  }
  phone.close();
  await sandbox.close();
  process.off('unhandledRejection', phone.report);
  return [...new Set(phone.faults)];
}

process.on('message', async (task: Task) => process.send!({ faults: await faultsOf(task) } satisfies Told));
