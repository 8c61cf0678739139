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
import { SamplePage } from '../SamplePage';
import { KINDS } from './kinds';
import { ProductCard } from './ProductCard';
import { findProducts, QUICK_FILTERS, SAMPLES } from './products';

const SELECTED_FIRST = ['1', '4'];

/** Where a merchant picks the goods to promote. The choice lives as long as the page. */
export function UnionSelect() {
  const { navigate } = useAppNavigation();
  const [mode, setMode] = useState<'browse' | 'selected'>('browse');
  const [words, setWords] = useState('');
  const [filter, setFilter] = useState('all');
  const [kind, setKind] = useState('all');
  const [choosingKind, setChoosingKind] = useState(false);
  const [products, setProducts] = useState(() =>
    SAMPLES.map((product) => ({ ...product, isSelected: SELECTED_FIRST.includes(product.id) })),
  );
  const found = findProducts(products, { filter, words, kind });
  useResultCountAnnouncement([filter, words, kind], found.length);
  const selected = products.filter(({ isSelected }) => isSelected);

  const handleSelectProduct = ({ id, name, isSelected }: UnionProduct, origin = createDialogOrigin()) => {
    setProducts((all) => all.map((each) => (each.id === id ? { ...each, isSelected: !isSelected } : each)));
    showAlert(origin, '提示', `${isSelected ? '已取消选品' : '选品成功'}：${name}`, [{ text: '确定' }]);
  };
  const handleRemoveSelected = async (product: UnionProduct) => {
    const origin = createDialogOrigin();
    const question = `确定要取消选品"${product.name}"吗？`;
    if (await showConfirm(origin, '取消选品', question, { no: '取消', isDestructive: true }))
      handleSelectProduct(product, origin);
  };
  const open = (product: UnionProduct) => () => navigate('UnionProductDetail', { product });

  return (
    <SamplePage title="联盟选品">
      <View style={styles.search}>
        <IconButton
          name="xfenlei"
          color={kind === 'all' ? 'textSoft' : 'accentText'}
          label={`商品分类，${KINDS.find(({ id }) => id === kind)?.label}`}
          onPress={() => setChoosingKind(true)}
        />
        <SearchField background="card" placeholder="搜索商品、工厂名称" value={words} onChangeText={setWords} />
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
      {mode === 'browse' && found.length === 0 && <EmptyState title={words ? '未找到相关商品' : '暂无商品'} />}
      {mode === 'browse' && (
        <Grid columns={2}>
          {found.map((product) => (
            <ProductCard
              key={product.id}
              standing
              product={product}
              onPress={open(product)}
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
            onPress={open(product)}
            onSelect={() => void handleRemoveSelected(product)}
          />
        ))}
      <Sheet visible={choosingKind} title="选择商品分类" onClose={() => setChoosingKind(false)}>
        <View style={styles.kinds}>
          {KINDS.map(({ id, label, icon }, place) => (
            <IconGridCell
              key={id}
              columns={3}
              shape="round"
              icon={icon}
              label={label}
              index={place}
              badge={id === kind ? '已选' : undefined}
              onPress={() => {
                setKind(id);
                setChoosingKind(false);
              }}
            />
          ))}
        </View>
      </Sheet>
    </SamplePage>
  );
}

const styles = StyleSheet.create({
  search: { flexDirection: 'row', alignItems: 'center', gap: space.xs, marginLeft: -space.m },
  kinds: { flexDirection: 'row', flexWrap: 'wrap', rowGap: space.l },
});
