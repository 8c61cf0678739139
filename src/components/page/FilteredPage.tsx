import { useRef, useState } from 'react';
import {
  ScrollView,
  StyleSheet,
  View,
  type ScrollViewInstance,
  type ScrollViewProps,
  type ViewInstance,
  type ViewStyle,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useResultCountAnnouncement } from '../../hooks/useResultCountAnnouncement';
import { AppText } from '../base/AppText';
import { Chip, ChipRow } from '../controls/Chip';
import { Icon } from '../icons/Icon';
import type { IconName } from '../icons/iconShapes';
import { useDoubleTapGuard } from '../layers/DoubleTapShield';
import { FilterPanel, type Filter } from '../layers/FilterPanel';
import { colors, radius, space } from '../tokens';

interface Props extends Pick<ScrollViewProps, 'refreshControl'> {
  icon: IconName;
  title: string;
  filters: Filter[];
  /** Number of results for the selected filters. Undefined until it is known. */
  count: number | undefined;
  /** Content above the list, which scrolls away. */
  top?: React.ReactNode;
  children: React.ReactNode;
}

/**
 * Page with a list and a chip for each filter, which opens a `FilterPanel`. The chips stay visible while the list
 * scrolls.
 *
 * With `top`, the list looks like a sheet above the page's background, and its title scrolls away.
 */
export function FilteredPage({ icon, title, filters, count, top, refreshControl, children }: Props) {
  const { bottom } = useSafeAreaInsets();
  const page = useRef<ScrollViewInstance>(null);
  const scrolled = useRef(0);
  const [heights, setHeights] = useState({ page: 0, top: 0, head: 0 });
  /** The filter whose panel is open, or opens as soon as the chips have scrolled to the top of the page. */
  const [selectedTitle, setSelectedTitle] = useState<string>();
  // Ignore the second tap of a double tap on a chip or an option: by then, a shop may be at this spot.
  useDoubleTapGuard(selectedTitle);
  const [open, setOpen] = useState(false);
  const frame = useRef<ViewInstance>(null);
  const [pageTop, setPageTop] = useState(0);
  const [isStuck, setStuck] = useState(false);
  useResultCountAnnouncement(
    filters.map(({ selectedKey }) => selectedKey),
    count,
  );
  const filter = filters.find((each) => each.title === selectedTitle);

  const measure = (part: keyof typeof heights, height: number) => setHeights((old) => ({ ...old, [part]: height }));
  const choose = (chosen: Filter, key: string) => {
    chosen.onSelect(key);
    // Scroll to the beginning of the new list.
    page.current?.scrollTo({ y: heights.top, animated: false });
  };
  const close = () => {
    setSelectedTitle(undefined);
    setOpen(false);
  };
  const show = () => {
    frame.current?.measureInWindow((_x, y) => setPageTop(y));
    setOpen(true);
  };
  const press = ({ title: pressed }: Filter) => {
    if (pressed === selectedTitle) return close();
    setSelectedTitle(pressed);
    if (scrolled.current >= heights.top - 1) show();
    else page.current?.scrollTo({ y: heights.top });
  };

  const heading = (
    <View style={styles.title}>
      <Icon name={icon} size={20} color="accent" strokeWidth={2} />
      <AppText kind="heading" accessibilityRole="header" numberOfLines={1} style={styles.name}>
        {title}
      </AppText>
    </View>
  );
  const headStyle = [styles.header, isStuck && styles.stuck];
  const head = (
    <>
      {!top && heading}
      <View style={styles.chips}>
        <ChipRow>
          {filters.map((each) => (
            <Chip
              onCard
              key={each.title}
              label={chipLabelOf(each)}
              selected={each === filter || each.selectedKey !== each.options[0]?.key}
              icon={each === filter ? 'up' : 'down'}
              onPress={() => press(each)}
            />
          ))}
        </ChipRow>
      </View>
    </>
  );

  return (
    <View ref={frame} style={styles.fill}>
      <ScrollView
        ref={page}
        refreshControl={refreshControl}
        stickyHeaderIndices={STICKY_CHILD}
        showsVerticalScrollIndicator={false}
        scrollEnabled={!open}
        scrollEventThrottle={16}
        style={styles.page}
        onLayout={({ nativeEvent }) => measure('page', nativeEvent.layout.height)}
        onScroll={({ nativeEvent }) => {
          scrolled.current = nativeEvent.contentOffset.y;
          setStuck(scrolled.current > heights.top);
          if (!selectedTitle || open || scrolled.current < heights.top - 1) return;
          page.current?.scrollTo({ y: heights.top, animated: false });
          show();
        }}
      >
        <View onLayout={({ nativeEvent }) => measure('top', nativeEvent.layout.height)}>
          {top}
          {top && (
            <View style={styles.sheet}>
              <View style={styles.edge} />
              {heading}
            </View>
          )}
        </View>
        <View style={headStyle} onLayout={({ nativeEvent }) => measure('head', nativeEvent.layout.height)}>
          {head}
        </View>
        {/* High enough for the chips to reach the top of the page, even if the list is short. */}
        <View style={[styles.list, { minHeight: heights.page - heights.head, paddingBottom: bottom + space.l }]}>
          {children}
        </View>
      </ScrollView>
      {filter && (
        <FilterPanel
          filter={{ ...filter, onSelect: (key) => choose(filter, key) }}
          visible={open}
          top={pageTop}
          header={<View style={headStyle}>{head}</View>}
          onClose={close}
        />
      )}
    </View>
  );
}

const STICKY_CHILD = [1];

const chipLabelOf = ({ options, selectedKey }: Filter) => {
  const option = options.find(({ key }) => key === selectedKey) ?? options[0];
  return option?.shortLabel ?? option?.label ?? '';
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  // Browsers would scroll to keep a shop in place that the old and the new list have in common.
  page: { flex: 1, overflowAnchor: 'none' } as ViewStyle,
  header: { gap: space.s, paddingTop: space.s, paddingBottom: space.m, backgroundColor: colors.card },
  stuck: { borderBottomWidth: 1, borderBottomColor: colors.line, marginBottom: -1 },
  // The page's background, which is visible behind the rounded corners of the list.
  sheet: { paddingTop: space.m, backgroundColor: colors.homeBackground },
  edge: {
    ...StyleSheet.absoluteFill,
    borderTopLeftRadius: radius.xl,
    borderTopRightRadius: radius.xl,
    backgroundColor: colors.card,
  },
  title: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingHorizontal: space.l },
  name: { flexShrink: 1 },
  chips: { paddingHorizontal: space.l },
  list: { paddingHorizontal: space.l, paddingTop: space.xs, backgroundColor: colors.card },
});
