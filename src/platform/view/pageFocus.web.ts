import { useEffect, useRef, type RefObject } from 'react';
import type { ViewInstance } from 'react-native';

import { focusTitle, holdFocus, isSeen } from './lostFocus.web';
import { scrollBeside } from './scrollBeside.web';

addEventListener('keydown', scrollBeside);

/** The one that the app opens with leaves the focus to the browser. */
let isFirst = true;

/** A page that comes to the front takes the focus: where it was before another page came, else to its title. */
export function usePageFocus(inPage: RefObject<ViewInstance | null>, isScreenVisible: boolean): void {
  const last = useRef<HTMLElement>(undefined);

  useEffect(() => {
    const page = pageAround(inPage);
    page.dataset.page = '';
    holdFocus();
    const note = ({ target }: FocusEvent) => (last.current = target as HTMLElement);
    page.addEventListener('focusin', note);
    return () => page.removeEventListener('focusin', note);
  }, [inPage]);

  useEffect(() => {
    if (!isScreenVisible) return undefined;
    if (isFirst) return void (isFirst = false);
    const page = pageAround(inPage);
    const opener = last.current;
    const settle = () => {
      // A field of the page may have taken it, or something that opened over it.
      if (page.contains(document.activeElement) || document.activeElement?.closest('[aria-modal]')) return;
      if (opener && isSeen(opener)) return opener.focus({ preventScroll: true });
      focusTitle(page);
    };
    // The title comes with the page's code, in the place of another one. From the first touch on, people choose.
    const changes = new MutationObserver(settle);
    changes.observe(page, { childList: true, subtree: true });
    const frame = requestAnimationFrame(settle);
    const stop = () => {
      changes.disconnect();
      cancelAnimationFrame(frame);
      removeEventListener('pointerdown', stop, true);
      removeEventListener('keydown', stop, true);
    };
    addEventListener('pointerdown', stop, true);
    addEventListener('keydown', stop, true);
    return stop;
  }, [inPage, isScreenVisible]);
}

const pageAround = (inPage: RefObject<ViewInstance | null>) =>
  (inPage.current as unknown as HTMLElement).parentElement!;
