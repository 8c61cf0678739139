let region: HTMLElement | undefined;

/**
 * The text is added this long after the live region: screen readers only notice changes in a region that they already
 * know.
 */
const ANNOUNCE_DELAY_MS = 100;
/**
 * The text is removed after this time, when the screen reader has read it. Otherwise, the user would find it again at
 * the end of the page.
 */
const REMOVE_AFTER_MS = 5000;

export function announce(text: string): void {
  region ??= addRegion();
  const line = document.createElement('p');
  line.textContent = text;
  setTimeout(() => region!.append(line), ANNOUNCE_DELAY_MS);
  setTimeout(() => line.remove(), REMOVE_AFTER_MS);
}

/**
 * The live region is outside the app, because open sheets and dialogs hide the app from screen readers. Its shadow root
 * is closed, so that a search in the page doesn't find the text.
 */
function addRegion(): HTMLElement {
  const host = document.createElement('div');
  host.style.cssText = 'position:fixed;width:1px;height:1px;overflow:hidden;clip-path:inset(50%)';
  document.body.append(host);
  const liveRegion = document.createElement('div');
  liveRegion.setAttribute('aria-live', 'polite');
  host.attachShadow({ mode: 'closed' }).append(liveRegion);
  return liveRegion;
}
