import { StyleSheet, View } from 'react-native';

import { MAX_PHONE_WIDTH } from '../../hooks/useScreenSize';
import { FormScrollView } from '../../platform/view/FormScrollView';
import { AppText } from '../base/AppText';
import { colors, radius, shadow, space } from '../tokens';
import { CloseIconButton } from './CloseButtons';
import { ModalLayer } from './ModalLayer';

interface Props extends Pick<React.ComponentProps<typeof ModalLayer>, 'closesOnBackdropPress'> {
  visible: boolean;
  title: string;
  /** Called when the user presses the cross or goes back. */
  onClose: () => void;
  children: React.ReactNode;
}

/** Card above the dimmed screen, for something that the user must finish or close before going on. */
export function Dialog({ visible, title, onClose, closesOnBackdropPress, children }: Props) {
  return (
    <ModalLayer
      visible={visible}
      kind="card"
      closesOnBackdropPress={closesOnBackdropPress}
      label={title}
      onClose={onClose}
    >
      <View accessibilityViewIsModal style={styles.card}>
        {/* The content can scroll, because the keyboard may leave too little room on a small phone. */}
        <FormScrollView keyboardShouldPersistTaps="handled" bounces={false} contentContainerStyle={styles.content}>
          <View style={styles.header}>
            <AppText kind="title" accessibilityRole="header" style={styles.title}>
              {title}
            </AppText>
            <CloseIconButton />
          </View>
          {children}
        </FormScrollView>
      </View>
    </ModalLayer>
  );
}

const styles = StyleSheet.create({
  card: {
    flexShrink: 1,
    width: '100%',
    maxWidth: MAX_PHONE_WIDTH - 2 * space.xl,
    borderRadius: radius.xl,
    backgroundColor: colors.card,
    ...shadow.float,
  },
  content: { gap: space.l, paddingTop: space.s, paddingHorizontal: space.xl, paddingBottom: space.xl },
  header: { minHeight: 48, flexDirection: 'row', alignItems: 'center', marginBottom: -space.l, marginRight: -space.m },
  title: { flex: 1 },
});
