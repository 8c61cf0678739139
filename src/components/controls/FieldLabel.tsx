import { StyleSheet, View } from 'react-native';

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
export const FieldLabel = ({ label, large, required, note, end }: Props) => (
  <View style={styles.line}>
    <AppText strong kind={large ? 'title' : 'body'} style={styles.words}>
      {label}
      {required && (
        <AppText strong kind={large ? 'title' : 'body'} color="danger">
          {' *'}
        </AppText>
      )}
      {note && <AppText kind="small" color="textSoft">{`  ${note}`}</AppText>}
    </AppText>
    {end}
  </View>
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.s },
  words: { flexShrink: 1 },
});
