import { pageNow, rememberLayers, rememberPerson } from './page';

/**
 * Something that people have begun. All that they are asked and told about it later goes through it, so that it reaches
 * them where it is meant, and never passes for the end of something else.
 */
export interface Matter {
  /** What they call it, such as "提现 ¥100.00". */
  called?: string;
  /** Tells it from all others. */
  about: string;
  /** Whether they still see the page of that press. */
  isFocused: () => boolean;
  /** The same, and they have turned to nothing else there: words without a name mean this. */
  isAtHand: () => boolean;
}

/** What was begun before the latest press has to say from then on what it is. */
let turns = 0;

/** Begins at a press. `isThere` says whether its part of the page is. */
export function press(isThere = () => true): Matter {
  turns += 1;
  const turn = turns;
  const page = pageNow();
  const isForThem = rememberPerson();
  const isNothingOpened = rememberLayers();
  const isOnPage = () => isForThem() && pageNow() === page;
  return {
    about: `press ${turn}`,
    isFocused: () => isOnPage() && isThere(),
    isAtHand: () => isOnPage() && turns === turn && isNothingOpened(),
  };
}

/** Something with a name, in the course of what was pressed. Where nobody has pressed anything for it, it always says its name. */
export const named = (called: string, about: string, from: Matter = OUT_OF_SIGHT): Matter => ({
  ...from,
  called,
  about,
});

const LONGEST_NAME = 60;

/** People name films and articles at length: what is said of them must not be pushed out of sight by that. */
export function inBrief(called: string): string {
  const letters = [...called.replace(/\s+/g, ' ')];
  return (letters.length > LONGEST_NAME ? [...letters.slice(0, 30), '…', ...letters.slice(-10)] : letters).join('');
}

const OUT_OF_SIGHT: Matter = { about: '', isFocused: () => false, isAtHand: () => false };
