/*
 * Checks that the growth limit of 1, which `Poster` sets around its children, reaches an `AppText`
 * as well as a `Figure`.
 */
import { render } from '@testing-library/react-native';
import { createRef } from 'react';

import { AppText } from '../base/AppText';
import { Figure } from '../base/Figure';
import { Poster } from './Poster';

test('what the album gets has the same words in the same places, however large they are on the phone', () => {
  const { getByText } = render(
    <Poster ref={createRef()} width={375}>
      <AppText>Lumora</AppText>
      <Figure>128</Figure>
    </Poster>,
  );
  for (const words of ['Lumora', '128']) {
    // `Poster` is `aria-hidden`, so its words are found only among hidden elements.
    expect(getByText(words, { includeHiddenElements: true })).toHaveProp('maxFontSizeMultiplier', 1);
  }
});
