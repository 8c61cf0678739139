/** public/index.html sets this attribute while the user navigates with the keyboard. */
export const isUsingKeyboard = () => 'keyboard' in document.documentElement.dataset;

/** Matches every screen and every layer. The focus stays within one of them. */
export const PAGE_SELECTOR = '[data-page], [aria-modal]';
const TAB_STOP_SELECTOR = 'a[href], button, input, textarea, [tabindex="0"]';

/** The former place of each element that was removed from the page. */
const removedFrom = new WeakMap<Node, Place>();

/** The element that has the focus, or had it until it was removed. */
let lastFocused: HTMLElement | undefined;

const isUnfocusable = (element: HTMLElement) => !element.isConnected || element.closest('[inert], :disabled') !== null;

let isWatching = false;

/**
 * Moves the focus to the next control if the focused element is removed or disabled, for example because a list
 * reloads. Only starts at the first key press.
 */
export function watchForLostFocus(): void {
  if (!isWatching) addEventListener('keydown', startWatching, { once: true, capture: true });
  isWatching = true;
}

function startWatching(): void {
  lastFocused = document.activeElement as HTMLElement;
  addEventListener('focusin', ({ target }) => (lastFocused = target as HTMLElement));
  const changes = new MutationObserver((records) => {
    for (const { target, removedNodes, previousSibling } of records)
      for (const node of removedNodes) removedFrom.set(node, { parent: target as Element, previous: previousSibling });
    // Wait a moment: an element that replaces the removed one may take the focus itself.
    if (lastFocused && isUnfocusable(lastFocused)) setTimeout(moveFocusIfLost);
  });
  changes.observe(document.body, { childList: true, subtree: true, attributeFilter: ['inert', 'disabled'] });
}
function moveFocusIfLost(): void {
  const isLost = document.activeElement === document.body || document.activeElement?.closest('[inert], :disabled');
  if (lastFocused && isUnfocusable(lastFocused) && isLost && isUsingKeyboard()) focusElementOrNext(lastFocused);
}

/**
 * Focuses an element. If it is gone, focuses the next control on its page, or the page's title. Returns `false` if that
 * isn't possible either.
 */
export function focusElementOrNext(element: HTMLElement): boolean {
  if (!isUnfocusable(element)) {
    element.focus({ preventScroll: true });
    return document.activeElement === element;
  }
  const place = findRemovalPlace(element);
  const page = place?.parent.closest(PAGE_SELECTOR);
  if (!place || !page) return false;
  const controls = getTabStops(page);
  const inertAncestor = place.parent.closest('[inert]');
  const next = inertAncestor
    ? findControlNearInert(inertAncestor, controls)
    : controls.find((each) => isAfter(place, each));
  if (next && isUsingKeyboard()) next.focus({ preventScroll: true });
  else focusHeading(page);
  return true;
}

/** Returns the controls that the Tab key reaches. */
export const getTabStops = (page: Element) =>
  [...page.querySelectorAll<HTMLElement>(TAB_STOP_SELECTOR)].filter(
    (each) => each.tabIndex === 0 && isVisible(each) && !isUnfocusable(each),
  );

interface Place {
  parent: Element;
  previous: Node | null;
}

function findRemovalPlace(element: Element): Place | undefined {
  if (element.isConnected) return { parent: element, previous: null };
  // If a whole screen or layer was removed, the focus belongs to the screen or layer under it.
  if (element.closest(PAGE_SELECTOR)) return undefined;
  let place = removedFrom.get(element.getRootNode());
  // The parent may have been removed after the element. So look for the nearest parent that is still on the page.
  while (place && !place.parent.isConnected) place = removedFrom.get(place.parent.getRootNode());
  return place;
}

function isAfter({ parent, previous }: Place, control: Element): boolean {
  const before = previous?.parentNode === parent ? previous : parent;
  const follows = (before.compareDocumentPosition(control) & Node.DOCUMENT_POSITION_FOLLOWING) > 0;
  return follows && (before === parent || !before.contains(control));
}

/**
 * Returns the focusable control nearest to an element that can't have the focus any more. Used if the user has swiped
 * to another page of a pager: the nearest control is then on the page that is visible now.
 */
function findControlNearInert(inertElement: Element, controls: HTMLElement[]): HTMLElement | undefined {
  for (let around = inertElement.parentElement; around; around = around.parentElement) {
    const first = controls.find((each) => around!.contains(each));
    if (first) return first;
  }
  return undefined;
}

/** Focuses the title of the screen or layer on top. Used if it is unknown where the focus was before. */
export function focusTopPage(): void {
  const page = [...document.querySelectorAll<HTMLElement>(PAGE_SELECTOR)].findLast(isVisible);
  if (page) focusHeading(page);
}

export function focusHeading(page: Element): void {
  const title = [...page.querySelectorAll<HTMLElement>('[role=heading]')].find(isVisible);
  if (!title) return;
  title.tabIndex = -1;
  title.focus({ preventScroll: true });
}

/** Uses the old name of the option `visibilityProperty`, which Chromium 120 doesn't know yet. */
export const isVisible = (element: HTMLElement) => element.checkVisibility({ checkVisibilityCSS: true });
