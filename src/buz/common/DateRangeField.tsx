/*
 * Displays a period and lets the user change or clear it. The page owns `isOpen`, so the calendar
 * appears only after `onOpenChange(true)` has come back as a new prop. `DateRangeSheet` receives
 * the `filter` itself, and closing it passes no days back to this component. The one change made
 * to the filter here is the reset by the clear button.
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
  filter: PeriodFilter;
  title?: string;
  /** Whether the calendar is open. The page controls this, because it may have other buttons that open the calendar. */
  isOpen: boolean;
  onOpenChange: (isOpen: boolean) => void;
}

/** Selects the days for which transactions are shown. The start or the end can stay empty. */
export function DateRangeField({ filter, title = '日期范围', isOpen, onOpenChange }: Props) {
  const { first, last } = filter.days();
  // Two empty ends mean "no limit", not missing input: both boxes then count as applied and show
  // "全部", and there is no clear button.
  const isAll = !first && !last;
  // Undefined means that neither box was pressed, as when the page opens the calendar itself.
  const [initialEnd, setInitialEnd] = useState<'first' | 'last'>();
  const open = (end: 'first' | 'last') => {
    // React batches this update with the page's own state change from the same press, so the sheet
    // opens with the right end already selected.
    setInitialEnd(end);
    onOpenChange(true);
  };
  // Both steps are needed: the page hides the sheet, and the cleared end keeps an old press from
  // affecting the next opening.
  const close = () => {
    setInitialEnd(undefined);
    onOpenChange(false);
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
            onPress={filter.reset}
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
        filter={filter}
        initialRange={filter.days()}
        visible={isOpen}
        title="选择日期范围"
        initialEnd={initialEnd}
        onClose={close}
      />
    </View>
  );
}

/**
 * `range` fills the rest of the head row and can wrap below the title when space is short. Digits
 * of equal width keep the text from shifting when the days change.
 */
const styles = StyleSheet.create({
  part: { gap: space.s, paddingTop: space.m, borderTopWidth: 1, borderTopColor: colors.line },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.s },
  range: { ...FILL_ROW, textAlign: 'right', fontVariant: ['tabular-nums'] },
  // Without this negative margin, the touch area of the button would make the row higher.
  clear: { margin: -13 },
});
