import { StyleSheet, View } from 'react-native';

import type { DiamondProductSpec } from '../../../api/account/rewards';
import { readNumber } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { NumberText } from '../../../components/base/NumberText';
import { Touchable } from '../../../components/base/Touchable';
import { Icon } from '../../../components/icons/Icon';
import { colors, FILL_ROW, radius, space } from '../../../components/tokens';
import { isSoldOut } from './terms';

interface Props {
  specs: DiamondProductSpec[];
  /** Its place among them. */
  chosen: number;
  onChoose: (index: number) => void;
}

export const SpecRows = ({ specs, chosen, onChoose }: Props) => (
  <View style={styles.rows}>
    <AppText kind="title" accessibilityRole="header">
      选择规格
    </AppText>
    {specs.map((spec, index) => {
      const isChosen = index === chosen;
      const color = isChosen ? 'accentText' : 'text';
      const gone = isSoldOut(spec);
      return (
        <Touchable
          // oxlint-disable-next-line react/no-array-index-key -- a spec is known by its place alone
          key={index}
          accessibilityLabel={spokenOf(spec)}
          selected={isChosen}
          disabled={gone}
          style={[styles.row, isChosen && styles.chosen, gone && styles.gone]}
          onPress={() => onChoose(index)}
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
            {stockWords(spec)}
          </AppText>
        </Touchable>
      );
    })}
  </View>
);

const spokenOf = (spec: DiamondProductSpec) =>
  [
    spec.name,
    `${readNumber(spec.diamond_price) ?? 0} 钻石`,
    readNumber(spec.original_price) !== null && `原价 ${spec.original_price} 元`,
    stockWords(spec),
  ]
    .filter(Boolean)
    .join('，');

function stockWords({ stock }: DiamondProductSpec): string {
  const count = readNumber(stock);
  return count === null || count < 0 ? '库存不限' : `库存 ${count}`;
}

const LINE = 2;

const styles = StyleSheet.create({
  rows: { gap: space.s },
  row: {
    minHeight: 56,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    columnGap: space.s,
    paddingVertical: space.s - LINE,
    paddingHorizontal: space.l - LINE,
    borderWidth: LINE,
    borderColor: colors.background,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
  chosen: { borderColor: colors.accent, backgroundColor: colors.accentFaint },
  gone: { opacity: 0.45 },
  name: FILL_ROW,
  price: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  former: { textDecorationLine: 'line-through' },
  count: { fontVariant: ['tabular-nums'] },
});
