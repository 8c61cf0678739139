/*
 * Shows the variants of one product as a radio group in a sheet and hands the chosen one back
 * together with the request. The parent opens and closes the sheet by setting and clearing
 * `request`. The picker keeps only the last request and the chosen index, and confirming doesn't
 * close the sheet by itself.
 */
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

export interface SpecRequest {
  product: TerminalProduct;
  /**
   * Here it only changes the label of the confirm button. It goes back to the parent in
   * `onSelect`, which can tell from it what to do next.
   */
  purpose: 'cart' | 'buy';
}

interface Props {
  /** The sheet is open as long as this is set. */
  request: SpecRequest | undefined;
  onClose: () => void;
  /**
   * `sku` is undefined if the product has no variants, because index 0 of an empty array holds
   * nothing.
   */
  onSelect: (request: SpecRequest, sku: TerminalSku | undefined) => void;
}

/** Asks which variant of a product the user wants, before it is bought or added to the cart. */
export function SpecPicker({ request, onClose, onSelect }: Props) {
  // Request and index share one state, so a new request can't be combined with the index chosen
  // for the old one. Requests are compared by identity: the parent must pass the same object while
  // the sheet is open, or the choice falls back to the first variant. A new object for the same
  // product starts at index 0 again.
  const [chosen, setChosen] = useState({ request, skuIndex: 0 });
  // Keep the last request, so that the content stays visible while the sheet closes.
  if (request && request !== chosen.request) setChosen({ request, skuIndex: 0 });
  // Null only until the first request. After that the content stays mounted, and `visible` alone
  // follows `request`.
  const shown = chosen.request;
  if (!shown) return null;
  const { product, purpose } = shown;
  return (
    <Sheet
      visible={request !== undefined}
      title="选择规格"
      onClose={onClose}
      footer={
        <ButtonRow>
          <Button kind="outline" label="取消" onPress={onClose} />
          <Button
            label={purpose === 'cart' ? '加入购物车' : '去结算'}
            onPress={() => onSelect(shown, product.skus[chosen.skuIndex])}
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
        {product.skus.map((sku, skuIndex) => (
          <SpecCard
            key={skuIndex}
            sku={sku}
            selected={skuIndex === chosen.skuIndex}
            onPress={() => setChosen({ request: shown, skuIndex })}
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
