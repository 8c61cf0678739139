/*
 * Shows the home shortcuts as pages of ten icons that the user swipes through, with dots below if
 * there is more than one page. The parent passes the icons, and undefined means that they are
 * still loading, which shows a skeleton of the same layout. The only state is the current page,
 * which the pager changes and the dots display. A tap is handed to openHomeIcon.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { PageDots } from '../../components/figures/PageDots';
import { Pager } from '../../components/figures/Pager';
import { isIconName } from '../../components/icons/iconShapes';
import { IconWithCircle, type PastelColor } from '../../components/icons/IconWithCircle';
import { Skeleton, SkeletonBlock } from '../../components/page/Skeleton';
import { space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import type { ShopHomeIcon } from '../../services/home/homeEntries';
import { openHomeIcon } from './openHomeEntry';

/**
 * Must not exceed the length of CIRCLE_COLORS, because the position on the page selects the
 * colour. An eleventh icon would get none.
 */
const ICONS_ON_PAGE = 10;

/** Ordered so that neighbouring icons have different colours, in rows and in columns. */
const CIRCLE_COLORS: PastelColor[] = [
  'peach',
  'butter',
  'mint',
  'lilac',
  'rose',
  'sky',
  'butter',
  'mint',
  'rose',
  'peach',
];

/** Shows the shortcuts that the server defines, mostly shop categories. */
export function HomeIconGrid({ icons }: { icons: ShopHomeIcon[] | undefined }) {
  const { width: screen, isVeryNarrow } = useScreenSize();
  // The pager needs its width as a number, so this subtracts the grid's horizontal padding on both
  // sides. Change it together with the padding in styles.grid.
  const width = screen - 2 * space.l;
  const [page, setPage] = useState(0);
  // Undefined and empty differ: the skeleton keeps the space free while loading, but a loaded list
  // without icons takes no space at all.
  if (!icons) return <IconGridSkeleton />;
  if (icons.length === 0) return null;
  // Rounds up so that the last page may be partly filled: 23 icons give 3 pages, with the icons 0
  // to 9, 10 to 19 and 20 to 22.
  const pages = Array.from({ length: Math.ceil(icons.length / ICONS_ON_PAGE) }, (_, index) =>
    icons.slice(index * ICONS_ON_PAGE, (index + 1) * ICONS_ON_PAGE),
  );
  // The colours start again on each page, since index counts within the page. An icon name from
  // the server that the app doesn't know is replaced by 'xgouwu', so the shortcut remains usable.
  return (
    <View style={styles.grid}>
      <Pager width={width} page={page} onPageChange={setPage}>
        {pages.map((shown) => (
          <View key={shown[0]?.key} style={styles.page}>
            {shown.map((icon, index) => (
              <Touchable
                key={icon.key}
                accessibilityLabel={icon.label}
                style={[styles.cell, isVeryNarrow && styles.wide]}
                onPress={() => openHomeIcon(icon)}
              >
                <View style={styles.glyph}>
                  <IconWithCircle
                    name={isIconName(icon.icon) ? icon.icon : 'xgouwu'}
                    circleColor={CIRCLE_COLORS[index]}
                  />
                </View>
                <AppText kind="caption" numberOfLines={1}>
                  {icon.label}
                </AppText>
              </Touchable>
            ))}
          </View>
        ))}
      </Pager>
      <View style={styles.dots}>
        {pages.length > 1 && <PageDots count={pages.length} page={page} active={[14, 6]} other={[6, 6]} />}
      </View>
    </View>
  );
}

/**
 * Uses the same page, glyph and dots styles as the real grid, so that the content below hardly
 * moves when the icons arrive. CIRCLE_COLORS only provides the number of placeholders here, and
 * its colours are not used.
 */
const IconGridSkeleton = () => (
  <View style={styles.grid}>
    <Skeleton>
      <View style={styles.page}>
        {CIRCLE_COLORS.map((light, index) => (
          // oxlint-disable-next-line react/no-array-index-key -- all skeletons are alike
          <View key={index} style={styles.cell}>
            <View style={styles.glyph}>
              <SkeletonBlock onPage width={34} height={34} borderRadius={17} />
            </View>
            <View style={styles.word}>
              <SkeletonBlock onPage width={40} height={10} />
            </View>
          </View>
        ))}
      </View>
    </Skeleton>
    <View style={styles.dots} />
  </View>
);

/**
 * A width of 20% puts five icons in a row, so a full page has two rows. With 33% there are three
 * in a row and four rows. The height of dots is reserved even when a single page shows none.
 */
const styles = StyleSheet.create({
  grid: { paddingHorizontal: space.l, paddingTop: space.l },
  page: { flexDirection: 'row', flexWrap: 'wrap', rowGap: space.m },
  cell: { width: '20%', alignItems: 'center', gap: space.xs },
  // Enough room for a label of four characters.
  wide: { width: '33%' },
  glyph: { width: 50, height: 50, alignItems: 'center', justifyContent: 'center' },
  word: { height: 16, justifyContent: 'center' },
  dots: { height: 22, justifyContent: 'center' },
});
