/*
 * Mounts a native stack of two screens and dispatches actions on its container, to check which
 * ones `useConfirmBeforeLeaving` turns into a step back and which close the screen.
 */
import { createNavigationContainerRef, NavigationContainer, StackActions } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, render } from '@testing-library/react-native';

import { useConfirmBeforeLeaving } from './useConfirmBeforeLeaving';

const Stack = createNativeStackNavigator();
const navigation = createNavigationContainerRef<Record<string, undefined>>();
const stepBack = jest.fn();

const First = () => null;
function Steps() {
  useConfirmBeforeLeaving(false, async () => true, stepBack);
  return null;
}

test("the phone's back button returns to the previous step of a form", async () => {
  render(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen name="First" component={First} />
        <Stack.Screen name="Steps" component={Steps} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await act(async () => navigation.navigate('Steps'));
  const { key } = navigation.getCurrentRoute()!;

  await act(async () => navigation.goBack());
  // A pop of exactly one screen counts as the user's back even with a source, while the `goBack()`
  // above counts because it has none.
  await act(async () => navigation.dispatch({ ...StackActions.pop(1), source: key }));
  expect(stepBack).toHaveBeenCalledTimes(2);
  expect(navigation.getCurrentRoute()?.name).toBe('Steps');

  // This action is neither of the two, and nothing needs confirming, so the hook dispatches it
  // again and the screen closes.
  await act(async () => navigation.dispatch(StackActions.popToTop()));
  expect(navigation.getCurrentRoute()?.name).toBe('First');
});
