import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { PeriodFilter } from '../../hooks/usePeriodFilter';
import { presentAlert } from '../../platform/alerts/alert';
import { toDay, type Day, type DayRange } from '../../services/formats/calendar';
import { Button } from '../controls/Button';
import { FieldPair } from '../controls/FieldPair';
import { space } from '../tokens';
import { Calendar } from './Calendar';
import { DayBox } from './DayField';
import { Sheet } from './Sheet';

type End = 'first' | 'last';

interface Props {
  filter: PeriodFilter;
  visible: boolean;
  onClose: () => void;
  title?: string;
  /**
   * Days that are selected when the sheet opens, such as those of the current period. Ignored if the filter already has
   * custom days.
   */
  initialRange?: DayRange;
  /** Whether the first or the last day may be left out. */
  allowsOpenEnd?: boolean;
  /** Shown if the user presses "确定" (confirm) while a required day is missing. */
  missingDaysMessage?: string;
  /** Whether the user must select both days. If not, "确定" (confirm) without any day only closes the sheet. */
  requiresDays?: boolean;
  /** The day that the user's first press sets: `first` or `last`. */
  initialEnd?: End;
  /** Changes the filter with each press on a day, without waiting for "确定" (confirm). */
  appliesImmediately?: boolean;
  /** Shows "清除" (clear) instead of "取消" (cancel): it resets the filter, and the sheet stays open. */
  hasClearButton?: boolean;
  /** Further filters, shown above the buttons. */
  children?: React.ReactNode;
}

/** Bottom sheet in which the user filters a list by a first and a last day, if none of the preset periods fits. */
export function DateRangeSheet({
  filter,
  visible,
  onClose,
  title = '选择时间范围',
  initialRange = {},
  ...props
}: Props) {
  const {
    allowsOpenEnd,
    missingDaysMessage = '请选择开始日期和结束日期',
    requiresDays,
    appliesImmediately,
    hasClearButton,
    children,
  } = props;
  const { initialEnd } = props;
  const [draft, setDraft] = useState<{ range?: DayRange; end: End }>();
  /** How often the user has pressed a box with a day. Each press opens the calendar again, in the month of this day. */
  const [boxPressCount, setBoxPressCount] = useState(0);
  // When the sheet closes, forget the days that the user hasn't confirmed.
  if (!visible && draft) setDraft(undefined);
  const range = draft?.range ?? filter.customDays ?? initialRange;
  // If both days are set, pressing a day starts a new range, unless the user has chosen which of the two to change.
  const startsNewRange = !draft && !initialEnd && Boolean(range.first && range.last);
  const end = draft?.end ?? initialEnd ?? (range.first && !startsNewRange ? 'last' : 'first');

  const pick = (day: Day) => {
    const wanted = { ...(!startsNewRange && range), [end]: day };
    const isReversed = wanted.first && wanted.last && wanted.first > wanted.last;
    const next = isReversed ? { first: day } : wanted;
    setDraft({ range: next, end: 'last' });
    if (appliesImmediately) filter.pickDays(next);
  };
  const clear = () => {
    setDraft({ range: {}, end: 'first' });
    filter.reset();
  };
  const confirm = () => {
    const { first, last } = range;
    if (requiresDays ? !first || !last : !allowsOpenEnd && !first !== !last)
      return presentAlert('提示', missingDaysMessage);
    if (first || last) filter.pickDays(range);
    onClose();
  };
  const boxProps = (each: End) => ({
    value: range[each],
    placeholder: each === 'first' ? '请选择开始日期' : '请选择结束日期',
    active: each === end,
    onPress: () => {
      setDraft({ range: draft?.range, end: each });
      if (range[each]) setBoxPressCount(boxPressCount + 1);
    },
  });

  return (
    <Sheet
      visible={visible}
      title={title}
      onClose={onClose}
      footer={
        <View style={styles.buttons}>
          <Button
            label={hasClearButton ? '清除' : '取消'}
            kind="outline"
            style={styles.fill}
            onPress={hasClearButton ? clear : onClose}
          />
          <Button label="确定" style={styles.double} onPress={confirm} />
        </View>
      }
    >
      <FieldPair forDates>
        <DayBox label="开始日期" {...boxProps('first')} />
        <DayBox label="结束日期" {...boxProps('last')} />
      </FieldPair>
      <Calendar
        key={boxPressCount}
        range={range}
        opensAt={range[draft?.end ?? initialEnd ?? 'last']}
        latest={toDay()}
        onPick={pick}
      />
      {children}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: space.m },
  fill: { flex: 1 },
  double: { flex: 2 },
});
