/*
 * Shows the product that comes with the navigation parameters, or an empty state if there is none
 * with an ID. `UnionProductDetail` makes that check, and `ProductDetails` renders the gallery, the
 * facts and the footer button. Whether the product is selected is state of `ProductDetails`, which
 * starts from the product's own flag and changes with each press of the button.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Picture } from '../../../components/base/Picture';
import { SampleTag, Tag } from '../../../components/controls/Badge';
import { Amount } from '../../../components/figures/Amount';
import { GalleryHeader } from '../../../components/figures/GalleryHeader';
import { DetailRow } from '../../../components/lists/DetailRow';
import { Section } from '../../../components/lists/ListRow';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { FILL_ROW, space } from '../../../components/tokens';
import { presentAlert } from '../../../platform/alerts/alert';
import type { UnionProduct } from '../../../services/navigation/routeRecords';
import { useParams } from '../../../services/navigation/useParams';
import { CommissionBadge } from './CommissionBadge';
import { getQuickFilterLabel } from './products';
import { SelectProductButton } from './SelectProductButton';

/** Details of a factory's product, with a button to add it to the merchant's selection. */
export function UnionProductDetail() {
  const { product } = useParams('UnionProductDetail');
  // A missing product and one with an empty ID both end in the empty state. The hook for the
  // selection is in `ProductDetails`, so this early return doesn't make a hook call conditional.
  if (product?.id) return <ProductDetails product={product} />;
  return (
    <Screen header={<ScreenHeader title="商品详情" />}>
      <EmptyState title="商品信息不存在" />
    </Screen>
  );
}

/**
 * Expects a product with an ID. Optional parts, such as the brand, its logo and the description,
 * are left out of the page if they are missing.
 */
function ProductDetails({ product }: { product: UnionProduct }) {
  const { id, name, price, originalPrice, image, images, brand, brandLogo, stock, description } = product;
  // `isSelected` can be undefined, and the comparison turns that into false. React reads this
  // value on the first render only, so a later change of the parameter doesn't reset the state.
  const [isSelected, setSelected] = useState(product.isSelected === true);
  // Prefers the list of images, then the single image, then an empty list. For example, `images:
  // []` with `image: 'a.jpg'` gives `['a.jpg']`, because an empty list counts as missing.
  const pictures = images && images.length > 0 ? images : image ? [image] : [];

  // Both lines read the value from the render in which the button was pressed, so the message fits
  // the change: from false, the state becomes true and the alert says "选品成功".
  const handleSelectProduct = () => {
    setSelected(!isSelected);
    presentAlert('提示', isSelected ? '已取消选品' : '选品成功');
  };

  return (
    <Screen
      unpadded
      title="商品详情"
      footer={<SelectProductButton selected={isSelected} label="立即选品" onPress={handleSelectProduct} />}
    >
      <GalleryHeader hasLightButtons isProduct images={pictures} actions={[]} emptyText="暂无商品图片" />
      <View style={styles.page}>
        <Card style={styles.card}>
          <View style={[styles.line, styles.wraps]}>
            <Amount size="l" color="accentText" value={price} formerPrice={originalPrice} />
            <SampleTag />
          </View>
          <View style={styles.line}>
            {brandLogo && <Picture uri={brandLogo} style={styles.logo} />}
            <AppText kind="heading" accessibilityRole="header" style={styles.fill}>
              {name}
            </AppText>
          </View>
          {brand && <Tag label={brand} tone="gold" />}
          <CommissionBadge {...product} />
          <View style={[styles.line, styles.wraps]}>
            <Fact name="来自工厂" value={product.factoryName} />
            <Fact name="库存" value={stock > 0 ? `${stock}件` : '缺货'} color={stock > 0 ? 'success' : 'danger'} />
            <Fact name="销量" value={String(product.sales)} />
          </View>
        </Card>
        {description && (
          <Section hasNoCard title="商品详情">
            <Card>
              <AppText>{description}</AppText>
            </Card>
          </Section>
        )}
        <Section title="商品参数">
          <DetailRow label="商品分类" value={getQuickFilterLabel(product.category)} />
          <DetailRow label="商品编号" value={id} />
        </Section>
      </View>
    </Screen>
  );
}

/**
 * Takes text only, so callers format their numbers first. A stock of 12 becomes "12件" in green,
 * and a stock of 0 or less becomes "缺货" in the danger colour. Long values are cut off after one
 * line.
 */
const Fact = ({ name, value, color }: { name: string; value: string; color?: 'success' | 'danger' }) => (
  <View style={styles.fact}>
    <AppText kind="small" color="textSoft">
      {name}
    </AppText>
    <AppText strong color={color} numberOfLines={1}>
      {value}
    </AppText>
  </View>
);

/**
 * `line` aligns its children by their text baseline, and `logo` centres itself instead because a
 * picture has no text. In `fact`, `flexBasis` must come after the spread of `FILL_ROW`, or a basis
 * set there would win.
 */
const styles = StyleSheet.create({
  page: { gap: space.l, padding: space.l },
  card: { gap: space.m },
  line: { flexDirection: 'row', alignItems: 'baseline', gap: space.s },
  wraps: { flexWrap: 'wrap' },
  fact: { ...FILL_ROW, flexBasis: 72 },
  fill: { flex: 1 },
  logo: { width: 28, height: 28, alignSelf: 'center' },
});
