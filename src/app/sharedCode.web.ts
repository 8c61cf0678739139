/** The bundler's name for what fetches a part of the app. */
const LOADER = '__loadBundleAsync';

/**
 * What several screens share is a script of its own. The page names it but does not load it (scripts/prepare.mjs),
 * since the first tab can do without: it comes with the first touch, and before any other part of the app.
 */
export function loadSharedCodeWhenNeeded(): void {
  const address = document.querySelector<HTMLMetaElement>('meta[name=shared-code]')?.content;
  if (!address) return;

  const bundler = globalThis as unknown as Record<typeof LOADER, (address: string) => Promise<void>>;
  const load = bundler[LOADER];
  bundler[LOADER] = async (part) => {
    await load(address);
    await load(part);
  };
  // When this fails, the screen that needs it tries again and tells.
  addEventListener('pointerdown', () => void load(address).catch(() => {}), { once: true, capture: true });
}
