import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { toDay, type Day, type DayRange } from '../../services/formats/calendar';
import { Button } from '../controls/Button';
import { Chip } from '../controls/Chip';
import { space } from '../tokens';
import { Calendar } from './Calendar';
import { DayBox } from './DayField';
import { Sheet } from './Sheet';

interface Props {
  visible: boolean;
  onClose: () => void;
  title?: string;
  range: DayRange;
  /** What the list already offers with one press; "自定义" follows by itself. */
  periods?: ({ label: string } & DayRange)[];
  earliest?: Day;
  /** Today when left out. */
  latest?: Day;
  /** Either day may be missing. It stays open until it is closed, so that a range can be refused. */
  onConfirm: (range: DayRange) => void;
  /** For lists that follow each picked day at once, in place of waiting for "确定". */
  onPick?: (range: DayRange) => void;
  /** Further choices, above the buttons. */
  children?: React.ReactNode;
}

/** A first and a last day, from the list's own periods or the calendar. */
export function RangeSheet({ visible, onClose, title = '选择时间范围', onConfirm, onPick, ...props }: Props) {
  const [picked, setPicked] = useState<DayRange>();
  // Once it has closed, in whatever way, the list's own days count again.
  if (!visible && picked) setPicked(undefined);
  const pick = (next: DayRange) => {
    setPicked(next);
    onPick?.(next);
  };
  const range = picked ?? props.range;
  return (
    <Sheet
      visible={visible}
      title={title}
      onClose={onClose}
      footer={
        <View style={styles.buttons}>
          <Button label="取消" kind="outline" style={styles.fill} onPress={onClose} />
          <Button label="确定" style={styles.double} onPress={() => onConfirm(range)} />
        </View>
      }
    >
      <RangePicker {...props} range={range} onPick={pick} />
    </Sheet>
  );
}

type PickerProps = Pick<Props, 'range' | 'periods' | 'earliest' | 'latest' | 'children'> & {
  onPick: (range: DayRange) => void;
};

function RangePicker({ range, periods = [], earliest, latest = toDay(), onPick, children }: PickerProps) {
  const [end, setEnd] = useState<'first' | 'last'>(range.first ? 'last' : 'first');
  const chosen = periods.find(({ first, last }) => first === range.first && last === range.last);
  const pick = (day: Day) => {
    const next = { ...range, [end]: day };
    const isTurned = next.first && next.last && next.first > next.last;
    onPick(isTurned ? { first: day } : next);
    setEnd('last');
  };
  return (
    <>
      {periods.length > 0 && (
        <View style={styles.chips}>
          {periods.map(({ label, ...period }) => (
            <Chip key={label} label={label} selected={label === chosen?.label} onPress={() => onPick(period)} />
          ))}
          <Chip label="自定义" selected={!chosen} onPress={() => onPick({})} />
        </View>
      )}
      <View style={styles.row}>
        <DayBox label="开始日期" value={range.first} active={end === 'first'} onPress={() => setEnd('first')} />
        <DayBox label="结束日期" value={range.last} active={end === 'last'} onPress={() => setEnd('last')} />
      </View>
      <Calendar key={chosen?.label} range={range} earliest={earliest} latest={latest} onPick={pick} />
      {children}
    </>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: space.m },
  row: { flexDirection: 'row', gap: space.s },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  fill: { flex: 1 },
  double: { flex: 2 },
});
