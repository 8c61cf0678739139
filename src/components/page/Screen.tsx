import { ScrollView, StyleSheet, View, type ScrollViewProps } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AboveKeyboard } from '../../platform/view/AboveKeyboard';
import { colors, space, type Color } from '../tokens';

interface Props extends Pick<ScrollViewProps, 'refreshControl' | 'onScroll'> {
  children: React.ReactNode;
  header?: React.ReactNode;
  /** Stays at the lower edge while the page scrolls: the next step and what it costs. */
  footer?: React.ReactNode;
  /** Off for a page whose list scrolls by itself. */
  scroll?: boolean;
  ground?: Color;
  /** What is on it reaches from edge to edge, also under the status bar: a photo, parts of a page with their own grounds. */
  flush?: boolean;
  /** To scroll it. */
  page?: React.Ref<ScrollView>;
}

/** The frame of a page: header, content with the usual margins, and what stays at the lower edge. */
export function Screen({
  children,
  header,
  footer,
  scroll = true,
  ground = 'background',
  flush,
  page,
  refreshControl,
  onScroll,
}: Props) {
  const { bottom } = useSafeAreaInsets();
  return (
    <AboveKeyboard style={[styles.screen, { backgroundColor: colors[ground] }]}>
      {header}
      {scroll ? (
        <ScrollView
          ref={page}
          refreshControl={refreshControl}
          onScroll={onScroll}
          scrollEventThrottle={16}
          keyboardShouldPersistTaps="handled"
          style={styles.fill}
          contentContainerStyle={[
            styles.content,
            flush && styles.flush,
            { paddingBottom: footer ? space.l : bottom + space.xxl },
          ]}
        >
          {children}
        </ScrollView>
      ) : (
        <View style={styles.fill}>{children}</View>
      )}
      {footer && <View style={[styles.footer, { paddingBottom: Math.max(bottom, space.m) }]}>{footer}</View>}
    </AboveKeyboard>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  fill: { flex: 1 },
  content: { flexGrow: 1, gap: space.l, paddingTop: space.s, paddingHorizontal: space.l },
  flush: { gap: 0, paddingTop: 0, paddingHorizontal: 0 },
  footer: {
    paddingTop: space.m,
    paddingHorizontal: space.l,
    backgroundColor: colors.card,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.line,
  },
});
