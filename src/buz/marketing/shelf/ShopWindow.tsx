/*
 * Manages which sample products are on the shelf and which are recommended, and previews the
 * result. The product array in state is the single source: both groups, the counts and the
 * previews are derived from it on each render, so a toggle needs just one update. Changes run from
 * the switches of a ProductCard through the handlers here into that array, and come back as new
 * props. The preview can be opened in the page or in a sheet, and both get the same products.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Card } from '../../../components/base/Card';
import { NumberText } from '../../../components/base/NumberText';
import { IconButton } from '../../../components/controls/IconButton';
import { SegmentedControl } from '../../../components/controls/SegmentedControl';
import { Sheet } from '../../../components/layers/Sheet';
import { Section } from '../../../components/lists/ListRow';
import { EmptyState } from '../../../components/page/PageState';
import { space } from '../../../components/tokens';
import { presentAlert } from '../../../platform/alerts/alert';
import { StatsRow } from '../../common/StatsRow';
import { SampleDataPage } from '../SampleDataPage';
import { ProductCard } from './ProductCard';
import { SAMPLE_PRODUCTS, type WindowProduct } from './products';
import { ShopPreview } from './ShopPreview';

/**
 * "as const" keeps the keys as literal types, from which the state below takes its type. A
 * misspelled mode is therefore a type error.
 */
const MODES = [
  { key: 'list', label: '商品管理' },
  { key: 'preview', label: '预览商店' },
] as const;

/** Lets the merchant choose which products the shop page shows, with a preview. Uses sample data. */
export function ShopWindow() {
  const [mode, setMode] = useState<(typeof MODES)[number]['key']>('list');
  // The sample array is only the starting value. Toggles build new arrays and leave it untouched,
  // so they are gone when the page is mounted again.
  const [products, setProducts] = useState(SAMPLE_PRODUCTS);
  const [previewing, setPreviewing] = useState(false);
  const onShelf = products.filter((product) => product.isOnShelf);
  const offShelf = products.filter((product) => !product.isOnShelf);

  // Replaces the product that has this id with a changed copy and keeps the other objects. Working
  // from the array handed to the updater means that two quick toggles do not overwrite each other.
  const change = (id: string, changes: Partial<WindowProduct>) =>
    setProducts((all) => all.map((product) => (product.id === id ? { ...product, ...changes } : product)));

  // The isOnShelf here is the value before the toggle, which is why true leads to the message that
  // the product was taken off the shelf.
  const handleToggleShelf = ({ id, name, isOnShelf }: WindowProduct) => {
    change(id, { isOnShelf: !isOnShelf });
    presentAlert('提示', `${isOnShelf ? '已下架' : '已上架'}商品：${name}`, [{ text: '确定' }]);
  };
  const handleToggleRecommended = ({ id, isRecommended }: WindowProduct) =>
    change(id, { isRecommended: !isRecommended });
  const handleProductPress = ({ id }: WindowProduct) => presentAlert('商品详情', `商品ID: ${id}`);

  // An empty group gives false, which React does not render, so its title disappears as well.
  const list = (title: string, shown: WindowProduct[]) =>
    shown.length > 0 && (
      <Section hasNoCard title={`${title} (${shown.length})`}>
        <View style={styles.list}>
          {shown.map((product) => (
            <ProductCard
              key={product.id}
              product={product}
              onToggleShelf={handleToggleShelf}
              onToggleRecommended={handleToggleRecommended}
              onPress={handleProductPress}
            />
          ))}
        </View>
      </Section>
    );

  // The recommended count covers products off the shelf too. The sample starts with 4 on, 1 off
  // and 2 recommended; taking product 1 off gives 3, 2 and still 2, while the preview then
  // recommends only one.
  return (
    <SampleDataPage
      title="店铺橱窗"
      right={<IconButton name="xdianpu" label="店铺预览" onPress={() => setPreviewing(true)} />}
    >
      <Card>
        <StatsRow
          stats={[
            { label: '已上架', value: <NumberText size="m">{onShelf.length}</NumberText> },
            { label: '已下架', value: <NumberText size="m">{offShelf.length}</NumberText> },
            {
              label: '推荐商品',
              value: <NumberText size="m">{products.filter(({ isRecommended }) => isRecommended).length}</NumberText>,
            },
          ]}
        />
      </Card>
      <SegmentedControl options={MODES} selectedKey={mode} onSelect={setMode} />
      {mode === 'preview' ? (
        <Card>
          <ShopPreview products={onShelf} />
        </Card>
      ) : (
        <>
          {list('已上架商品', onShelf)}
          {list('已下架商品', offShelf)}
          {products.length === 0 && <EmptyState title="暂无商品" />}
        </>
      )}
      <Sheet visible={previewing} title="店铺预览" onClose={() => setPreviewing(false)}>
        <ShopPreview products={onShelf} />
      </Sheet>
    </SampleDataPage>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.m },
});
