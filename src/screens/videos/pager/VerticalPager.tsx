import { useEffect, useRef, useState } from 'react';
import {
  ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
  type ScrollViewInstance,
  type ViewStyle,
} from 'react-native';

import { PagerPage } from '../../../components/base/PagerPage';
import { IconButton } from '../../../components/controls/IconButton';
import { space } from '../../../components/tokens';
import { MAX_PHONE_WIDTH } from '../../../hooks/useScreenSize';

interface Props {
  count: number;
  /** The visible page. To show another list or to jump to another page, set a new `key`. */
  page: number;
  /** Called when half of the next page is visible, so that its video starts before the swipe has ended. */
  onPageChange: (page: number) => void;
  renderPage: (page: number) => React.ReactNode;
}

/** How many pages are rendered before and after the visible one. */
const RENDERED_NEIGHBOURS = 2;

/**
 * Shows one page at a time, and the next one with each vertical swipe. Only pages near the visible one are rendered.
 */
export function VerticalPager({ count, page, onPageChange, renderPage }: Props) {
  const view = useRef<ScrollViewInstance>(null);
  const visiblePage = useRef(page);
  const window = useWindowDimensions();
  const [height, setHeight] = useState(window.height);
  /** This value must not change: phones would jump to the new offset in the middle of a swipe. */
  const [initialOffset] = useState({ x: 0, y: page * height });

  // Scroll back to the visible page when the phone is turned, because the pages then have another height. Don't use
  // `page` here: during a fast swipe, it may be outdated.
  useEffect(() => view.current?.scrollTo({ y: visiblePage.current * height, animated: false }), [height]);

  const isWide = window.width > MAX_PHONE_WIDTH;
  const [hasKeyboardFocus, setHasKeyboardFocus] = useState(false);
  const scrollByPages = (pages: number) => view.current?.scrollTo({ y: (page + pages) * height, animated: true });

  return (
    <>
      <ScrollView
        ref={view}
        pagingEnabled
        showsVerticalScrollIndicator={false}
        scrollEventThrottle={16}
        contentOffset={initialOffset}
        style={styles.pager}
        onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
        onScroll={({ nativeEvent }) => {
          const newPage = Math.round(nativeEvent.contentOffset.y / height);
          if (newPage === visiblePage.current || newPage < 0 || newPage >= count) return;
          visiblePage.current = newPage;
          onPageChange(newPage);
        }}
      >
        {Array.from({ length: count }, (_, index) => (
          // oxlint-disable-next-line react/no-array-index-key -- a page has no id except its index
          <PagerPage key={index} isCurrent={index === page} style={[styles.page, { height }]}>
            {Math.abs(index - page) <= RENDERED_NEIGHBOURS && renderPage(index)}
          </PagerPage>
        ))}
      </ScrollView>
      {/* Buttons for mouse users: a mouse can't swipe, and one step of its wheel doesn't turn a page. On narrow screens, the buttons are only visible to keyboard users. */}
      <View
        pointerEvents={isWide ? 'auto' : 'none'}
        style={[styles.buttons, !isWide && !hasKeyboardFocus && styles.hidden]}
        onFocus={() => setHasKeyboardFocus(true)}
        onBlur={() => setHasKeyboardFocus(false)}
      >
        <IconButton onPicture name="up" label="上一个视频" disabled={page === 0} onPress={() => scrollByPages(-1)} />
        <IconButton
          onPicture
          name="down"
          label="下一个视频"
          disabled={page >= count - 1}
          onPress={() => scrollByPages(1)}
        />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  buttons: { position: 'absolute', left: space.m, top: '40%', gap: space.s },
  hidden: { opacity: 0 },
  // Even after a strong swipe, browsers stop at the next page.
  page: { scrollSnapAlign: 'start', scrollSnapStop: 'always' } as ViewStyle,
  pager: { flex: 1, overscrollBehaviorY: 'contain' } as ViewStyle,
});
