import { createNoNewLayerCheck, createSameUserCheck, currentPage } from './dialogValidity';

/**
 * The user's press that a dialog belongs to. Questions are only asked while the user still sees the page of that press.
 * Messages are always shown, and name the action unless it is obvious.
 */
export interface DialogOrigin {
  /** The name of the action in dialogs, such as "提现 ¥100.00" (withdrawal of ¥100.00). */
  actionName?: string;
  /** A new message makes older dialogs with the same id obsolete. */
  id: string;
  /** Whether the same user still sees the page that they pressed on. */
  isPageVisible: () => boolean;
  /**
   * Whether the user is still on that page, and has started or opened nothing else there. Messages then needn't name
   * the action.
   */
  isLatestAction: () => boolean;
}

/** The number of the latest press. Dialogs that belong to an earlier press must name their action. */
let pressCount = 0;

/** Call this when the user presses something. `isStillMounted` tells whether the pressed component is still there. */
export function createDialogOrigin(isStillMounted = () => true): DialogOrigin {
  pressCount += 1;
  const pressNumber = pressCount;
  const page = currentPage();
  const isSameUser = createSameUserCheck();
  const hasNoNewLayer = createNoNewLayerCheck();
  const isOnPage = () => isSameUser() && currentPage() === page;
  return {
    id: `press ${pressNumber}`,
    isPageVisible: () => isOnPage() && isStillMounted(),
    isLatestAction: () => isOnPage() && pressCount === pressNumber && hasNoNewLayer(),
  };
}

/**
 * Returns the origin for an action with a name. Without `from`, the action belongs to no press: messages always name
 * it, and questions are never asked.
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
