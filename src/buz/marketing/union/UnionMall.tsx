/*
 * Builds the mall page from a banner carousel, two fixed figures, an entry to the selection page,
 * a search field, quick filters and the matching product cards. The search text and the filter key
 * are the page's only state, and the product list is worked out from both on each render, so it
 * can't get out of step with them. Pressing a card shows an alert with the product's ID, while the
 * large entry navigates to `UnionSelect`. The cards get no `onSelect` here, so they have no
 * selection button.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { NumberText } from '../../../components/base/NumberText';
import { Touchable } from '../../../components/base/Touchable';
import { Chip, ChipRow } from '../../../components/controls/Chip';
import { SearchField } from '../../../components/controls/SearchField';
import { Amount } from '../../../components/figures/Amount';
import { Carousel } from '../../../components/figures/Carousel';
import { Icon } from '../../../components/icons/Icon';
import { EmptyState } from '../../../components/page/PageState';
import { colors, radius, space } from '../../../components/tokens';
import { useResultCountAnnouncement } from '../../../hooks/useResultCountAnnouncement';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { presentAlert } from '../../../platform/alerts/alert';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { DarkCard } from '../../common/DarkCard';
import { SampleDataPage } from '../SampleDataPage';
import { ProductCard } from './ProductCard';
import { filterSampleUnionProducts, QUICK_FILTERS, SAMPLE_PRODUCTS } from './products';

/**
 * `Banners` uses each title as the React key of its slide, so the titles must differ from each
 * other.
 */
const BANNERS = ['联盟好货，一件代发', '新厂入驻，佣金翻倍', '冬日暖饮专场'];
/**
 * A fixed figure that isn't counted from `SAMPLE_PRODUCTS`, so searching and filtering don't
 * change it.
 */
const GOODS_COUNT = 28;
const SALES_TODAY = 1286.5;

/** Products of factories that merchants can promote for a commission, with sample data. */
export function UnionMall() {
  const { navigate } = useAppNavigation();
  const [searchText, setSearchText] = useState('');
  // Holds the `key` of a quick filter. It decides both which chip is highlighted and which
  // products are found.
  const [filter, setFilter] = useState('all');
  const products = filterSampleUnionProducts(SAMPLE_PRODUCTS, { filter, searchText });
  // Gets the same two values as the filter call above. A further search criterion has to be added
  // to both calls.
  useResultCountAnnouncement([filter, searchText], products.length);
  return (
    <SampleDataPage title="联盟商城">
      <Banners />
      <View style={styles.figures}>
        <Card style={styles.figure}>
          <NumberText size="m">{GOODS_COUNT}</NumberText>
          <AppText kind="small" color="textSoft">
            带货商品数量
          </AppText>
        </Card>
        <Card style={styles.figure}>
          <Amount size="m" color="accentText" value={SALES_TODAY} />
          <AppText kind="small" color="textSoft">
            今日业绩
          </AppText>
        </Card>
      </View>
      <Touchable
        accessibilityLabel="去选品中心"
        pressEffect="shrink"
        style={styles.entry}
        onPress={() => navigate('UnionSelect')}
      >
        <Icon name="xshoucang" size={26} color="onAccent" />
        <View style={styles.words}>
          <AppText kind="button" color="onAccent">
            去选品中心
          </AppText>
          <AppText kind="small" color="onAccent">
            精选商品，轻松带货
          </AppText>
        </View>
        <Icon name="xyoujiantou" size={20} color="onAccent" />
      </Touchable>
      <View style={styles.search}>
        <SearchField
          background="card"
          placeholder="搜索商品、工厂名称"
          value={searchText}
          onChangeText={setSearchText}
        />
      </View>
      <ChipRow>
        {QUICK_FILTERS.map(({ key, label }) => (
          <Chip key={key} label={label} selected={key === filter} onPress={() => setFilter(key)} />
        ))}
      </ChipRow>
      {products.length === 0 && <EmptyState title={searchText ? '未找到相关商品' : '暂无商品'} />}
      {products.map((product) => (
        <ProductCard
          key={product.id}
          product={product}
          onPress={() => presentAlert('商品详情', `商品ID: ${product.id}`)}
        />
      ))}
    </SampleDataPage>
  );
}

/**
 * Shows one slide for each title. The carousel and its slides take their width from the same
 * `size`, so a slide fills the carousel exactly.
 */
function Banners() {
  const { width } = useScreenSize();
  // Subtracts `space.l` once for each side of the screen. If that were 16, a screen 390 wide would
  // give slides 358 wide.
  const size = { width: width - 2 * space.l, height: 132 };
  return (
    <Carousel width={size.width} dots={{ hasDarkBackground: true, bottom: space.s }}>
      {BANNERS.map((title) => (
        <DarkCard key={title} style={[styles.banner, size]}>
          <AppText kind="heading" color="onInk">
            {title}
          </AppText>
        </DarkCard>
      ))}
    </Carousel>
  );
}

/**
 * The two figures share a row while it has room for 130 each plus the gap, and go below each other
 * otherwise. `flexGrow` lets them fill the row in both cases.
 */
const styles = StyleSheet.create({
  banner: { justifyContent: 'center' },
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m },
  figure: { flexGrow: 1, flexBasis: 130 },
  entry: {
    minHeight: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.accentText,
  },
  words: { flex: 1 },
  search: { flexDirection: 'row' },
});
