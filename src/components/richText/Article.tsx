import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { space } from '../tokens';
import { RichText } from './RichText';

interface Props {
  title: string;
  /** Where it belongs and how old it is. */
  note?: string;
  html: string;
}

/** A text to be read from top to bottom: an agreement, a rule, an answer. Its page is white: `ground="card"`. */
export function Article({ title, note, html }: Props) {
  const { width } = useScreenSize();
  return (
    <View style={styles.article}>
      <View style={styles.head}>
        <AppText kind="display" accessibilityRole="header">
          {title}
        </AppText>
        {note && (
          <AppText kind="small" color="textSoft">
            {note}
          </AppText>
        )}
      </View>
      <RichText html={html} width={width - 2 * space.l} margin={space.l} />
    </View>
  );
}

const styles = StyleSheet.create({
  article: { gap: space.l },
  head: { gap: space.xs },
});
