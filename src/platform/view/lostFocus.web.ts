/** The page notes whether people go by keyboard (public/index.html). */
export const byKeyboard = () => 'keyboard' in document.documentElement.dataset;

/** Around each screen and each layer, within which the focus stays. */
export const PAGE = '[data-page], [aria-modal]';
const CONTROLS = 'a[href], button, input, textarea, [tabindex="0"]';

/** Where things stood that have been taken out of the page. */
const gaps = new WeakMap<Node, Place>();

/** What has the focus, or had it before it went. */
let last: HTMLElement | undefined;

const isGone = (element: HTMLElement) => !element.isConnected || element.closest('[inert], :disabled') !== null;

let isHeld = false;

/**
 * From the first key on: when what has the focus is taken away, by a list that loads anew or a button that has done its
 * work and rests, the focus goes on to what comes next.
 */
export function holdFocus(): void {
  if (!isHeld) addEventListener('keydown', watch, { once: true, capture: true });
  isHeld = true;
}

function watch(): void {
  last = document.activeElement as HTMLElement;
  addEventListener('focusin', ({ target }) => (last = target as HTMLElement));
  const changes = new MutationObserver((records) => {
    for (const { target, removedNodes, previousSibling } of records)
      for (const node of removedNodes) gaps.set(node, { parent: target as Element, previous: previousSibling });
    // What was drawn in its place may ask for the focus itself.
    if (last && isGone(last)) setTimeout(goOn);
  });
  changes.observe(document.body, { childList: true, subtree: true, attributeFilter: ['inert', 'disabled'] });
}
function goOn(): void {
  const isLost = document.activeElement === document.body || document.activeElement?.closest('[inert], :disabled');
  if (last && isGone(last) && isLost && byKeyboard()) focusNear(last);
}

/** Gives the focus to this, or when it has gone, to the next control in its page, else to the page's title. */
export function focusNear(element: HTMLElement): boolean {
  if (!isGone(element)) {
    element.focus({ preventScroll: true });
    return document.activeElement === element;
  }
  const place = placeOf(element);
  const page = place?.parent.closest(PAGE);
  if (!place || !page) return false;
  const controls = controlsIn(page);
  const turned = place.parent.closest('[inert]');
  const next = turned ? besideTurned(turned, controls) : controls.find((each) => isAfter(place, each));
  if (next && byKeyboard()) next.focus({ preventScroll: true });
  else focusTitle(page);
  return true;
}

/** Where the Tab key stops. */
export const controlsIn = (page: Element) =>
  [...page.querySelectorAll<HTMLElement>(CONTROLS)].filter(
    (each) => each.tabIndex === 0 && isSeen(each) && !isGone(each),
  );

interface Place {
  parent: Element;
  previous: Node | null;
}

function placeOf(element: Element): Place | undefined {
  if (element.isConnected) return { parent: element, previous: null };
  // A page or layer that went as a whole leaves the focus to the one under it.
  if (element.closest(PAGE)) return undefined;
  let place = gaps.get(element.getRootNode());
  // What it stood in may have gone after it.
  while (place && !place.parent.isConnected) place = gaps.get(place.parent.getRootNode());
  return place;
}

function isAfter({ parent, previous }: Place, control: Element): boolean {
  const before = previous?.parentNode === parent ? previous : parent;
  const follows = (before.compareDocumentPosition(control) & Node.DOCUMENT_POSITION_FOLLOWING) > 0;
  return follows && (before === parent || !before.contains(control));
}

/** Of pages that are turned, the one that has come into sight is the nearest that can be reached. */
function besideTurned(turned: Element, controls: HTMLElement[]): HTMLElement | undefined {
  for (let around = turned.parentElement; around; around = around.parentElement) {
    const first = controls.find((each) => around!.contains(each));
    if (first) return first;
  }
  return undefined;
}

/** For when nobody knows where it was. */
export function focusFront(): void {
  const page = [...document.querySelectorAll<HTMLElement>(PAGE)].findLast(isSeen);
  if (page) focusTitle(page);
}

export function focusTitle(page: Element): void {
  const title = [...page.querySelectorAll<HTMLElement>('[role=heading]')].find(isSeen);
  if (!title) return;
  title.tabIndex = -1;
  title.focus({ preventScroll: true });
}

export const isSeen = (element: HTMLElement) => element.checkVisibility({ visibilityProperty: true });
