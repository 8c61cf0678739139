let region: HTMLElement | undefined;

/** Screen readers notice only what changes in a region that they know already. */
const SETTLE_MS = 100;
/** By then it has been read, and nobody finds it again at the page's end. */
const GONE_MS = 5000;

export function announce(words: string): void {
  region ??= addRegion();
  const line = document.createElement('p');
  line.textContent = words;
  setTimeout(() => region!.append(line), SETTLE_MS);
  setTimeout(() => line.remove(), GONE_MS);
}

/** Outside the app, which sheets and dialogs cover for those who listen, and closed, so that no search finds it. */
function addRegion(): HTMLElement {
  const room = document.createElement('div');
  room.style.cssText = 'position:fixed;width:1px;height:1px;overflow:hidden;clip-path:inset(50%)';
  document.body.append(room);
  const added = document.createElement('div');
  added.setAttribute('aria-live', 'polite');
  room.attachShadow({ mode: 'closed' }).append(added);
  return added;
}
