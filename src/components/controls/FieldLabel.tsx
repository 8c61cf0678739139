import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { space } from '../tokens';

interface Props {
  label: string;
  /**
   * Uses the font size of a section title. Set it for an amount, for a field next to an amount, or for the only field
   * of a card.
   */
  large?: boolean;
  /** Marks the label with a star. The form itself must check that the field is filled in. */
  required?: boolean;
  /** Small grey text after the label, such as "选填" (optional). */
  note?: string;
  /** Shown at the right end of the line, such as a link that helps to fill in the field. */
  endContent?: React.ReactNode;
}

export function FieldLabel({ label, large, required, note, endContent }: Props) {
  const { isNarrow } = useScreenSize();
  // Show a long label in the normal size on a narrow phone: it would wrap in the large font.
  const kind = large && !(isNarrow && label.length > MAX_LARGE_LABEL_LENGTH) ? 'title' : 'body';
  return (
    <View style={styles.line}>
      <AppText strong kind={kind} style={styles.text}>
        {label}
        {required && (
          <AppText strong kind={kind} color="danger">
            {' *'}
          </AppText>
        )}
        {note && <AppText kind="small" color="textSoft">{`  ${note}`}</AppText>}
      </AppText>
      {endContent}
    </View>
  );
}

/** A large label with more characters than this wouldn't fit in one line on the smallest phone. */
const MAX_LARGE_LABEL_LENGTH = 14;

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.s },
  text: { flexShrink: 1 },
});
