/*
 * Lists the variants of a product as rows to choose from, each with its price in diamonds, an
 * optional former price in yuan and its stock. The choice itself lives with the caller: a press
 * only reports the position, and the row is highlighted once the new selectedIndex comes back.
 */
import { StyleSheet, View } from 'react-native';

import type { DiamondProductSpec } from '../../../api/account/rewards';
import { readNumber } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { NumberText } from '../../../components/base/NumberText';
import { Touchable } from '../../../components/base/Touchable';
import { Icon } from '../../../components/icons/Icon';
import { colors, FILL_ROW, radius, space } from '../../../components/tokens';
import { isSoldOut } from './exchangeTerms';

interface Props {
  specs: DiamondProductSpec[];
  /**
   * A position in specs, as passed to onSelect. Variants have no id, so both sides must use the
   * list in the same order.
   */
  selectedIndex: number;
  onSelect: (index: number) => void;
}

export const SpecRows = ({ specs, selectedIndex, onSelect }: Props) => (
  <View style={styles.rows}>
    <AppText kind="title" accessibilityRole="header">
      选择规格
    </AppText>
    {specs.map((spec, index) => {
      const isChosen = index === selectedIndex;
      const color = isChosen ? 'accentText' : 'text';
      // A sold-out row stays visible but faded, and can't be pressed. It may still be the chosen
      // one, for example if it is the first variant.
      const soldOut = isSoldOut(spec);
      return (
        <Touchable
          // oxlint-disable-next-line react/no-array-index-key -- variants have no id
          key={index}
          accessibilityLabel={getSpokenText(spec)}
          selected={isChosen}
          disabled={soldOut}
          style={[styles.row, isChosen && styles.chosen, soldOut && styles.soldOut]}
          onPress={() => onSelect(index)}
        >
          <AppText strong color={color} style={styles.name}>
            {spec.name}
          </AppText>
          <View style={styles.price}>
            <Icon name="xzuanshi" size={16} color={color} strokeWidth={2} />
            <NumberText size="xs" color={color}>
              {readNumber(spec.diamond_price) ?? 0}
            </NumberText>
          </View>
          {readNumber(spec.original_price) !== null && (
            <AppText kind="caption" color="textFaint" style={styles.former}>
              ¥{spec.original_price}
            </AppText>
          )}
          <AppText kind="caption" color="textSoft" style={styles.count}>
            {formatStock(spec)}
          </AppText>
        </Touchable>
      );
    })}
  </View>
);

/**
 * Joins the parts of a row into one sentence for screen readers. A missing former price yields
 * false, which the filter removes: a variant "红色" for 200 diamonds without a stock number reads
 * "红色，200 钻石，库存不限".
 */
const getSpokenText = (spec: DiamondProductSpec) =>
  [
    spec.name,
    `${readNumber(spec.diamond_price) ?? 0} 钻石`,
    readNumber(spec.original_price) !== null && `原价 ${spec.original_price} 元`,
    formatStock(spec),
  ]
    .filter(Boolean)
    .join('，');

/**
 * A missing or negative stock means unlimited, while 0 is a real count: -1 gives "库存不限" and 0
 * gives "库存 0".
 */
function formatStock({ stock }: DiamondProductSpec): string {
  const count = readNumber(stock);
  return count === null || count < 0 ? '库存不限' : `库存 ${count}`;
}

/**
 * Subtracted from the padding, so border and padding together measure exactly space.s and space.l.
 */
const BORDER_WIDTH = 2;

/**
 * Unchosen rows have a border, too, in the colour of their background. Choosing a row changes only
 * colours, so nothing moves.
 */
const styles = StyleSheet.create({
  rows: { gap: space.s },
  row: {
    minHeight: 56,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    columnGap: space.s,
    paddingVertical: space.s - BORDER_WIDTH,
    paddingHorizontal: space.l - BORDER_WIDTH,
    borderWidth: BORDER_WIDTH,
    borderColor: colors.background,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
  chosen: { borderColor: colors.accent, backgroundColor: colors.accentFaint },
  soldOut: { opacity: 0.45 },
  name: FILL_ROW,
  price: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  former: { textDecorationLine: 'line-through' },
  count: { fontVariant: ['tabular-nums'] },
});
