import { useEffect, useState } from 'react';
import { Animated, KeyboardAvoidingView, Modal, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useScreenSize } from '../../hooks/useScreenSize';
import { keyboardBehavior } from '../../platform/keyboard';
import { hasNativeDriver } from '../../platform/nativeDriver';
import { AppText } from '../base/AppText';
import { IconButton } from '../controls/IconButton';
import { colors, radius, shadow, space } from '../tokens';

interface Props {
  visible: boolean;
  onClose: () => void;
  title?: string;
  children: React.ReactNode;
  /** Stays in reach under what scrolls. */
  footer?: React.ReactNode;
  /** Always takes most of the screen, and leaves the scrolling to what is in it. */
  tall?: boolean;
}

/** Comes up from the lower edge with choices; a touch beside it puts it away. */
export function Sheet({ visible, onClose, title, children, footer, tall }: Props) {
  const { bottom } = useSafeAreaInsets();
  const { height } = useScreenSize();
  const [rise] = useState(() => new Animated.Value(0));

  useEffect(() => {
    if (!visible) return;
    rise.setValue(0);
    Animated.spring(rise, { toValue: 1, useNativeDriver: hasNativeDriver, speed: 20, bounciness: 0 }).start();
  }, [visible, rise]);

  const translateY = rise.interpolate({ inputRange: [0, 1], outputRange: [height / 2, 0] });
  return (
    <Modal transparent statusBarTranslucent visible={visible} animationType="fade" onRequestClose={onClose}>
      <KeyboardAvoidingView behavior={keyboardBehavior} style={styles.scrim}>
        <Pressable accessibilityLabel="关闭" style={styles.beside} onPress={onClose} />
        <Animated.View
          accessibilityViewIsModal
          aria-label={title}
          style={[
            styles.sheet,
            { maxHeight: height * 0.85, transform: [{ translateY }] },
            tall && { height: height * 0.8 },
          ]}
        >
          {title && (
            <View style={styles.head}>
              <AppText kind="title" accessibilityRole="header" style={styles.title}>
                {title}
              </AppText>
              <IconButton name="xguanbi" color="textSoft" label="关闭" onPress={onClose} />
            </View>
          )}
          {tall ? (
            <View style={styles.whole}>{children}</View>
          ) : (
            <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
              {children}
            </ScrollView>
          )}
          <View style={[footer ? styles.footer : undefined, { paddingBottom: Math.max(bottom, space.l) }]}>
            {footer}
          </View>
        </Animated.View>
      </KeyboardAvoidingView>
    </Modal>
  );
}

const styles = StyleSheet.create({
  scrim: { flex: 1, backgroundColor: colors.scrim },
  beside: { flex: 1 },
  sheet: {
    flexShrink: 1,
    borderTopLeftRadius: radius.xl,
    borderTopRightRadius: radius.xl,
    backgroundColor: colors.card,
    ...shadow.float,
  },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingTop: space.m,
    paddingLeft: space.xl,
    paddingRight: space.s,
  },
  title: { flex: 1 },
  whole: { flex: 1 },
  content: { paddingHorizontal: space.xl, paddingTop: space.s, paddingBottom: space.s, gap: space.m },
  footer: { paddingTop: space.m, paddingHorizontal: space.xl },
});
