/*
 * Runs the same two checks on the text field and the search field: a long placeholder wraps only
 * while the field is narrow and empty, and the first typed letter leaves the font size alone.
 */
import { fireEvent, render } from '@testing-library/react-native';
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { SearchField } from './SearchField';
import { TextField } from './TextField';

const LONG_PLACEHOLDER = '输入订单号或支付单号后点搜索';

const FIELDS = [
  ['text field', TextField],
  ['search field', SearchField],
] as const;

/**
 * Keeps the value in state, so that `changeText` renders the field again with the new text.
 * `field` is a function because each call must read the props of the latest render.
 */
function open(Field: (typeof FIELDS)[number][1], placeholder: string) {
  function Typing() {
    const [value, setValue] = useState('');
    return <Field form={undefined} placeholder={placeholder} value={value} onChangeText={setValue} />;
  }
  const view = render(<Typing />);
  const field = () => view.getByPlaceholderText(placeholder);
  return { ...view, field, getStyle: () => StyleSheet.flatten(field().props.style) };
}

test.each(FIELDS)('wraps a placeholder that is too long for one line: %s', (_name, Field) => {
  const { field, queryByText } = open(Field, LONG_PLACEHOLDER);
  const shown = () => queryByText(LONG_PLACEHOLDER, { includeHiddenElements: true });
  // Nothing is measured in a test, so the width has to be sent by hand.
  const layOut = (width: number, height = 44) =>
    fireEvent(field(), 'layout', { nativeEvent: { layout: { width, height } } });
  layOut(400);
  expect(shown()).toBeNull();
  layOut(300);
  expect(shown()).toBeTruthy();
  // The text field must hide its own placeholder: the wrapped one is drawn in the same place.
  expect(field().props.placeholderTextColor).toBe('transparent');
  fireEvent.changeText(field(), '2');
  expect(shown()).toBeNull();
});

// An iPhone may drop the Chinese word that is being typed if the font size changes.
test.each(FIELDS)('keeps the font size when the user types the first letter: %s', (_name, Field) => {
  const { field, getStyle } = open(Field, '名称');
  fireEvent(field(), 'focus');
  // Read after the focus event, because an empty text field switches from the smaller placeholder
  // font when it gets the focus.
  const before = getStyle().fontSize;
  fireEvent.changeText(field(), 'n');
  expect(field().props.value).toBe('n');
  expect(getStyle().fontSize).toBe(before);
});
