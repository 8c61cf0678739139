import { StyleSheet, View } from 'react-native';

import { useScreenReaderAnnouncement } from '../../hooks/useScreenReaderAnnouncement';
import { AppText } from '../base/AppText';
import { Icon } from '../icons/Icon';
import { space } from '../tokens';

interface Props {
  /** Error that is new to the user, so screen readers announce it. */
  error?: string;
  /** Error from `useFieldErrors`. Screen readers don't announce it, because the form has already shown an alert. */
  formError?: string;
  hint?: string;
  /** For the `aria-describedby` of the field: screen readers then read the error with the field. */
  id?: string;
}

/** Shows the error below a field, or the hint if there is no error. */
export function FieldMessage({ error, formError, hint, id }: Props) {
  useScreenReaderAnnouncement(error);
  if (error || formError)
    return (
      <View style={styles.error}>
        <View style={styles.icon}>
          <Icon name="alert" size={16} color="danger" strokeWidth={2} />
        </View>
        <AppText id={id} kind="small" color="danger" style={styles.text}>
          {error || formError}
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
  text: { flexShrink: 1 },
});
