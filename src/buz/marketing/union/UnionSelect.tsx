/*
 * Offers two views of one product list: a grid for browsing and a list of the selected products.
 * The list is a copy of the sample data in state, and the `isSelected` flag of each product is the
 * only record of the selection. The products found and the products selected are both derived from
 * it on each render, so a press on a card updates the grid, the list and the count in the tab
 * together. In the grid, a press takes effect at once, while removing a product from the selected
 * list needs a confirmation first.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Chip, ChipRow } from '../../../components/controls/Chip';
import { IconButton } from '../../../components/controls/IconButton';
import { SearchField } from '../../../components/controls/SearchField';
import { Tabs } from '../../../components/controls/Tabs';
import { Sheet } from '../../../components/layers/Sheet';
import { Grid } from '../../../components/lists/Grid';
import { IconGridCell } from '../../../components/lists/IconGridCell';
import { EmptyState } from '../../../components/page/PageState';
import { space } from '../../../components/tokens';
import { useResultCountAnnouncement } from '../../../hooks/useResultCountAnnouncement';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import type { UnionProduct } from '../../../services/navigation/routeRecords';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { SampleDataPage } from '../SampleDataPage';
import { ProductCard } from './ProductCard';
import { PRODUCT_CATEGORIES } from './productCategories';
import { filterSampleUnionProducts, QUICK_FILTERS, SAMPLE_PRODUCTS } from './products';

/**
 * IDs of sample products that are already selected when the page opens. An ID without a matching
 * product has no effect.
 */
const INITIALLY_SELECTED_IDS = ['1', '4'];

/** Lets the merchant select products to promote. The selection is lost when the page is closed. */
export function UnionSelect() {
  const { navigate } = useAppNavigation();
  const [mode, setMode] = useState<'browse' | 'selected'>('browse');
  const [searchText, setSearchText] = useState('');
  const [filter, setFilter] = useState('all');
  // Holds an `id` from `PRODUCT_CATEGORIES`, and is separate from `filter`, which holds the key of
  // a quick filter. Any value but `all` gives the category button the accent colour.
  const [category, setCategory] = useState('all');
  const [isCategorySheetOpen, setCategorySheetOpen] = useState(false);
  // The function runs on the first render only, so later renders don't reset the selection.
  // Spreading each product makes a copy, which keeps the flags out of `SAMPLE_PRODUCTS`, a list
  // that `UnionMall` uses, too.
  const [products, setProducts] = useState(() =>
    SAMPLE_PRODUCTS.map((product) => ({ ...product, isSelected: INITIALLY_SELECTED_IDS.includes(product.id) })),
  );
  // Searches the copies in state instead of `SAMPLE_PRODUCTS`, because the cards need the current
  // flags.
  const found = filterSampleUnionProducts(products, { filter, searchText, productCategory: category });
  useResultCountAnnouncement([filter, searchText, category], found.length);
  // Ignores the search text, the quick filter and the category, so the tab's count and the
  // selected list cover the whole selection.
  const selected = products.filter(({ isSelected }) => isSelected);

  // Flips the flag of one product and tells the merchant. The update starts from the latest list
  // and replaces only the matching object. The message uses the flag from before the change:
  // product "1" starts as selected, so its first press shows "已取消选品". Without an `origin`
  // argument, each call creates a new one.
  const handleSelectProduct = ({ id, name, isSelected }: UnionProduct, origin = createDialogOrigin()) => {
    setProducts((all) => all.map((each) => (each.id === id ? { ...each, isSelected: !isSelected } : each)));
    showAlert(origin, '提示', `${isSelected ? '已取消选品' : '选品成功'}：${name}`, [{ text: '确定' }]);
  };
  // Creates the origin before waiting for the answer and passes it on, so the question and the
  // message after it share the origin of this press. If the merchant declines, nothing changes.
  const handleRemoveSelected = async (product: UnionProduct) => {
    const origin = createDialogOrigin();
    const question = `确定要取消选品"${product.name}"吗？`;
    if (await showConfirm(origin, '取消选品', question, { no: '取消', isDestructive: true }))
      handleSelectProduct(product, origin);
  };
  // Returns a press handler instead of navigating right away, so it can be called while rendering.
  // The product is passed with its current flag, from which the details page sets its button.
  const openProduct = (product: UnionProduct) => () => navigate('UnionProductDetail', { product });

  return (
    <SampleDataPage title="联盟选品">
      <View style={styles.search}>
        <IconButton
          name="xfenlei"
          color={category === 'all' ? 'textSoft' : 'accentText'}
          label={`商品分类，${PRODUCT_CATEGORIES.find(({ id }) => id === category)?.label}`}
          onPress={() => setCategorySheetOpen(true)}
        />
        <SearchField
          background="card"
          placeholder="搜索商品、工厂名称"
          value={searchText}
          onChangeText={setSearchText}
        />
      </View>
      <Tabs
        tabs={[
          { key: 'browse', label: '选品中心' },
          { key: 'selected', label: '我的选品', count: selected.length },
        ]}
        selectedKey={mode}
        onSelect={setMode}
      />
      {mode === 'browse' && (
        <ChipRow>
          {QUICK_FILTERS.map(({ key, label }) => (
            <Chip key={key} label={label} selected={key === filter} onPress={() => setFilter(key)} />
          ))}
        </ChipRow>
      )}
      {mode === 'browse' && found.length === 0 && <EmptyState title={searchText ? '未找到相关商品' : '暂无商品'} />}
      {mode === 'browse' && (
        <Grid columns={2}>
          {found.map((product) => (
            <ProductCard
              key={product.id}
              isVertical
              product={product}
              onPress={openProduct(product)}
              onSelect={() => handleSelectProduct(product)}
            />
          ))}
        </Grid>
      )}
      {mode === 'selected' && selected.length === 0 && (
        <EmptyState title="暂无已选商品" hint="在选品中心选择商品进行推广" />
      )}
      {mode === 'selected' &&
        selected.map((product) => (
          <ProductCard
            key={product.id}
            product={product}
            onPress={openProduct(product)}
            onSelect={() => void handleRemoveSelected(product)}
          />
        ))}
      <Sheet visible={isCategorySheetOpen} title="选择商品分类" onClose={() => setCategorySheetOpen(false)}>
        <View style={styles.categories}>
          {PRODUCT_CATEGORIES.map(({ id, label, icon }, index) => (
            <IconGridCell
              key={id}
              columns={3}
              shape="round"
              icon={icon}
              label={label}
              index={index}
              badge={id === category ? '已选' : undefined}
              onPress={() => {
                // The choice applies at once, without a confirmation. React handles both updates
                // in one render, so the sheet closes as the grid changes. Closing the sheet in
                // another way keeps the previous category.
                setCategory(id);
                setCategorySheetOpen(false);
              }}
            />
          ))}
        </View>
      </Sheet>
    </SampleDataPage>
  );
}

/**
 * The negative margin makes the search row start `space.m` further left than the page's other
 * content.
 */
const styles = StyleSheet.create({
  search: { flexDirection: 'row', alignItems: 'center', gap: space.xs, marginLeft: -space.m },
  categories: { flexDirection: 'row', flexWrap: 'wrap', rowGap: space.l },
});
