import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { TerminalSku } from '../../api/mall/merchantMall';
import { AppText } from '../../components/base/AppText';
import { Picture } from '../../components/base/Picture';
import { Button, ButtonRow } from '../../components/controls/Button';
import { Sheet } from '../../components/layers/Sheet';
import { radius, space } from '../../components/tokens';
import { getDisplayableImageUrl } from '../../services/mall/mallImages';
import type { TerminalProduct } from '../../services/mall/terminalGoods';
import { SpecCard } from './SpecCard';

export interface Picking {
  product: TerminalProduct;
  purpose: 'cart' | 'buy';
}

interface Props {
  /** While it stands, the sheet is open. */
  picking: Picking | undefined;
  onClose: () => void;
  onPicked: (picking: Picking, sku: TerminalSku | undefined) => void;
}

/** Which one of an article: asked before it goes into the cart or to the checkout. */
export function SpecPicker({ picking, onClose, onPicked }: Props) {
  const [chosen, setChosen] = useState({ picking, place: 0 });
  // It stays drawn while the sheet goes down.
  if (picking && picking !== chosen.picking) setChosen({ picking, place: 0 });
  const shown = chosen.picking;
  if (!shown) return null;
  const { product, purpose } = shown;
  return (
    <Sheet
      visible={picking !== undefined}
      title="选择规格"
      onClose={onClose}
      footer={
        <ButtonRow>
          <Button kind="outline" label="取消" onPress={onClose} />
          <Button
            label={purpose === 'cart' ? '加入购物车' : '去结算'}
            onPress={() => onPicked(shown, product.skus[chosen.place])}
          />
        </ButtonRow>
      }
    >
      <View style={styles.head}>
        <Picture isProduct uri={getDisplayableImageUrl(product.image)} style={styles.picture} />
        <AppText kind="title" numberOfLines={2} style={styles.name}>
          {product.name}
        </AppText>
      </View>
      <View accessibilityRole="radiogroup" aria-label="规格" style={styles.specs}>
        {product.skus.map((sku, place) => (
          <SpecCard
            key={place}
            sku={sku}
            selected={place === chosen.place}
            onPress={() => setChosen({ picking: shown, place })}
          />
        ))}
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  picture: { width: 72, height: 72, borderRadius: radius.m },
  name: { flex: 1 },
  specs: { gap: space.s },
});
