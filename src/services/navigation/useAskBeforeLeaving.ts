import { useNavigation, usePreventRemove, type NavigationAction } from '@react-navigation/native';

import { backInPlace } from './backSteps';
import { useIsScreenVisible } from './useIsScreenVisible';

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
  const isScreenVisible = useIsScreenVisible();
  usePreventRemove(isScreenVisible && (hasSomethingToLose || stepBack !== undefined), async ({ data: { action } }) => {
    if (stepBack && isOneBack(action)) {
      await backInPlace();
      return stepBack();
    }
    if (hasSomethingToLose) {
      await backInPlace();
      if (!(await mayLeave())) return undefined;
    }
    return navigation.dispatch(action);
  });
}

/** By a button of the phone or the browser, or a swipe. What the app itself takes away is gone. */
const isOneBack = ({ type, source, payload }: NavigationAction) =>
  type === 'GO_BACK' ? source === undefined : type === 'POP' && (payload as { count?: number })?.count === 1;
