/*
 * Draws the top of the earnings list: the date filter, the totals and the sheet for choosing
 * dates. The chosen period belongs to the caller. This header reads `customDays` from it, resets
 * it with the clear button and hands the whole filter to DateRangeSheet. A changed period comes
 * back as new `records`, from which the totals are calculated again. The one thing kept here is
 * whether the sheet is open.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { PromoterRecord } from '../../../api/account/talent';
import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { IconButton } from '../../../components/controls/IconButton';
import { Amount } from '../../../components/figures/Amount';
import { Icon } from '../../../components/icons/Icon';
import { DateRangeSheet } from '../../../components/layers/DateRangeSheet';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../../../components/tokens';
import type { PeriodFilter } from '../../../hooks/usePeriodFilter';
import { sumIncomeAndExpense } from '../earningsRecord';
import type { TalentTheme } from '../talentTheme';

interface Props {
  /** Undefined until the records are loaded. */
  records?: PromoterRecord[];
  /**
   * The same object drives the request and the filtering in TalentCentre, so a change made here
   * also changes the rows below.
   */
  period: PeriodFilter;
  theme: TalentTheme;
}

/** Header of the list of earnings: date filter, number of records, income and expenses. */
export function RecordsHeader({ records, period, theme }: Props) {
  const [isChoosing, setChoosing] = useState(false);
  // Falsy while no dates are chosen, which hides the clear button and shows the prompt. Either end
  // can be missing: with just `first` set to X, the label reads 'X - 结束'.
  const { customDays } = period;
  // Stays undefined until the records are loaded, which hides the totals. An empty array is
  // truthy, so a period without records still shows '共0条' and its sums.
  const sums = records && sumIncomeAndExpense(records);
  // `!records?.length` is true both before loading and for an empty list. In these cases no rows
  // follow, so the header gets its lower corners rounded as well and looks like a complete card.
  return (
    <View style={[styles.head, !records?.length && styles.alone]}>
      <View style={styles.line}>
        <AppText kind="title" accessibilityRole="header" style={styles.title}>
          入账明细
        </AppText>
        <View style={styles.dates}>
          <Touchable style={styles.filter} onPress={() => setChoosing(true)}>
            <Icon name="filter" size={18} color="textSoft" />
            <AppText kind="small" color={customDays ? 'text' : 'textSoft'}>
              {customDays ? `${customDays.first ?? '开始'} - ${customDays.last ?? '结束'}` : '选择日期'}
            </AppText>
          </Touchable>
          {customDays && (
            <IconButton
              name="clear"
              size={18}
              color="textSoft"
              label="清除日期"
              style={styles.clear}
              onPress={period.reset}
            />
          )}
        </View>
      </View>
      {records && sums && (
        <View style={styles.line}>
          <AppText kind="small" strong>
            收支统计
          </AppText>
          <AppText kind="small" color="textSoft" style={styles.title}>
            共{records.length}条
          </AppText>
          <View style={styles.sums}>
            <Amount size="xs" sign="+" color={theme.text} value={sums.income} />
            <AppText color="textSoft">/</AppText>
            <Amount size="xs" sign="-" color="danger" value={sums.expense} />
          </View>
        </View>
      )}
      <DateRangeSheet
        appliesImmediately
        allowsOpenEnd
        filter={period}
        visible={isChoosing}
        onClose={() => setChoosing(false)}
      />
    </View>
  );
}

/**
 * `head` rounds the upper corners only, because the rows continue the card below it. TalentCentre
 * rounds the last row with the same `radius.l`; keep the two equal.
 */
const styles = StyleSheet.create({
  head: {
    paddingTop: space.xs,
    paddingHorizontal: space.l,
    paddingBottom: space.xs,
    borderTopLeftRadius: radius.l,
    borderTopRightRadius: radius.l,
    backgroundColor: colors.card,
  },
  alone: { borderRadius: radius.l },
  line: {
    minHeight: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    columnGap: space.s,
  },
  title: { flexGrow: 1 },
  filter: { minHeight: MIN_TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', gap: space.s },
  dates: { flexDirection: 'row' },
  // The button's touch area is larger than its icon. This margin aligns the visible icon with the amounts below.
  clear: { marginRight: -space.m },
  sums: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
