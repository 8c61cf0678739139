import { useEffect, useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { Touchable } from '../base/Touchable';
import { colors, radius, space } from '../tokens';

interface Props {
  /** How wide each page is. */
  width: number;
  page: number;
  onPageChange: (page: number) => void;
  /** Off while a finger has something else to move. */
  scrollEnabled?: boolean;
  children: React.ReactNode[];
}

/** Pages side by side, moved one at a time by the finger or from outside. */
export function Pager({ width, page, onPageChange, scrollEnabled, children }: Props) {
  const view = useRef<ScrollView>(null);
  /** Nothing is shown before the pager has gone to its first page, which it does at once. */
  const shown = useRef<number>(undefined);

  useEffect(() => {
    if (shown.current === page) return;
    view.current?.scrollTo({ x: page * width, animated: shown.current !== undefined });
    shown.current = page;
  }, [page, width]);

  return (
    <ScrollView
      ref={view}
      horizontal
      pagingEnabled
      scrollEnabled={scrollEnabled}
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={32}
      contentOffset={{ x: page * width, y: 0 }}
      style={{ width }}
      onScroll={({ nativeEvent }) => {
        const reached = Math.round(nativeEvent.contentOffset.x / width);
        if (reached === shown.current || reached < 0 || reached >= children.length) return;
        shown.current = reached;
        onPageChange(reached);
      }}
    >
      {children.map((child, index) => (
        // oxlint-disable-next-line react/no-array-index-key -- a page is its place in the row
        <View key={index} style={{ width }}>
          {child}
        </View>
      ))}
    </ScrollView>
  );
}

interface DotsProps extends Pick<Props, 'page' | 'onPageChange'> {
  count: number;
  /** Over a picture the dots are white. */
  onPicture?: boolean;
}

/** Which page is shown; a press on a dot goes to its page. */
export function Dots({ count, page, onPageChange, onPicture }: DotsProps) {
  const look = onPicture ? LOOKS.picture : LOOKS.page;
  return (
    <View style={styles.dots}>
      {Array.from({ length: count }, (_, index) => (
        <Touchable
          key={index}
          accessibilityLabel={`第 ${index + 1} 页`}
          aria-selected={index === page}
          drawnSize={20}
          style={[styles.dot, look.other, index === page && look.active]}
          onPress={() => onPageChange(index)}
        />
      ))}
    </View>
  );
}

const LOOKS = {
  page: {
    other: { width: 6, height: 6, backgroundColor: colors.line },
    active: { width: 14, backgroundColor: colors.accent },
  },
  picture: {
    other: { width: 12, height: 6, backgroundColor: colors.onDark, opacity: 0.5 },
    active: { width: 24, height: 8, opacity: 1 },
  },
};

const styles = StyleSheet.create({
  dots: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.xs + space.xxs },
  dot: { borderRadius: radius.full },
});
