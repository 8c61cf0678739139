import { StyleSheet, View } from 'react-native';

import { useAnnouncement } from '../../hooks/useAnnouncement';
import { AppText } from '../base/AppText';
import { Icon } from '../icons/Icon';
import { space } from '../tokens';

interface Props {
  /** What is wrong, in words that help. It takes the place of the hint. */
  error?: string;
  /** The same, of which people were told before: see `useMarks`. */
  mark?: string;
  hint?: string;
  /** By it the field points to what is wrong, for those who hear the page. */
  id?: string;
}

/** The line below a field. */
export function FieldNote({ error, mark, hint, id }: Props) {
  useAnnouncement(error);
  if (error || mark)
    return (
      <View style={styles.error}>
        <View style={styles.icon}>
          <Icon name="alert" size={16} color="danger" strokeWidth={2} />
        </View>
        <AppText id={id} kind="small" color="danger" style={styles.words}>
          {error || mark}
        </AppText>
      </View>
    );
  if (!hint) return null;
  return (
    <AppText kind="small" color="textSoft">
      {hint}
    </AppText>
  );
}

const styles = StyleSheet.create({
  error: { flexDirection: 'row', gap: space.xs },
  icon: { height: 20, justifyContent: 'center' },
  words: { flexShrink: 1 },
});
