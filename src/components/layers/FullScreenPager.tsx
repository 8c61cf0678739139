/*
 * Shows a set of pages over the whole screen, with a back button, a title and an optional count
 * above them. The caller owns the page number: swipes go through the pager and the timer through
 * the effect, but both only ask for a change by `onPageChange`.
 */
import { useEffect } from 'react';
import { Modal, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { IconButton } from '../controls/IconButton';
import { Pager } from '../figures/Pager';
import { colors, space, TOUCH_SIZE } from '../tokens';

interface Props {
  visible: boolean;
  title: string;
  onClose: () => void;
  /**
   * Counted from 0, while the header shows it from 1.
   */
  page: number;
  onPageChange: (page: number) => void;
  /** Goes on by itself after this time. */
  advanceMs?: number;
  /** Tells which of how many is shown. */
  counted?: boolean;
  /**
   * Must be an array, because its length is the number of pages.
   */
  children: React.ReactNode[];
}

/** Pictures that fill the screen, one at a time on a dark ground. */
export function FullScreenPager({ visible, title, onClose, page, onPageChange, advanceMs, counted, children }: Props) {
  const { top, bottom } = useSafeAreaInsets();
  const { width } = useScreenSize();
  const count = children.length;

  // Each timer turns one page, and the new `page` starts the next one, so a swipe also restarts
  // the wait. After the last page comes the first: with three pages, (2 + 1) % 3 = 0. Pass a
  // stable `onPageChange`, since a new function restarts the wait too.
  useEffect(() => {
    if (!visible || !advanceMs || count < 2) return undefined;
    const timer = setTimeout(() => onPageChange((page + 1) % count), advanceMs);
    return () => clearTimeout(timer);
  }, [visible, advanceMs, count, page, onPageChange]);

  return (
    <Modal transparent statusBarTranslucent visible={visible} animationType="fade" onRequestClose={onClose}>
      <View
        accessibilityViewIsModal
        aria-label={title}
        style={[styles.ground, { paddingTop: top, paddingBottom: bottom }]}
      >
        <View style={styles.head}>
          <IconButton name="xfanhui" size={26} color="onDark" label="返回" onPress={onClose} />
          <AppText kind="title" color="onDark" center accessibilityRole="header" style={styles.title}>
            {title}
          </AppText>
          <AppText kind="small" color="onDark" center style={styles.count}>
            {counted && count > 1 ? `${page + 1} / ${count}` : ''}
          </AppText>
        </View>
        <View style={styles.pages}>
          <Pager width={width} page={page} onPageChange={onPageChange}>
            {children}
          </Pager>
        </View>
      </View>
    </Modal>
  );
}

/**
 * The count keeps its width even when its text is empty, so the title doesn't shift.
 */
const styles = StyleSheet.create({
  ground: { flex: 1, backgroundColor: colors.darkroom },
  head: { minHeight: 48, flexDirection: 'row', alignItems: 'center', paddingHorizontal: space.xs },
  title: { flex: 1 },
  count: { width: TOUCH_SIZE },
  pages: { flex: 1, justifyContent: 'center' },
});
