import { fireEvent, render } from '@testing-library/react-native';
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { SearchField } from './SearchField';
import { TextField } from './TextField';

// An iPhone may drop the Chinese word that is being composed when the letters change their size.
test.each([
  ['a form', TextField],
  ['a search', SearchField],
])('the letters of %s keep their size from the first one on', (_name, Field) => {
  function Typing() {
    const [value, setValue] = useState('');
    return <Field form={undefined} placeholder="名称" value={value} onChangeText={setValue} />;
  }
  const view = render(<Typing />);
  const field = () => view.getByPlaceholderText('名称');
  const size = () => StyleSheet.flatten(field().props.style).fontSize;
  fireEvent(field(), 'focus');
  const before = size();
  fireEvent.changeText(field(), 'n');
  expect(field().props.value).toBe('n');
  expect(size()).toBe(before);
});
