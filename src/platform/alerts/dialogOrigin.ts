import { createNoNewLayerCheck, createSameUserCheck, currentPage } from './dialogValidity';

/**
 * Something that people have begun. All that they are asked and told about it later goes through it, so that it reaches
 * them where it is meant, and never passes for the end of something else.
 */
export interface DialogOrigin {
  /** What they call it, such as "提现 ¥100.00". */
  actionName?: string;
  /** Tells it from all others. */
  id: string;
  /** Whether they still see the page of that press. */
  isPageVisible: () => boolean;
  /** The same, and they have turned to nothing else there: words without a name mean this. */
  isLatestAction: () => boolean;
}

/** What was begun before the latest press has to say from then on what it is. */
let pressCount = 0;

/** Begins at a press. `isThere` says whether its part of the page is. */
export function createDialogOrigin(isThere = () => true): DialogOrigin {
  pressCount += 1;
  const turn = pressCount;
  const page = currentPage();
  const isForThem = createSameUserCheck();
  const isNothingOpened = createNoNewLayerCheck();
  const isOnPage = () => isForThem() && currentPage() === page;
  return {
    id: `press ${turn}`,
    isPageVisible: () => isOnPage() && isThere(),
    isLatestAction: () => isOnPage() && pressCount === turn && isNothingOpened(),
  };
}

/** Something with a name, in the course of what was pressed. Where nobody has pressed anything for it, it always says its name. */
export const nameDialogOrigin = (actionName: string, id: string, from: DialogOrigin = BACKGROUND): DialogOrigin => ({
  ...from,
  actionName,
  id,
});

const MAX_NAME_LENGTH = 60;

/** People name films and articles at length: what is said of them must not be pushed out of sight by that. */
export function shortenName(called: string): string {
  const letters = [...called.replace(/\s+/g, ' ')];
  return (letters.length > MAX_NAME_LENGTH ? [...letters.slice(0, 30), '…', ...letters.slice(-10)] : letters).join('');
}

const BACKGROUND: DialogOrigin = { id: '', isPageVisible: () => false, isLatestAction: () => false };
