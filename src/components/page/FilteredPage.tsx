import { useRef, useState } from 'react';
import {
  ScrollView,
  StyleSheet,
  View,
  type ScrollViewInstance,
  type ScrollViewProps,
  type ViewInstance,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useResultAnnouncement } from '../../hooks/useResultAnnouncement';
import { AppText } from '../base/AppText';
import { Chip, ChipRow } from '../controls/Chip';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { FilterPanel, type Filter } from '../layers/FilterPanel';
import { colors, radius, space } from '../tokens';

interface Props extends Pick<ScrollViewProps, 'refreshControl'> {
  icon: GlyphName;
  title: string;
  filters: Filter[];
  /** How many there are for them, once that is known. */
  count: number | undefined;
  /** Above the list's head; scrolls away with the page. */
  top?: React.ReactNode;
  children: React.ReactNode;
}

/**
 * A white page with a list whose filters stay in sight: a chip for each, which opens the options. With something on top,
 * the list lies over the page's own ground like a sheet, and its title scrolls away.
 */
export function FilteredPage({ icon, title, filters, count, top, refreshControl, children }: Props) {
  const { bottom } = useSafeAreaInsets();
  const page = useRef<ScrollViewInstance>(null);
  const scrolled = useRef(0);
  const [heights, setHeights] = useState({ page: 0, top: 0, head: 0 });
  /** The filter whose panel is open, or will be as soon as the head has reached the top of the page. */
  const [wanted, setWanted] = useState<string>();
  const [open, setOpen] = useState(false);
  const frame = useRef<ViewInstance>(null);
  const [begin, setBegin] = useState(0);
  const [isStuck, setStuck] = useState(false);
  useResultAnnouncement(
    filters.map(({ chosen }) => chosen),
    count,
  );
  const filter = filters.find((each) => each.title === wanted);

  const measure = (part: keyof typeof heights, height: number) => setHeights((old) => ({ ...old, [part]: height }));
  const choose = (chosen: Filter, key: string) => {
    chosen.onChoose(key);
    // Another list begins at its top.
    page.current?.scrollTo({ y: heights.top, animated: false });
  };
  const close = () => {
    setWanted(undefined);
    setOpen(false);
  };
  const show = () => {
    frame.current?.measureInWindow((_x, y) => setBegin(y));
    setOpen(true);
  };
  const press = ({ title: pressed }: Filter) => {
    if (pressed === wanted) return close();
    setWanted(pressed);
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
  const headStyle = [styles.head, isStuck && styles.stuck];
  const head = (
    <>
      {!top && heading}
      <View style={styles.chips}>
        <ChipRow>
          {filters.map((each) => (
            <Chip
              onCard
              key={each.title}
              label={labelOf(each)}
              selected={each === filter || each.chosen !== each.options[0]?.key}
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
        stickyHeaderIndices={STICKY}
        showsVerticalScrollIndicator={false}
        scrollEnabled={!open}
        scrollEventThrottle={16}
        style={styles.fill}
        onLayout={({ nativeEvent }) => measure('page', nativeEvent.layout.height)}
        onScroll={({ nativeEvent }) => {
          scrolled.current = nativeEvent.contentOffset.y;
          setStuck(scrolled.current > heights.top);
          if (!wanted || open || scrolled.current < heights.top - 1) return;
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
        {/* Tall enough for the head to reach the top, however short the list is. */}
        <View style={[styles.list, { minHeight: heights.page - heights.head, paddingBottom: bottom + space.l }]}>
          {children}
        </View>
      </ScrollView>
      {filter && (
        <FilterPanel
          filter={{ ...filter, onChoose: (key) => choose(filter, key) }}
          visible={open}
          top={begin}
          head={<View style={headStyle}>{head}</View>}
          onClose={close}
        />
      )}
    </View>
  );
}

const STICKY = [1];

const labelOf = ({ options, chosen }: Filter) => {
  const option = options.find(({ key }) => key === chosen) ?? options[0];
  return option?.short ?? option?.label ?? '';
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  head: { gap: space.s, paddingTop: space.s, paddingBottom: space.m, backgroundColor: colors.card },
  stuck: { borderBottomWidth: 1, borderBottomColor: colors.line, marginBottom: -1 },
  // Its corners show the ground, also while the list moves under them.
  sheet: { paddingTop: space.m, backgroundColor: colors.homeGround },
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
