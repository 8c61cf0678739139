import { useState } from 'react';
import { ScrollView } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { useScreenSize } from '../../../hooks/useScreenSize';

const LINES = 4;
/** Fits into these lines on every phone. */
const SHORT = 40;
/** Of the screen: the film stays in sight behind a long text. */
const SHARE = 0.4;

/** What an author says of a film. A long text shows its beginning, and the rest when it is pressed. */
export function Caption({ text }: { text: string }) {
  const [isOpen, setOpen] = useState(false);
  const { height } = useScreenSize();
  const words = (
    <AppText kind="lead" color="onAccent" numberOfLines={isOpen ? undefined : LINES}>
      {text}
    </AppText>
  );
  if (text.length <= SHORT && !text.includes('\n')) return words;
  return (
    <Touchable aria-expanded={isOpen} accessibilityLabel={text} onPress={() => setOpen(!isOpen)}>
      {isOpen ? (
        <ScrollView nestedScrollEnabled style={{ maxHeight: height * SHARE }}>
          {words}
        </ScrollView>
      ) : (
        words
      )}
    </Touchable>
  );
}
