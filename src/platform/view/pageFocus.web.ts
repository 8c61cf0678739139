import { useEffect, useRef, type RefObject } from 'react';
import type { ViewInstance } from 'react-native';

import { focusHeading, isVisible, watchForLostFocus } from './lostFocus.web';
import { scrollPageByKey } from './scrollPageByKey.web';

addEventListener('keydown', scrollPageByKey);

/** The app doesn't move the focus to the first page after the start: there, the browser decides what has the focus. */
let isFirstPage = true;

/**
 * Moves the focus to a page when it becomes visible: to the element that had the focus there before, or else to the
 * page's title.
 */
export function useMoveFocusToPage(viewRef: RefObject<ViewInstance | null>, isScreenVisible: boolean): void {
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
      // Don't move the focus if a field on the page, or a layer above the page, has already taken it.
      if (page.contains(document.activeElement) || document.activeElement?.closest('[aria-modal]')) return;
      if (opener && isVisible(opener)) return opener.focus({ preventScroll: true });
      focusHeading(page);
    };
    // The page's title may appear only when the page's code has loaded, so watch for changes. Stop at the first touch
    // or key press: from then on, the user controls the focus.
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
