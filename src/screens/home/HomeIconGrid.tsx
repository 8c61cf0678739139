import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/AppText';
import { isGlyphName } from '../../components/icons/glyphs';
import { Icon } from '../../components/icons/Icon';
import { Dots, Pager } from '../../components/Pager';
import { colors, radius, space } from '../../components/tokens';
import { Touchable } from '../../components/Touchable';
import { useScreenSize } from '../../components/useScreenSize';
import type { ShopHomeIcon } from './homeEntries';
import { openHomeIcon } from './openHomeEntry';

const ICONS_ON_PAGE = 10;
const IN_ROW = 5;

/** The ways into the app that the platform chose: shop categories above all. */
export function HomeIconGrid({ icons }: { icons: ShopHomeIcon[] }) {
  const width = useScreenSize().width - 2 * space.l;
  const [page, setPage] = useState(0);
  const pages = Array.from({ length: Math.ceil(icons.length / ICONS_ON_PAGE) }, (_, index) =>
    icons.slice(index * ICONS_ON_PAGE, (index + 1) * ICONS_ON_PAGE),
  );
  return (
    <View style={styles.grid}>
      <Pager width={width} page={page} onPageChange={setPage}>
        {pages.map((shown) => (
          <View key={shown[0]?.key} style={styles.page}>
            {shown.map((icon) => (
              <Touchable
                key={icon.key}
                accessibilityLabel={icon.label}
                style={[styles.cell, { width: width / IN_ROW }]}
                onPress={() => openHomeIcon(icon)}
              >
                <View style={styles.glyph}>
                  <Icon name={isGlyphName(icon.icon) ? icon.icon : 'xgouwu'} size={34} color="accent" strokeWidth={1.5} />
                </View>
                <AppText numberOfLines={1} style={styles.label}>
                  {icon.label}
                </AppText>
              </Touchable>
            ))}
          </View>
        ))}
      </Pager>
      {pages.length > 1 && <Dots count={pages.length} page={page} onPageChange={setPage} />}
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { gap: space.s, paddingHorizontal: space.l, paddingTop: space.m },
  page: { flexDirection: 'row', flexWrap: 'wrap', rowGap: space.s },
  cell: { alignItems: 'center' },
  glyph: {
    width: 50,
    height: 50,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: space.xs,
    borderRadius: radius.l,
    backgroundColor: colors.accentSoft,
  },
  label: { fontSize: 12, lineHeight: 17 },
});
