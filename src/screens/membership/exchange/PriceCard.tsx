/*
 * Shows the price, the user's balance and what would be left after the exchange, in the style of a
 * ticket. It calculates nothing itself: the numbers come from the terms and the balance of the
 * caller. The warning row is also exported, so the same look can be used next to the variants.
 */
import { StyleSheet, View } from 'react-native';

import { readNumber } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { NumberText } from '../../../components/base/NumberText';
import { Icon } from '../../../components/icons/Icon';
import { DashedLine } from '../../../components/lists/DashedLine';
import { colors, radius, space } from '../../../components/tokens';
import { formatCount } from '../formatCount';
import type { ExchangeTerms } from './exchangeTerms';

interface Props {
  terms: ExchangeTerms;
  /** In yuan, unlike the current price, which is in diamonds. */
  formerPrice: number | null | undefined;
  /**
   * Null while the balance is unknown.
   */
  balance: number | null;
  /**
   * Passed separately from the obstacle in the terms, because the caller may already show that
   * text elsewhere. An obstacle without a warning here is therefore normal.
   */
  warning?: string;
}

/**
 * The remaining balance needs both conditions: with an obstacle there will be no exchange, and
 * null means there is no number to show. The former price appears only if it can be read as a
 * number, so a missing one leaves no bare ¥ sign.
 */
export const PriceCard = ({ terms: { price, balanceAfter, obstacle }, formerPrice, balance, warning }: Props) => (
  <View style={styles.card}>
    <View style={styles.price}>
      <Icon name="xzuanshi" size={32} color="accentText" strokeWidth={2} />
      <NumberText size="l" color="accentText">
        {formatCount(price)}
      </NumberText>
      <AppText strong style={styles.unit}>
        钻石
      </AppText>
    </View>
    {readNumber(formerPrice) !== null && (
      <AppText kind="small" color="textSoft" style={styles.former}>
        原价：¥{formerPrice}
      </AppText>
    )}
    <View style={styles.tear}>
      <DashedLine color="ticketLine" />
    </View>
    <View style={styles.row}>
      <AppText color="textSoft">我的钻石</AppText>
      <NumberText>{formatCount(balance)}</NumberText>
    </View>
    {!obstacle && balanceAfter !== null && (
      <View style={styles.row}>
        <AppText color="textSoft">兑换后剩余</AppText>
        <AppText color="success">
          <NumberText color="success">{formatCount(balanceAfter)}</NumberText> 钻石
        </AppText>
      </View>
    )}
    {warning && <Warning text={warning} />}
  </View>
);

/**
 * The alert role marks the row as important for screen readers. Its style follows the shared row
 * style in the array, so its flex-start replaces the space-between.
 */
export const Warning = ({ text }: { text: string }) => (
  <View accessibilityRole="alert" style={[styles.row, styles.warning]}>
    <Icon name="xjinggao" size={20} color="danger" strokeWidth={2} />
    <AppText color="danger" style={styles.words}>
      {text}
    </AppText>
  </View>
);

const styles = StyleSheet.create({
  card: {
    paddingTop: space.m,
    paddingHorizontal: space.l,
    paddingBottom: space.xs,
    borderRadius: radius.l,
    backgroundColor: colors.ticket,
  },
  price: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  unit: { alignSelf: 'flex-end', marginBottom: space.s },
  former: { marginTop: space.xs, textDecorationLine: 'line-through' },
  tear: { marginTop: space.m },
  row: { minHeight: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  warning: { justifyContent: 'flex-start', gap: space.s },
  words: { flex: 1 },
});
