/*
 * Shows the selected days and opens a calendar to change them. The days live in the filter `of`,
 * the open state belongs to the page, and only the pressed end is kept here. A press on a box runs
 * `open`, which asks the page to set `choosing`; the sheet then works with the filter directly and
 * reports back only that it closes.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { FieldPair } from '../../components/controls/FieldPair';
import { IconButton } from '../../components/controls/IconButton';
import { Icon } from '../../components/icons/Icon';
import { DateRangeSheet } from '../../components/layers/DateRangeSheet';
import { DayBox } from '../../components/layers/DayField';
import { colors, FILL_ROW, space } from '../../components/tokens';
import type { PeriodFilter } from '../../hooks/usePeriodFilter';

interface Props {
  of: PeriodFilter;
  title?: string;
  /** The calendar is open: for pages on which something else opens it, too. */
  choosing: boolean;
  onChoose: (choosing: boolean) => void;
}

/** The days of which the ledger is shown; either end may be open. */
export function DateRange({ of, title = '日期范围', choosing, onChoose }: Props) {
  // The days are read again on each render, so the text and both boxes follow the filter without a
  // copy in state.
  const { first, last } = of.days();
  // This is false as soon as one end is set. With only a first day, the text reads "first day ~
  // …", the clear button appears, and the empty end box isn't marked as applied.
  const isAll = !first && !last;
  const [startsAt, setStartsAt] = useState<'first' | 'last'>();
  const open = (end: 'first' | 'last') => {
    setStartsAt(end);
    onChoose(true);
  };
  // Forgets the pressed end. Otherwise a calendar opened later by another button of the page would
  // start at the end that was pressed last.
  const close = () => {
    setStartsAt(undefined);
    onChoose(false);
  };
  return (
    <View style={styles.part}>
      <View style={styles.head}>
        <Icon name="xrili" size={20} />
        <AppText strong>{title}</AppText>
        <AppText selectable kind="small" color="textSoft" style={styles.range}>
          {isAll ? '全部时间（不限）' : `${first ?? '…'} ~ ${last ?? '…'}`}
        </AppText>
        {!isAll && (
          <IconButton
            name="xshanchu"
            size={18}
            color="textSoft"
            label="清除日期"
            style={styles.clear}
            onPress={of.reset}
          />
        )}
      </View>
      <FieldPair forDates>
        <DayBox
          label="开始"
          value={first}
          placeholder={isAll ? '全部' : undefined}
          isApplied={isAll || !!first}
          onPress={() => open('first')}
        />
        <DayBox
          label="结束"
          value={last}
          placeholder={isAll ? '全部' : undefined}
          isApplied={isAll || !!last}
          onPress={() => open('last')}
        />
      </FieldPair>
      <DateRangeSheet
        appliesImmediately
        hasClearButton
        allowsOpenEnd
        filter={of}
        initialRange={of.days()}
        visible={choosing}
        title="选择日期范围"
        initialEnd={startsAt}
        onClose={close}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  part: { gap: space.s, paddingTop: space.m, borderTopWidth: 1, borderTopColor: colors.line },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.s },
  range: { ...FILL_ROW, textAlign: 'right', fontVariant: ['tabular-nums'] },
  // As large as a finger; only its drawing takes room.
  clear: { margin: -13 },
});
