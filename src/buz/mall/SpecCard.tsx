import { StyleSheet, View } from 'react-native';

import { readText } from '../../api/core/fields';
import type { TerminalSku } from '../../api/mall/merchantMall';
import { AppText } from '../../components/base/AppText';
import { ChoiceCard } from '../../components/controls/ChoiceCard';
import { Amount } from '../../components/figures/Amount';
import { space } from '../../components/tokens';
import { formatSpec, readStock } from '../../services/mall/terminalGoods';

interface Props extends Pick<React.ComponentProps<typeof ChoiceCard>, 'selected' | 'endContent' | 'style' | 'onPress'> {
  sku: TerminalSku;
}

/** One variant of a product, such as a colour, with its own price and stock. */
export function SpecCard({ sku, ...card }: Props) {
  const label = formatSpec(sku) ?? '规格';
  const stock = readStock(sku);
  return (
    <ChoiceCard label={`${label}，¥${readText(sku.price)}${stock === null ? '' : `，库存${stock}`}`} {...card}>
      <View style={styles.words}>
        <View style={styles.label}>
          {label.split(SPEC_SEPARATOR).map((part, index, parts) => (
            // oxlint-disable-next-line react/no-array-index-key -- the order of the parts never changes
            <AppText strong key={index} numberOfLines={2}>
              {index < parts.length - 1 ? `${part} /` : part}
            </AppText>
          ))}
        </View>
        <View style={styles.facts}>
          <Amount decimals="shortest" value={sku.price} />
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

/**
 * Separates the parts of a variant's name, such as "颜色:红 / 尺码:大" (colour: red / size: large). Lines break between the
 * parts, unless a part is too long for one line.
 */
const SPEC_SEPARATOR = ' / ';

const styles = StyleSheet.create({
  words: { flex: 1 },
  label: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.xs },
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.s },
});
