/*
 * Shows one row per product from the list that the previous page passes in, with the quantity to
 * reorder, the current stock and the minimum stock. The two stock figures are read once per row,
 * and the quantity is derived from them here, not taken from the input. An unreadable figure stays
 * null all the way to the display, so that it is not mistaken for zero.
 */
import { StyleSheet, View } from 'react-native';

import { readNumber, readRows } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Amount } from '../../../components/figures/Amount';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { colors, space, type Color } from '../../../components/tokens';
import { useParams } from '../../../services/navigation/useParams';
import { TintedIcon } from '../../common/NotificationCard';

/** Products that are running out, and how many pieces to reorder. */
export function ReplenishDetail() {
  const items = readRows(useParams('ReplenishDetail').items);
  return (
    <Screen header={<ScreenHeader title="补货提醒" />}>
      {items.length === 0 ? (
        <EmptyState title="暂无补货提醒" />
      ) : (
        <Card unpadded>
          {items.map(({ id, name, unit = '', currentStock, minStock }, index) => {
            const stock = readNumber(currentStock);
            const least = readNumber(minStock);
            // Fills the stock up to the minimum and no further: with a minimum of 10 and 4 in
            // stock, 6 are missing. With 12 in stock the difference is -2, which `Math.max` turns
            // into 0. If either number is unreadable the result is unknown, hence null.
            const missing = stock === null || least === null ? null : Math.max(0, least - stock);
            // Each row but the last has a line beneath it: of three products, those at index 0 and
            // 1.
            return (
              <View key={id} style={[styles.goods, index < items.length - 1 && styles.line]}>
                <View style={styles.head}>
                  <TintedIcon icon="xjinggao" color="taskAmber" />
                  <View style={styles.words}>
                    <AppText strong>{name}</AppText>
                    <AppText kind="small" color="textSoft">
                      单位: {unit}
                    </AppText>
                  </View>
                  <View style={styles.missing}>
                    <AppText kind="small" color="textSoft">
                      需要补货
                    </AppText>
                    <Amount size="m" unit={unit} decimals="shortest" color="success" value={missing} />
                  </View>
                </View>
                <Stock label="当前库存" value={stock} unit={unit} color="danger" />
                <Stock label="最低库存" value={least} unit={unit} color="warning" />
              </View>
            );
          })}
        </Card>
      )}
    </Screen>
  );
}

interface StockProps {
  label: string;
  /**
   * Null if the number could not be read.
   */
  value: number | null;
  unit: string;
  color: Color;
}

/**
 * Shared by current and minimum stock, so both get the same number format as the quantity above
 * them.
 */
const Stock = ({ label, value, unit, color }: StockProps) => (
  <View style={styles.stock}>
    <AppText color="textSoft">{label}</AppText>
    <Amount size="xs" unit={unit} decimals="shortest" color={color} value={value} />
  </View>
);

/**
 * The space at the sides of `goods` is a margin, not padding, so the dividing line is inset along
 * with the content. The card itself is unpadded for this reason.
 */
const styles = StyleSheet.create({
  goods: { gap: space.xs, paddingVertical: space.l, marginHorizontal: space.l },
  line: { borderBottomWidth: 1, borderBottomColor: colors.line },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m, marginBottom: space.xs },
  words: { flex: 1 },
  missing: { alignItems: 'flex-end' },
  stock: { minHeight: 32, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
