import { createStore } from 'zustand/vanilla';

/** Always `false`: only the phone app shows a message while a picked file is loading. */
export const isMediaLoading = createStore(() => false);

/**
 * Ignore touches during this time: the file dialog doesn't cover the page yet, so a second press on the same button may
 * still reach the page.
 */
const PICKER_OPENING_MS = 1000;
/**
 * How long to wait after a touch before it counts as cancelling the file dialog. The browser may report a picked file
 * shortly after this touch.
 */
const CHANGE_EVENT_DELAY_MS = 500;

/** Chromium before version 113 doesn't report when the user cancels the file dialog. */
const lacksCancelEvent = Number(/Chrome\/(\d+)/.exec(navigator.userAgent)?.[1]) < 113;

/**
 * Opens the browser's file dialog. If the browser doesn't report that the user has cancelled, their next touch on the
 * page without a picked file counts as cancelling.
 *
 * In browsers that do report it, a touch doesn't count as cancelling: iPhones return a video long after the dialog has
 * closed.
 */
export async function openPicker<Chosen>(open: () => Promise<Chosen>): Promise<Chosen | undefined> {
  if (!lacksCancelEvent) return open();
  const watch = new AbortController();
  const { signal } = watch;
  const openedAt = performance.now();
  const cancelled = new Promise<undefined>((resolve) => {
    const cancel = () => signal.aborted || resolve(undefined);
    const handleTouch = ({ timeStamp }: Event) =>
      timeStamp - openedAt > PICKER_OPENING_MS && setTimeout(cancel, CHANGE_EVENT_DELAY_MS);
    // The user has picked a file. From now on, a touch doesn't mean that they have cancelled, even if reading the file
    // takes long.
    const handleChange = ({ target }: Event) =>
      target instanceof HTMLInputElement && target.type === 'file' && watch.abort();
    addEventListener('pointerdown', handleTouch, { capture: true, signal });
    addEventListener('change', handleChange, { capture: true, signal });
  });
  return Promise.race([open(), cancelled]).finally(() => watch.abort());
}
