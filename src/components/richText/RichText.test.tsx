/*
 * Renders short pieces of HTML and checks the numbers beside the items of ordered lists, and the
 * space that an image takes before and after its real size is known. Each case is a row with its
 * HTML, or the attributes of one image, and the expected values.
 */
import { act, render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';

import { Picture } from '../base/Picture';
import { RichText } from './RichText';

test.each([
  [
    'a paragraph interrupts the list',
    '<ol><li>定义</li><li>期限</li></ol><p>另有约定的除外</p><ol start="3"><li>终止</li></ol>',
    ['1', '2', '3'],
  ],
  [
    'breaks and text between the items',
    '<ol>依次<li>定义</li><br><li>期限</li>注<p>注</p><li>终止</li></ol>',
    ['1', '2', '3'],
  ],
  ['each item in its own element', '<ol><div><li>定义</li></div><div><li>期限</li></div></ol>', ['1', '2']],
  ['a nested list', '<ol><li>定义</li><ol><li>甲方</li></ol><li>期限</li></ol>', ['1', '1', '2']],
])('numbers the items of an HTML list in order: %s', (_case, html, numbers) => {
  render(<RichText width={358} html={html} />);
  // Finds only texts that are a single digit, so a case must stay below ten items.
  expect(screen.getAllByText(/^\d$/).map(({ children }) => children.join(''))).toEqual(numbers);
});

// The reported size is 300 by 200, so each ratio ends at 1.5. Only a width in pixels from the HTML
// outlasts loading, and 750 is cut to the 358 of the text.
test.each([
  ['width="24" height="24"', { width: 24, aspectRatio: 1 }, { width: 24, aspectRatio: 1.5 }],
  ['width="24"', { width: 24, aspectRatio: 2 }, { width: 24, aspectRatio: 1.5 }],
  ['style="width: 24px; height: 24px"', { width: 24, aspectRatio: 1 }, { width: 24, aspectRatio: 1.5 }],
  ['style="max-width: 24px"', { width: 358, aspectRatio: 2 }, { width: 300, aspectRatio: 1.5 }],
  ['width="750" height="500"', { width: 358, aspectRatio: 1.5 }, { width: 358, aspectRatio: 1.5 }],
  ['width="100%"', { width: 358, aspectRatio: 2 }, { width: 300, aspectRatio: 1.5 }],
  ['', { width: 358, aspectRatio: 2 }, { width: 300, aspectRatio: 1.5 }],
])('reserves space for a picture in an HTML text before it loads: %s', (attributes, before, after) => {
  render(<RichText width={358} html={`<img src="https://lumora.example/1.png" ${attributes}>`} />);
  const picture = () => screen.UNSAFE_getByType(Picture).props;
  expect(StyleSheet.flatten(picture().style)).toMatchObject(before);
  act(() => picture().onNaturalSize({ width: 300, height: 200 }));
  expect(StyleSheet.flatten(picture().style)).toMatchObject(after);
});
