/*
 * Offers a grid of years and, once a year is pressed, a grid of its twelve months, then hands the
 * first day of the pressed month to the caller. The pressed year is held in local state alone, so
 * the caller hears nothing until a month follows. Both steps draw the same scrolling grid and
 * cells, and the years start near the one that is shown now.
 */
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { toDay, type Day } from '../../services/formats/calendar';
import { twoDigits } from '../../services/formats/clock';
import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { colors, radius, space, TOUCH_SIZE } from '../tokens';

interface Props {
  /** The first day of the month that is shown now. */
  month: Day;
  earliest: Day;
  latest: Day;
  onChoose: (month: Day) => void;
}

/** Nobody alive was born before, and nothing that people date ends later. */
const FIRST_YEAR = 1900;
const MOST_AHEAD = 50;
const MONTHS = Array.from({ length: 12 }, (_month, index) => index + 1);

/** The quick way to a month of long ago: first its year, then itself. */
export function MonthChoice({ month, earliest, latest, onChoose }: Props) {
  // Undefined means that the years are on show; setting it switches to the months.
  const [year, setYear] = useState<number>();
  const lastYear = Math.min(Number(toDay().slice(0, 4)) + MOST_AHEAD, Number(latest.slice(0, 4)));
  const firstYear = Math.max(FIRST_YEAR, Number(earliest.slice(0, 4)));
  // The latest year comes first: 2030 down to 1900 gives 131 cells. Bounds that cross still leave
  // one cell, that of `lastYear`.
  const years = Array.from({ length: Math.max(1, lastYear - firstYear + 1) }, (_year, index) => lastYear - index);
  const [shownYear, shownMonth] = month.split('-').map(Number);

  if (year === undefined) {
    return (
      <Grid startsAt={years.indexOf(shownYear!)}>
        {years.map((each) => (
          <Cell key={each} label={`${each}年`} isChosen={each === shownYear} onPress={() => setYear(each)} />
        ))}
      </Grid>
    );
  }
  // Days are compared as text, which follows the calendar because year, month and day stand in
  // this order at fixed widths. The lower bound compares months only: with an `earliest` of
  // 2024-03-15, March stays open although 2024-03-01 comes before it.
  const dayOf = (number: number) => `${year}-${twoDigits(number)}-01`;
  return (
    <Grid>
      {MONTHS.map((each) => (
        <Cell
          key={each}
          label={`${each}月`}
          isChosen={year === shownYear && each === shownMonth}
          disabled={dayOf(each) > latest || dayOf(each).slice(0, 7) < earliest.slice(0, 7)}
          onPress={() => onChoose(dayOf(each))}
        />
      ))}
    </Grid>
  );
}

/**
 * Sets the cell width, 100 / 4 = 25 %, as well as the row that the scroll offset is counted in, so
 * both change together.
 */
const IN_ROW = 4;

/** Begins with the row above this cell. */
function Grid({ startsAt = 0, children }: { startsAt?: number; children: React.ReactNode }) {
  const list = useRef<ScrollViewInstance>(null);
  // Index 10 lies in row 2, so one row and its gap are scrolled away and row 1 stays in view
  // above. A year that is not in the list arrives as -1 and gives 0, the top.
  const above = Math.max(0, Math.floor(startsAt / IN_ROW) - 1) * (TOUCH_SIZE + space.s);
  return (
    <ScrollView
      ref={list}
      nestedScrollEnabled
      style={styles.grid}
      contentContainerStyle={styles.cells}
      onLayout={() => list.current?.scrollTo({ y: above, animated: false })}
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

/**
 * Being chosen outranks being disabled in the text color, so a chosen cell keeps its look even
 * when it cannot be pressed.
 */
const Cell = ({ label, isChosen, disabled, onPress }: CellProps) => (
  <View style={styles.cell}>
    <Touchable
      accessibilityLabel={label}
      aria-selected={isChosen}
      disabled={disabled}
      feel={isChosen ? 'inkPressed' : 'background'}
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
  // The room of the weekdays and five weeks.
  grid: { height: 28 + 5 * TOUCH_SIZE },
  cells: { flexDirection: 'row', flexWrap: 'wrap', rowGap: space.s },
  cell: { width: `${100 / IN_ROW}%`, paddingHorizontal: space.xs },
  choice: { height: TOUCH_SIZE, alignItems: 'center', justifyContent: 'center', borderRadius: radius.full },
  chosen: { backgroundColor: colors.ink },
  label: { fontVariant: ['tabular-nums'] },
});
