/*
 * Renders a poster with both kinds of text and checks that the limit which `HiddenPoster` sets
 * through its context reaches each of them.
 */
import { render } from '@testing-library/react-native';
import { createRef } from 'react';

import { AppText } from '../base/AppText';
import { NumberText } from '../base/NumberText';
import { HiddenPoster } from './HiddenPoster';

test("ignores the phone's font size in posters that are saved to the album", () => {
  const { getByText } = render(
    <HiddenPoster ref={createRef()} width={375}>
      <AppText>Lumora</AppText>
      <NumberText>128</NumberText>
    </HiddenPoster>,
  );
  for (const words of ['Lumora', '128']) {
    // The poster is `aria-hidden`, so the query has to ask for hidden elements.
    expect(getByText(words, { includeHiddenElements: true })).toHaveProp('maxFontSizeMultiplier', 1);
  }
});
