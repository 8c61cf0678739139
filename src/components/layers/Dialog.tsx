import { StyleSheet, View } from 'react-native';

import { MAX_WIDTH } from '../../hooks/useScreenSize';
import { FormScroll } from '../../platform/view/FormScroll';
import { AppText } from '../base/AppText';
import { colors, radius, shadow, space } from '../tokens';
import { CloseCross } from './CloseButton';
import { Layer } from './Layer';

interface Props extends Pick<React.ComponentProps<typeof Layer>, 'closesBeside'> {
  visible: boolean;
  title: string;
  /** By the close button, or the system's back. */
  onClose: () => void;
  children: React.ReactNode;
}

/** A card over the dimmed screen, for one thing that must be done before going on. */
export function Dialog({ visible, title, onClose, closesBeside, children }: Props) {
  return (
    <Layer visible={visible} kind="card" closesBeside={closesBeside} label={title} onClose={onClose}>
      <View accessibilityViewIsModal style={styles.card}>
        {/* Beside the keyboard of a small phone, there may be no room for all of it. */}
        <FormScroll keyboardShouldPersistTaps="handled" bounces={false} contentContainerStyle={styles.content}>
          <View style={styles.head}>
            <AppText kind="title" accessibilityRole="header" style={styles.title}>
              {title}
            </AppText>
            <CloseCross />
          </View>
          {children}
        </FormScroll>
      </View>
    </Layer>
  );
}

const styles = StyleSheet.create({
  card: {
    flexShrink: 1,
    width: '100%',
    maxWidth: MAX_WIDTH - 2 * space.xl,
    borderRadius: radius.xl,
    backgroundColor: colors.card,
    ...shadow.float,
  },
  content: { gap: space.l, paddingTop: space.s, paddingHorizontal: space.xl, paddingBottom: space.xl },
  head: { minHeight: 48, flexDirection: 'row', alignItems: 'center', marginBottom: -space.l, marginRight: -space.m },
  title: { flex: 1 },
});
