import { afterInteractions } from '../view/afterInteractions';

/** The bundler's name for what fetches a part of the app. */
const LOADER = '__loadBundleAsync';

const bundler = globalThis as unknown as Record<typeof LOADER, (address: string) => Promise<void>>;
/** As the bundler brought it; it fetches nothing twice. */
let load = (part: string) => bundler[LOADER](part);
const address = () => document.querySelector<HTMLMetaElement>('meta[name=shared-code]')?.content;

/** A screen that both sides of the app have lies in the shared code, with no part of its own that would wait for it. */
export async function loadSharedCode(): Promise<void> {
  const shared = address();
  if (shared) await load(shared);
}

/**
 * What several screens share is a script of its own. The page names it but does not load it (scripts/prepare.mjs),
 * since the first tab can do without: it comes once that rests, or with the first touch, and before any other part of the app.
 */
export function loadSharedCodeWhenNeeded(): void {
  if (!address()) return;
  load = bundler[LOADER];
  bundler[LOADER] = async (part) => {
    await loadSharedCode();
    await load(part);
  };
  // When this fails, the screen that needs it tries again and tells.
  const loadEarly = () => void loadSharedCode().catch(() => {});
  addEventListener('pointerdown', loadEarly, { once: true, capture: true });
  addEventListener('load', () => afterInteractions(loadEarly), { once: true });
}
