import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View, type ScrollViewProps } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '../base/AppText';
import { Chip } from '../controls/Chip';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { FilterPanel, type Filter } from '../layers/FilterPanel';
import { colors, space } from '../tokens';

interface Props extends Pick<ScrollViewProps, 'refreshControl'> {
  icon: GlyphName;
  title: string;
  filters: Filter[];
  /** Above the list's head; scrolls away with the page. */
  top?: React.ReactNode;
  children: React.ReactNode;
}

/** A page with a list whose head stays in sight: its title and a chip for each filter, which opens the options. */
export function FilteredPage({ icon, title, filters, top, refreshControl, children }: Props) {
  const { bottom } = useSafeAreaInsets();
  const page = useRef<ScrollView>(null);
  const scrolled = useRef(0);
  const [heights, setHeights] = useState({ page: 0, top: 0, head: 0 });
  /** The filter whose panel is open, or will be as soon as the head has reached the top of the page. */
  const [wanted, setWanted] = useState<string>();
  const [open, setOpen] = useState(false);
  const filter = filters.find((each) => each.title === wanted);

  const measure = (part: keyof typeof heights, height: number) => setHeights((old) => ({ ...old, [part]: height }));
  const close = () => {
    setWanted(undefined);
    setOpen(false);
  };
  const press = ({ title: pressed }: Filter) => {
    if (pressed === wanted) return close();
    setWanted(pressed);
    if (scrolled.current >= heights.top - 1) setOpen(true);
    else page.current?.scrollTo({ y: heights.top });
  };

  return (
    <View style={styles.fill}>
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
          if (!wanted || open || scrolled.current < heights.top - 1) return;
          page.current?.scrollTo({ y: heights.top, animated: false });
          setOpen(true);
        }}
      >
        <View onLayout={({ nativeEvent }) => measure('top', nativeEvent.layout.height)}>{top}</View>
        <View style={styles.head} onLayout={({ nativeEvent }) => measure('head', nativeEvent.layout.height)}>
          <View style={styles.title}>
            <Icon name={icon} size={20} color="accent" />
            <AppText kind="title" accessibilityRole="header" numberOfLines={1}>
              {title}
            </AppText>
          </View>
          <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.chips}>
            {filters.map((each) => (
              <Chip
                key={each.title}
                label={labelOf(each)}
                selected={each.chosen !== each.options[0]?.key}
                icon="down"
                onPress={() => press(each)}
              />
            ))}
          </ScrollView>
        </View>
        {/* Tall enough for the head to reach the top, however short the list is. */}
        <View style={[styles.list, { minHeight: heights.page - heights.head, paddingBottom: bottom + space.l }]}>
          {children}
        </View>
      </ScrollView>
      {open && filter && <FilterPanel filter={filter} top={heights.head} onClose={close} />}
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
  head: { gap: space.s, paddingTop: space.m, paddingBottom: space.s, backgroundColor: colors.background },
  title: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingHorizontal: space.l },
  chips: { gap: space.s, paddingHorizontal: space.l },
  list: { paddingHorizontal: space.l, paddingTop: space.xs },
});
