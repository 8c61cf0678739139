import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { space } from '../tokens';

interface Props {
  label: string;
  /** Over an amount, beside such a field, or alone in its card: as large as a section's title. */
  large?: boolean;
  /** Marks the label with a star. */
  required?: boolean;
  /** Behind the label, such as "选填". */
  note?: string;
  /** At the end of the line: a link that helps to fill in the field. */
  end?: React.ReactNode;
}

/** What stands above whatever is filled in. */
export function FieldLabel({ label, large, required, note, end }: Props) {
  const { isNarrow } = useScreenSize();
  // There, a long one would take another line for its last letters.
  const kind = large && !(isNarrow && label.length > LONG) ? 'title' : 'body';
  return (
    <View style={styles.line}>
      <AppText strong kind={kind} style={styles.words}>
        {label}
        {required && (
          <AppText strong kind={kind} color="danger">
            {' *'}
          </AppText>
        )}
        {note && <AppText kind="small" color="textSoft">{`  ${note}`}</AppText>}
      </AppText>
      {end}
    </View>
  );
}

/** Letters that have their room on the smallest phone. */
const LONG = 14;

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.s },
  words: { flexShrink: 1 },
});
