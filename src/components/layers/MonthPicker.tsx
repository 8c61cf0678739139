import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { toDay, type Day } from '../../services/formats/calendar';
import { twoDigits } from '../../services/formats/clock';
import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../tokens';

interface Props {
  /** First day of the month that the calendar shows. */
  month: Day;
  earliest: Day;
  latest: Day;
  /** Called when the user has chosen a year, and again when they have chosen a month. */
  onChange: (month: Day) => void;
  /** Called when the user has chosen a month. */
  onClose: () => void;
}

/** No date of birth is earlier than this, and no expiry date is later than `MAX_YEARS_AHEAD` years from now. */
const FIRST_YEAR = 1900;
const MAX_YEARS_AHEAD = 50;
const MONTHS = Array.from({ length: 12 }, (_month, index) => index + 1);

/** Quick way to a distant month: the user chooses the year first, then the month. */
export function MonthPicker({ month, earliest, latest, onChange, onClose }: Props) {
  const [hasChosenYear, setHasChosenYear] = useState(false);
  const lastYear = Math.min(Number(toDay().slice(0, 4)) + MAX_YEARS_AHEAD, Number(latest.slice(0, 4)));
  const firstYear = Math.max(FIRST_YEAR, Number(earliest.slice(0, 4)));
  const years = Array.from({ length: Math.max(1, lastYear - firstYear + 1) }, (_year, index) => lastYear - index);
  const [year, shownMonth] = month.split('-').map(Number);

  if (!hasChosenYear) {
    const chooseYear = (chosen: number) => {
      onChange(`${chosen}${month.slice(4)}`);
      setHasChosenYear(true);
    };
    return (
      <Grid startsAt={years.indexOf(year!)}>
        {years.map((each) => (
          <Cell key={each} label={`${each}年`} isChosen={each === year} onPress={() => chooseYear(each)} />
        ))}
      </Grid>
    );
  }
  const firstDayOfMonth = (number: number) => `${year}-${twoDigits(number)}-01`;
  const chooseMonth = (chosen: number) => {
    onChange(firstDayOfMonth(chosen));
    onClose();
  };
  return (
    <Grid>
      {MONTHS.map((each) => (
        <Cell
          key={each}
          label={`${each}月`}
          isChosen={each === shownMonth}
          disabled={firstDayOfMonth(each) > latest || firstDayOfMonth(each).slice(0, 7) < earliest.slice(0, 7)}
          onPress={() => chooseMonth(each)}
        />
      ))}
    </Grid>
  );
}

const COLUMNS = 4;

/** Grid that scrolls to the cell with the index `startsAt`, and shows one row above it. */
function Grid({ startsAt = 0, children }: { startsAt?: number; children: React.ReactNode }) {
  const list = useRef<ScrollViewInstance>(null);
  const scrollOffset = Math.max(0, Math.floor(startsAt / COLUMNS) - 1) * (MIN_TOUCH_SIZE + space.s);
  return (
    <ScrollView
      ref={list}
      nestedScrollEnabled
      style={styles.grid}
      contentContainerStyle={styles.cells}
      onLayout={() => list.current?.scrollTo({ y: scrollOffset, animated: false })}
    >
      {children}
    </ScrollView>
  );
}

interface CellProps {
  label: string;
  isChosen: boolean;
  disabled?: boolean;
  onPress: () => void;
}

const Cell = ({ label, isChosen, disabled, onPress }: CellProps) => (
  <View style={styles.cell}>
    <Touchable
      accessibilityLabel={label}
      aria-selected={isChosen}
      disabled={disabled}
      pressEffect={isChosen ? 'inkPressed' : 'background'}
      style={[styles.choice, isChosen && styles.chosen]}
      onPress={onPress}
    >
      <AppText color={isChosen ? 'onInk' : disabled ? 'idle' : 'text'} style={styles.label}>
        {label}
      </AppText>
    </Touchable>
  </View>
);

const styles = StyleSheet.create({
  // As high as the calendar that it replaces: the weekdays and five weeks.
  grid: { height: 28 + 5 * MIN_TOUCH_SIZE },
  cells: { flexDirection: 'row', flexWrap: 'wrap', rowGap: space.s },
  cell: { width: `${100 / COLUMNS}%`, paddingHorizontal: space.xs },
  choice: { height: MIN_TOUCH_SIZE, alignItems: 'center', justifyContent: 'center', borderRadius: radius.full },
  chosen: { backgroundColor: colors.ink },
  label: { fontVariant: ['tabular-nums'] },
});
