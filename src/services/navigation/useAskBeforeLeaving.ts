import { useNavigation, usePreventRemove } from '@react-navigation/native';

import { ask } from '../../platform/alerts/ask';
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

/** The same for a long form that is stored nowhere until it is sent. */
export const useAskBeforeDiscarding = (hasChanges: boolean): void =>
  useAskBeforeLeaving(hasChanges, () =>
    ask('放弃已填写的内容？', '这些内容还没有保存，离开后不会保留。', { yes: '放弃', no: '继续填写', danger: true }),
  );
