import { useNavigation, usePreventRemove, type NavigationAction } from '@react-navigation/native';

import { ask } from '../../platform/alerts/ask';
import { backInPlace } from './backSteps';
import { useInFront } from './useInFront';

/**
 * Asks before this screen goes, whichever way back people take: its arrow, a swipe, or the back button of the phone or
 * the browser. Nothing holds it while another screen lies over it, as when somebody else has signed in there.
 *
 * `stepBack` is what the arrow does on a page that has steps of its own: all ways back do the same then.
 */
export function useAskBeforeLeaving(
  hasSomethingToLose: boolean,
  mayLeave: () => Promise<boolean>,
  stepBack?: () => void,
): void {
  const navigation = useNavigation();
  const inFront = useInFront();
  usePreventRemove(inFront && (hasSomethingToLose || stepBack !== undefined), async ({ data: { action } }) => {
    if (stepBack && isOneBack(action)) {
      await backInPlace(action);
      return stepBack();
    }
    if (hasSomethingToLose) {
      await backInPlace(action);
      if (!(await mayLeave())) return undefined;
    }
    return navigation.dispatch(action);
  });
}

/** The same for a long form that is stored nowhere until it is sent. */
export const useAskBeforeDiscarding = (hasChanges: boolean, stepBack?: () => void): void =>
  useAskBeforeLeaving(
    hasChanges,
    () =>
      ask('放弃已填写的内容？', '这些内容还没有保存，离开后不会保留。', { yes: '放弃', no: '继续填写', danger: true }),
    stepBack,
  );

/** For a page with steps of its own that has nothing to lose. Without `stepBack` it is at its first. */
export const useStepBack = (stepBack: (() => void) | undefined): void =>
  useAskBeforeLeaving(false, async () => true, stepBack);

/** By a button of the phone or the browser, or a swipe. What the app itself takes away is gone. */
const isOneBack = ({ type, source, payload }: NavigationAction) =>
  type === 'GO_BACK' ? source === undefined : type === 'POP' && (payload as { count?: number })?.count === 1;
