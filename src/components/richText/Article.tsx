import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { space } from '../tokens';
import { RichText } from './RichText';

interface Props {
  title: string;
  /** Shown below the title, such as the category and the date. */
  note?: string;
  html: string;
}

/** A long text with a title, such as an agreement or a help page. Its page needs `background="card"`. */
export function Article({ title, note, html }: Props) {
  const { width } = useScreenSize();
  return (
    <View style={styles.article}>
      <View style={styles.header}>
        <AppText kind="display" accessibilityRole="header">
          {title}
        </AppText>
        {note && (
          <AppText kind="small" color="textSoft">
            {note}
          </AppText>
        )}
      </View>
      <RichText html={html} width={width - 2 * space.l} rightMargin={space.l} />
    </View>
  );
}

const styles = StyleSheet.create({
  article: { gap: space.l },
  header: { gap: space.xs },
});
