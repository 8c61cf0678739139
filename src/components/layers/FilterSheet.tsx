/*
 * Lays out a bottom sheet for several filters at once, with a titled group for each and buttons to
 * reset or confirm below. Nothing here stores a selection: values come in through props, and each
 * change goes back to the caller through a callback. The date filter is a ready-made group whose
 * two day fields limit each other.
 */
import { StyleSheet, View } from 'react-native';

import type { Day, DayRange } from '../../services/formats/calendar';
import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { Button } from '../controls/Button';
import { FieldPair } from '../controls/FieldPair';
import { Icon } from '../icons/Icon';
import { MIN_TOUCH_SIZE, space } from '../tokens';
import { DayField } from './DayField';
import { Sheet } from './Sheet';

interface Props {
  visible: boolean;
  onClose: () => void;
  title: string;
  /** One `FilterGroup` for each filter. */
  children: React.ReactNode;
  /**
   * The sheet stays open unless the caller changes `visible`.
   */
  onReset: () => void;
  /**
   * Doesn't close the sheet by itself either, and gets no values, since the caller already holds
   * them.
   */
  onConfirm: () => void;
}

/** Bottom sheet with several filters. For a single filter, use `FilterPanel`. */
export const FilterSheet = ({ visible, onClose, title, children, onReset, onConfirm }: Props) => (
  <Sheet
    visible={visible}
    title={title}
    onClose={onClose}
    footer={
      <View style={styles.buttons}>
        <Button label="重置" kind="outline" style={styles.fill} onPress={onReset} />
        <Button label="确定" style={styles.double} onPress={onConfirm} />
      </View>
    }
  >
    <View style={styles.groups}>{children}</View>
  </Sheet>
);

interface GroupProps {
  title: string;
  /** Button that removes the selection of this group. */
  clear?: { label: string; onPress: () => void };
  children: React.ReactNode;
}

/**
 * The clear button appears only if `clear` is given. The choices wrap onto further lines when a
 * row is full.
 */
export const FilterGroup = ({ title, clear, children }: GroupProps) => (
  <View style={styles.group}>
    <View style={styles.header}>
      <AppText strong accessibilityRole="header">
        {title}
      </AppText>
      {clear && (
        <Touchable accessibilityLabel={clear.label} style={styles.clear} onPress={clear.onPress}>
          <Icon name="xshanchu" size={16} color="accentText" />
          <AppText kind="small" strong color="accentText">
            {clear.label}
          </AppText>
        </Touchable>
      )}
    </View>
    <View style={styles.choices}>{children}</View>
  </View>
);

interface DaysProps {
  range: DayRange;
  /**
   * Gets the whole new range: changing one day keeps the other, and clearing passes `{}`.
   */
  onChange: (range: DayRange) => void;
  /**
   * Limits both fields, but a chosen last day takes its place for the first. With 2026-03-05 to
   * 2026-03-10 and a `latest` of 2026-03-20, the first field ends at 03-10, and the last one runs
   * from 03-05 to 03-20.
   */
  latest?: Day;
}

/** Filter for a first and a last day. The first day can't be after the last one. */
export const DateRangeFilter = ({ range, onChange, latest }: DaysProps) => (
  <FilterGroup
    title="时间范围"
    clear={range.first || range.last ? { label: '清除日期', onPress: () => onChange({}) } : undefined}
  >
    <FieldPair forDates separator="至">
      <DayField
        label="开始日期"
        value={range.first}
        latest={range.last ?? latest}
        onChange={(first) => onChange({ ...range, first })}
      />
      <DayField
        label="结束日期"
        value={range.last}
        earliest={range.first}
        latest={latest}
        onChange={(last) => onChange({ ...range, last })}
      />
    </FieldPair>
  </FilterGroup>
);

/**
 * The header has a fixed height, so the choices don't move when the clear button comes or goes.
 */
const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: space.m },
  fill: { flex: 1 },
  double: { flex: 2 },
  groups: { gap: space.xl },
  group: { gap: space.m },
  header: { height: 24, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  clear: { height: MIN_TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', gap: space.xs },
  choices: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
