import { createNoNewLayerCheck, createSameUserCheck, getCurrentPageKey } from './dialogValidity';

/**
 * Describes the press (tap) of the user that a dialog belongs to. Questions are only shown while the user still sees
 * the page on which they pressed. Messages are always shown, and name the action unless it is obvious.
 */
export interface DialogOrigin {
  /** The name of the action in dialogs, such as "提现 ¥100.00" (withdrawal of ¥100.00). */
  actionName?: string;
  /** A new message makes older dialogs with the same id obsolete. */
  id: string;
  /** Whether the same user still sees the page that they pressed on. */
  isPageVisible: () => boolean;
  /**
   * Whether the user is still on the page on which they pressed, and has started or opened nothing else there. If so,
   * messages needn't name the action.
   */
  isLatestAction: () => boolean;
}

/** The number of the latest press. Dialogs that belong to an earlier press must name their action. */
let pressCount = 0;

/**
 * Returns the `DialogOrigin` for the dialogs that follow a press. Call this as soon as the user presses something.
 * `isStillMounted` returns whether the pressed component still exists.
 */
export function createDialogOrigin(isStillMounted = () => true): DialogOrigin {
  pressCount += 1;
  const pressNumber = pressCount;
  const page = getCurrentPageKey();
  const isSameUser = createSameUserCheck();
  const hasNoNewLayer = createNoNewLayerCheck();
  const isOnPage = () => isSameUser() && getCurrentPageKey() === page;
  return {
    id: `press ${pressNumber}`,
    isPageVisible: () => isOnPage() && isStillMounted(),
    isLatestAction: () => isOnPage() && pressCount === pressNumber && hasNoNewLayer(),
  };
}

/**
 * Adds the name of an action to a dialog origin. Without `from`, the action wasn't started by a press: its messages
 * always contain the name, and its questions are never shown.
 */
export const nameDialogOrigin = (actionName: string, id: string, from: DialogOrigin = BACKGROUND): DialogOrigin => ({
  ...from,
  actionName,
  id,
});

const MAX_NAME_LENGTH = 60;

/** Shortens long names, such as those of videos and articles. They would push the actual message out of view. */
export function shortenName(name: string): string {
  const letters = [...name.replace(/\s+/g, ' ')];
  return (letters.length > MAX_NAME_LENGTH ? [...letters.slice(0, 30), '…', ...letters.slice(-10)] : letters).join('');
}

const BACKGROUND: DialogOrigin = { id: '', isPageVisible: () => false, isLatestAction: () => false };
