import { StyleSheet, View } from 'react-native';

import { readText } from '../../api/core/fields';
import type { TerminalSku } from '../../api/mall/merchantMall';
import { AppText } from '../../components/base/AppText';
import { ChoiceCard } from '../../components/controls/ChoiceCard';
import { Money } from '../../components/figures/Money';
import { space } from '../../components/tokens';
import { specLabel, stockOf } from '../../services/mall/terminalGoods';

interface Props extends Pick<React.ComponentProps<typeof ChoiceCard>, 'chosen' | 'end' | 'style' | 'onPress'> {
  sku: TerminalSku;
}

/** One variant of an article, with its own price and stock. */
export function SpecCard({ sku, ...card }: Props) {
  const label = specLabel(sku) ?? '规格';
  const stock = stockOf(sku);
  return (
    <ChoiceCard label={`${label}，¥${readText(sku.price)}${stock === null ? '' : `，库存${stock}`}`} {...card}>
      <View style={styles.words}>
        <AppText strong numberOfLines={2}>
          {label}
        </AppText>
        <View style={styles.facts}>
          <Money decimals="shortest" value={sku.price} />
          {stock !== null && (
            <AppText kind="small" color="textSoft">
              · 库存{stock}
            </AppText>
          )}
        </View>
      </View>
    </ChoiceCard>
  );
}

const styles = StyleSheet.create({
  words: { flex: 1 },
  facts: { flexDirection: 'row', alignItems: 'baseline', gap: space.s },
});
