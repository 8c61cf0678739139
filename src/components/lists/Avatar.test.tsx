/*
 * Checks when `Avatar` falls back to a letter, by calling the image's callbacks directly, and
 * which character `initialLetter` picks.
 */
import { act, render, screen } from '@testing-library/react-native';

import { BaseImage } from '../base/BaseImage';
import { Avatar, initialLetter } from './Avatar';

test('shows the first letter of the name if the profile picture fails to load', () => {
  render(<Avatar uri="https://lumora.example/gone.png" name="许佳宁" letter="许" />);
  const letter = () => screen.queryByText('许', { includeHiddenElements: true });
  // The image stays mounted after an error, since Android loads it again by itself.
  const picture = screen.UNSAFE_getByType(BaseImage);
  expect(letter()).toBeNull();

  act(() => picture.props.onError());
  expect(letter()).toBeTruthy();

  // A later successful load must remove the letter again.
  act(() => picture.props.onLoad({ width: 88, height: 88 }));
  expect(letter()).toBeNull();
});

// Many of these characters consist of several UTF-16 units, so `name[0]` would cut them apart.
// Leading spaces are skipped, and a blank name gives a question mark.
test.each([
  ['🇨🇳小陈', '🇨🇳'],
  ['🇨🇳🇫🇷', '🇨🇳'],
  ['👩🏽‍🍳陈姐', '👩🏽‍🍳'],
  ['❤️阿哲', '❤️'],
  ['𠮷野家', '𠮷'],
  [' lin', 'L'],
  [' ', '?'],
])('shows the first character of the name if there is no profile picture: %s → %s', (name, letter) =>
  expect(initialLetter(name)).toBe(letter),
);
