import { useNavigation, usePreventRemove } from '@react-navigation/native';

import { backInPlace } from './backSteps';
import { useInFront } from './useInFront';

/**
 * Asks before this screen goes, whichever way back people take: its arrow, a swipe, or the back button of the phone or
 * the browser. Nothing holds it while another screen lies over it, as when somebody else has signed in there.
 */
export function useAskBeforeLeaving(hasSomethingToLose: boolean, mayLeave: () => Promise<boolean>): void {
  const navigation = useNavigation();
  const inFront = useInFront();
  usePreventRemove(inFront && hasSomethingToLose, async ({ data }) => {
    await backInPlace(data.action);
    if (await mayLeave()) navigation.dispatch(data.action);
  });
}
