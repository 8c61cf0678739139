import { KeyboardAvoidingView, Modal, ScrollView, StyleSheet, View } from 'react-native';

import { MAX_WIDTH } from '../../hooks/useScreenSize';
import { keyboardBehavior } from '../../platform/keyboard';
import { AppText } from '../base/AppText';
import { IconButton } from '../controls/IconButton';
import { colors, radius, shadow, space } from '../tokens';

interface Props {
  visible: boolean;
  title: string;
  /** By the close button, or the system's back. */
  onClose: () => void;
  children: React.ReactNode;
}

/** A card over the dimmed screen, for one thing that must be done before going on. */
export function Dialog({ visible, title, onClose, children }: Props) {
  return (
    <Modal transparent statusBarTranslucent visible={visible} animationType="fade" onRequestClose={onClose}>
      <KeyboardAvoidingView behavior={keyboardBehavior} style={styles.scrim}>
        <View accessibilityViewIsModal aria-label={title} style={styles.card}>
          {/* Beside the keyboard of a small phone, there may be no room for all of it. */}
          <ScrollView keyboardShouldPersistTaps="handled" bounces={false} contentContainerStyle={styles.content}>
            <View style={styles.head}>
              <AppText kind="title" accessibilityRole="header" style={styles.title}>
                {title}
              </AppText>
              <IconButton name="xguanbi" color="textSoft" label="关闭" style={styles.close} onPress={onClose} />
            </View>
            {children}
          </ScrollView>
        </View>
      </KeyboardAvoidingView>
    </Modal>
  );
}

const styles = StyleSheet.create({
  scrim: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: space.xl, backgroundColor: colors.scrim },
  card: {
    width: '100%',
    maxWidth: MAX_WIDTH - 2 * space.xl,
    maxHeight: '100%',
    borderRadius: radius.xl,
    backgroundColor: colors.card,
    ...shadow.float,
  },
  content: { gap: space.l, padding: space.xl },
  head: { flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1 },
  close: { marginVertical: -space.m, marginRight: -space.m },
});
