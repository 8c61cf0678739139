import { useEffect, useRef, type RefObject } from 'react';
import type { ViewInstance } from 'react-native';

import { focusHeading, isVisible, watchForLostFocus } from './lostFocus.web';
import { scrollPageByKey } from './scrollPageByKey.web';

addEventListener('keydown', scrollPageByKey);

/** On the first page after the start, the browser decides about the focus. */
let isFirstPage = true;

/**
 * Moves the focus to a page when it becomes visible: to the element that had the focus there before, or else to the
 * page's title.
 */
export function usePageFocus(viewRef: RefObject<ViewInstance | null>, isScreenVisible: boolean): void {
  const lastFocused = useRef<HTMLElement>(undefined);

  useEffect(() => {
    const page = getPageElement(viewRef);
    page.dataset.page = '';
    watchForLostFocus();
    const rememberFocus = ({ target }: FocusEvent) => (lastFocused.current = target as HTMLElement);
    page.addEventListener('focusin', rememberFocus);
    return () => page.removeEventListener('focusin', rememberFocus);
  }, [viewRef]);

  useEffect(() => {
    if (!isScreenVisible) return undefined;
    if (isFirstPage) return void (isFirstPage = false);
    const page = getPageElement(viewRef);
    const opener = lastFocused.current;
    const restoreFocus = () => {
      // A field on the page, or a layer above it, may already have taken the focus.
      if (page.contains(document.activeElement) || document.activeElement?.closest('[aria-modal]')) return;
      if (opener && isVisible(opener)) return opener.focus({ preventScroll: true });
      focusHeading(page);
    };
    // The title may appear later, with the page's code, so watch for changes. From the first touch or key press on, the
    // user decides about the focus.
    const changes = new MutationObserver(restoreFocus);
    changes.observe(page, { childList: true, subtree: true });
    const frame = requestAnimationFrame(restoreFocus);
    const stop = () => {
      changes.disconnect();
      cancelAnimationFrame(frame);
      removeEventListener('pointerdown', stop, true);
      removeEventListener('keydown', stop, true);
    };
    addEventListener('pointerdown', stop, true);
    addEventListener('keydown', stop, true);
    return stop;
  }, [viewRef, isScreenVisible]);
}

const getPageElement = (viewRef: RefObject<ViewInstance | null>) =>
  (viewRef.current as unknown as HTMLElement).parentElement!;
