import { fireEvent, render } from '@testing-library/react-native';
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { SearchField } from './SearchField';
import { TextField } from './TextField';

const QUESTION = '输入订单号或支付单号后点搜索';

const FIELDS = [
  ['a form', TextField],
  ['a search', SearchField],
] as const;

function open(Field: (typeof FIELDS)[number][1], placeholder: string) {
  function Typing() {
    const [value, setValue] = useState('');
    return <Field form={undefined} placeholder={placeholder} value={value} onChangeText={setValue} />;
  }
  const view = render(<Typing />);
  const field = () => view.getByPlaceholderText(placeholder);
  return { ...view, field, look: () => StyleSheet.flatten(field().props.style) };
}

test.each(FIELDS)('the question of %s is whole where one line has no room for it', (_name, Field) => {
  const { field, queryByText } = open(Field, QUESTION);
  const shown = () => queryByText(QUESTION, { includeHiddenElements: true });
  const give = (width: number, height = 44) =>
    fireEvent(field(), 'layout', { nativeEvent: { layout: { width, height } } });
  give(400);
  expect(shown()).toBeNull();
  give(300);
  expect(shown()).toBeTruthy();
  // The text field must hide its own placeholder: the wrapped one is drawn in the same place.
  expect(field().props.placeholderTextColor).toBe('transparent');
  fireEvent.changeText(field(), '2');
  expect(shown()).toBeNull();
});

// An iPhone may drop the Chinese word that is being typed if the font size changes.
test.each(FIELDS)('the letters of %s keep their size from the first one on', (_name, Field) => {
  const { field, look } = open(Field, '名称');
  fireEvent(field(), 'focus');
  const before = look().fontSize;
  fireEvent.changeText(field(), 'n');
  expect(field().props.value).toBe('n');
  expect(look().fontSize).toBe(before);
});
