import { useNavigation, usePreventRemove, type NavigationAction } from '@react-navigation/native';

import { waitForBrowserHistory } from './browserBack';
import { useIsScreenVisible } from './useIsScreenVisible';

/**
 * Asks the user before this screen closes, whether by its back arrow, a swipe, or the back button of the phone or
 * browser. If another screen covers this one, this one closes without asking, such as after another user has signed in.
 *
 * Pass `onStepBack` for a page with several steps. Every way to go back then returns to the previous step, like the
 * arrow.
 */
export function useConfirmBeforeLeaving(
  needsConfirmation: boolean,
  confirmLeaving: () => Promise<boolean>,
  onStepBack?: () => void,
): void {
  const navigation = useNavigation();
  const isScreenVisible = useIsScreenVisible();
  usePreventRemove(isScreenVisible && (needsConfirmation || onStepBack !== undefined), async ({ data: { action } }) => {
    if (onStepBack && isBackByUser(action)) {
      await waitForBrowserHistory();
      return onStepBack();
    }
    if (needsConfirmation) {
      await waitForBrowserHistory();
      if (!(await confirmLeaving())) return undefined;
    }
    return navigation.dispatch(action);
  });
}

/**
 * Whether the user went back by a button of the phone or browser, or by a swipe. `onStepBack` is called only then. If
 * the app itself closes the screen, the whole screen must close.
 */
const isBackByUser = ({ type, source, payload }: NavigationAction) =>
  type === 'GO_BACK' ? source === undefined : type === 'POP' && (payload as { count?: number })?.count === 1;
