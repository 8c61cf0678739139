import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { PeriodFilter } from '../../hooks/usePeriod';
import { presentAlert } from '../../platform/alerts/alert';
import { toDay, type Day, type DayRange } from '../../services/formats/calendar';
import { Button } from '../controls/Button';
import { Pair } from '../controls/Pair';
import { space } from '../tokens';
import { Calendar } from './Calendar';
import { DayBox } from './DayField';
import { Sheet } from './Sheet';

type End = 'first' | 'last';

interface Props {
  of: PeriodFilter;
  visible: boolean;
  onClose: () => void;
  title?: string;
  /** What the calendar begins with while no days are picked, such as those of the present period. */
  opensWith?: DayRange;
  /** One of the two days may stay open. */
  openEnds?: boolean;
  /** Said to people who have picked one day alone where both are needed, */
  missing?: string;
  /** and to those who have picked none. Without it the list stays as it is. */
  needsDays?: boolean;
  /** For which of the two the first press is. */
  startsAt?: End;
  /** The list follows each picked day at once, in place of waiting for "确定". */
  live?: boolean;
  /** "清除" in place of "取消": the list goes back to its first period, and the sheet stays. */
  clears?: boolean;
  /** Further choices, above the buttons. */
  children?: React.ReactNode;
}

/** A first and a last day, for the time that none of a list's periods covers. */
export function PeriodSheet({ of, visible, onClose, title = '选择时间范围', opensWith = {}, ...props }: Props) {
  const { openEnds, missing = '请选择开始日期和结束日期', needsDays, live, clears, children } = props;
  const { startsAt } = props;
  const [touched, setTouched] = useState<{ range?: DayRange; end: End }>();
  // Once it has closed, in whatever way, the list's own days count again.
  if (!visible && touched) setTouched(undefined);
  const range = touched?.range ?? of.picked ?? opensWith;
  // Whoever presses a day while there are two means other ones, unless they have said which of the two to move.
  const isReplaced = !touched && !startsAt && Boolean(range.first && range.last);
  const end = touched?.end ?? startsAt ?? (range.first && !isReplaced ? 'last' : 'first');

  const pick = (day: Day) => {
    const wanted = { ...(!isReplaced && range), [end]: day };
    const isTurned = wanted.first && wanted.last && wanted.first > wanted.last;
    const next = isTurned ? { first: day } : wanted;
    setTouched({ range: next, end: 'last' });
    if (live) of.pick(next);
  };
  const clear = () => {
    setTouched({ range: {}, end: 'first' });
    of.clear();
  };
  const confirm = () => {
    const { first, last } = range;
    if (needsDays ? !first || !last : !openEnds && !first !== !last) return presentAlert('提示', missing);
    if (first || last) of.pick(range);
    onClose();
  };
  const box = (each: End) => ({
    value: range[each],
    placeholder: each === 'first' ? '请选择开始日期' : '请选择结束日期',
    active: each === end,
    onPress: () => setTouched({ range: touched?.range, end: each }),
  });

  return (
    <Sheet
      visible={visible}
      title={title}
      onClose={onClose}
      footer={
        <View style={styles.buttons}>
          <Button
            label={clears ? '清除' : '取消'}
            kind="outline"
            style={styles.fill}
            onPress={clears ? clear : onClose}
          />
          <Button label="确定" style={styles.double} onPress={confirm} />
        </View>
      }
    >
      <Pair days>
        <DayBox label="开始日期" {...box('first')} />
        <DayBox label="结束日期" {...box('last')} />
      </Pair>
      <Calendar range={range} latest={toDay()} onPick={pick} />
      {children}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: space.m },
  fill: { flex: 1 },
  double: { flex: 2 },
});
