/*
 * Sends made-up keyboard events to the Android view and checks the height of the spacer below its
 * content.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Keyboard, Text } from 'react-native';

import { AboveKeyboard } from './AboveKeyboard.android';

test('Android: the page gives up the keyboard’s height, and takes it back whole', async () => {
  const listeners: Record<string, (event: object) => void> = {};
  // Catches the handlers that the component registers in its effect, so that the test can call
  // them by event name.
  jest.spyOn(Keyboard, 'addListener').mockImplementation((name, listener) => {
    listeners[name] = listener as (event: object) => void;
    return { remove: () => {} } as never;
  });
  await render(
    <AboveKeyboard>
      <Text>留言</Text>
    </AboveKeyboard>,
  );
  // `toJSON` may return one element or an array, and `flat` handles both. The spacer is the last
  // child.
  const roomBelow = () => [screen.toJSON()].flat()[0]!.children!.at(-1);
  await act(() => listeners.keyboardDidShow!({ endCoordinates: { height: 291 } }));
  expect(roomBelow()).toMatchObject({ props: { style: { height: 291 } } });
  await act(() => listeners.keyboardDidHide!({}));
  expect(roomBelow()).toMatchObject({ props: { style: { height: 0 } } });
});
