import { useState } from 'react';
import { ScrollView } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { useScreenSize } from '../../../hooks/useScreenSize';

const COLLAPSED_LINES = 4;
/** Texts up to this length fit into the visible lines on every phone. */
const MAX_SHORT_LENGTH = 40;
/** Maximum height of the text, as a share of the screen's height, so that the video stays visible behind it. */
const MAX_SCREEN_SHARE = 0.4;

/** The author's text about a video. A long text is collapsed until the user presses it. */
export function Caption({ text }: { text: string }) {
  const [isExpanded, setExpanded] = useState(false);
  const { height } = useScreenSize();
  const words = (
    <AppText kind="lead" color="onAccent" numberOfLines={isExpanded ? undefined : COLLAPSED_LINES}>
      {text}
    </AppText>
  );
  if (text.length <= MAX_SHORT_LENGTH && !text.includes('\n')) return words;
  return (
    <Touchable aria-expanded={isExpanded} accessibilityLabel={text} onPress={() => setExpanded(!isExpanded)}>
      {isExpanded ? (
        <ScrollView nestedScrollEnabled style={{ maxHeight: height * MAX_SCREEN_SHARE }}>
          {words}
        </ScrollView>
      ) : (
        words
      )}
    </Touchable>
  );
}
