/*
 * Offers fixed sizes and a quantity stepper, with no state of its own. The parent owns the
 * selection: a tap sends a new one through onChange, and the sheet shows it once it comes back as
 * a prop. The confirm button calls the same onClose as the sheet itself, so a choice already
 * counts when it is tapped. The size has no influence on the total.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Button } from '../../components/controls/Button';
import { Stepper } from '../../components/controls/Stepper';
import { Amount } from '../../components/figures/Amount';
import { Sheet } from '../../components/layers/Sheet';
import { space } from '../../components/tokens';
import { toCents } from '../../services/formats/money';
import { SpecTile } from './SpecTile';

export interface ProductSelection {
  /**
   * No tile is marked while this is unset.
   */
  size?: string;
  /**
   * Multiplied by the price in cents: 24.9 yuan times 3 is 2490 * 3 = 7470 cents, shown as 74.7.
   */
  quantity: number;
}

interface Props {
  visible: boolean;
  /** Price of one item in yuan. */
  price: number;
  selection: ProductSelection;
  /**
   * Gets the whole selection with one field replaced, so a new size keeps the quantity.
   */
  onChange: (selection: ProductSelection) => void;
  onClose: () => void;
}

/**
 * Each text is the label, the React key and the stored value at once, so no two may be equal.
 */
const SIZES = ['标准装', '大包装', '礼盒装'];

/** Sheet where the user chooses the size and the quantity of a product. Shows the total price. */
export const SampleOptionsSheet = ({ visible, price, selection, onChange, onClose }: Props) => (
  <Sheet
    largeTitle
    visible={visible}
    title="选择规格"
    onClose={onClose}
    footer={
      <View style={styles.line}>
        <View style={styles.total}>
          <AppText>合计：</AppText>
          <Amount value={(toCents(price) * selection.quantity) / 100} size="m" />
        </View>
        <Button label="确定" style={styles.done} onPress={onClose} />
      </View>
    }
  >
    <AppText kind="title">规格</AppText>
    <View style={styles.sizes}>
      {SIZES.map((size) => (
        <SpecTile
          key={size}
          name={size}
          selected={size === selection.size}
          onPress={() => onChange({ ...selection, size })}
        />
      ))}
    </View>
    <View style={[styles.line, styles.quantity]}>
      <AppText kind="title">数量</AppText>
      <Stepper label="数量" value={selection.quantity} onChange={(quantity) => onChange({ ...selection, quantity })} />
    </View>
  </Sheet>
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.l },
  total: { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline' },
  done: { minWidth: 144 },
  sizes: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  quantity: { marginTop: space.m },
});
