import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Dots, Pager } from '../../components/figures/Pager';
import { isGlyphName } from '../../components/icons/glyphs';
import { IconCell } from '../../components/lists/IconCell';
import { space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import type { ShopHomeIcon } from '../../services/homeEntries';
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
              <IconCell
                key={icon.key}
                icon={isGlyphName(icon.icon) ? icon.icon : 'xgouwu'}
                label={icon.label}
                inRow={IN_ROW}
                size={34}
                onPress={() => openHomeIcon(icon)}
              />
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
});
