import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { getCalendarWeeks, startOfMonth, toDay, type Day, type DayRange } from '../../services/formats/calendar';
import { AppText } from '../base/AppText';
import { NumberText } from '../base/NumberText';
import { Touchable } from '../base/Touchable';
import { IconButton } from '../controls/IconButton';
import { Icon } from '../icons/Icon';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../tokens';
import { MonthPicker } from './MonthPicker';

interface Props {
  /** The selected days. For a single day, `first` and `last` are equal. */
  range: DayRange;
  onPick: (day: Day) => void;
  /** First day that can be selected; `latest` is the last one. Without them, all days can be selected. */
  earliest?: Day;
  latest?: Day;
  /** The calendar opens in the month of this day. The default is the last selected day, or today if none is selected. */
  opensAt?: Day;
}

const WEEKDAYS = ['一', '二', '三', '四', '五', '六', '日'];

/**
 * Calendar for one month at a time. The app draws it itself, so that it looks the same on every phone and fits into a
 * sheet.
 */
export function Calendar({ range, onPick, earliest = '', latest = '9999-12-31', opensAt }: Props) {
  const today = toDay();
  const [month, setMonth] = useState(() =>
    startOfMonth(opensAt ?? range.last ?? range.first ?? clamp(today, earliest, latest)),
  );
  const [isChoosingMonth, setIsChoosingMonth] = useState(false);
  const [year, monthNumber] = month.split('-').map(Number);
  const weeks = getCalendarWeeks(month);
  const showMonth = (away: number) => setMonth(startOfMonth(month, away));
  const hasEarlier = month > earliest;
  const hasLater = startOfMonth(month, 1) <= latest;

  return (
    <View style={styles.calendar}>
      <View style={styles.header}>
        <Touchable
          aria-expanded={isChoosingMonth}
          accessibilityHint="选择年月"
          style={styles.month}
          onPress={() => setIsChoosingMonth(!isChoosingMonth)}
        >
          <AppText kind="title" accessibilityLiveRegion="polite">
            <NumberText>{year}</NumberText>年<NumberText>{monthNumber}</NumberText>月
          </AppText>
          <Icon name={isChoosingMonth ? 'up' : 'down'} size={18} color="textSoft" />
        </Touchable>
        <IconButton
          name="xfanhui"
          label="上个月"
          color={hasEarlier ? 'text' : 'idle'}
          disabled={!hasEarlier}
          onPress={() => showMonth(-1)}
        />
        <IconButton
          name="xyoujiantou"
          label="下个月"
          color={hasLater ? 'text' : 'idle'}
          disabled={!hasLater}
          onPress={() => showMonth(1)}
        />
      </View>
      {isChoosingMonth ? (
        <MonthPicker
          month={month}
          earliest={earliest}
          latest={latest}
          // In the first or last year, the month may be outside the allowed days.
          onChange={(chosen) => setMonth(startOfMonth(clamp(chosen, earliest, latest)))}
          onClose={() => setIsChoosingMonth(false)}
        />
      ) : (
        <>
          <View style={styles.week}>
            {WEEKDAYS.map((weekday) => (
              <AppText key={weekday} kind="caption" color="textSoft" center style={styles.weekday}>
                {weekday}
              </AppText>
            ))}
          </View>
          {weeks.map((week) => (
            <View key={week[0]} style={styles.week}>
              {week.map((day) =>
                startOfMonth(day) === month ? (
                  <CalendarDay
                    key={day}
                    day={day}
                    // A month with more weeks has lower rows, so that the calendar always has the same height. Otherwise,
                    // the sheet would grow, and the arrow buttons would move away from the finger.
                    height={(5 * MIN_TOUCH_SIZE) / weeks.length}
                    range={range}
                    isToday={day === today}
                    isOutside={day < earliest || day > latest}
                    onPress={() => onPick(day)}
                  />
                ) : (
                  <View key={day} style={styles.day} />
                ),
              )}
            </View>
          ))}
        </>
      )}
    </View>
  );
}

const clamp = (day: Day, earliest: Day, latest: Day) => (day < earliest ? earliest : day > latest ? latest : day);

interface DayProps {
  day: Day;
  height?: number;
  range?: DayRange;
  isToday?: boolean;
  /** Whether the day can't be selected. */
  isOutside?: boolean;
  onPress?: () => void;
}

export function CalendarDay({ day, height = MIN_TOUCH_SIZE, range = {}, isToday, isOutside, onPress }: DayProps) {
  const [year, month, date] = day.split('-').map(Number) as [number, number, number];
  const { first = range.last, last = range.first } = range;
  const isEnd = !isOutside && (day === first || day === last);
  const isLit = !isOutside && first !== last && day >= first! && day <= last!;
  const weekday = (new Date(year, month - 1, date).getDay() + 6) % 7;
  const size = Math.min(40, height);
  return (
    <Touchable
      accessibilityLabel={`${year}年${month}月${date}日`}
      selected={isEnd || isLit}
      disabled={isOutside}
      style={[styles.day, { height }]}
      onPress={onPress}
    >
      {isLit && (
        <View
          style={[
            styles.lit,
            day === first && styles.fromMiddle,
            day === last && styles.toMiddle,
            weekday === 0 && styles.weekStart,
            weekday === 6 && styles.weekEnd,
          ]}
        />
      )}
      {(isEnd || (isToday && !isOutside)) && (
        <View style={[styles.circle, { width: size, height: size }, isEnd ? styles.end : styles.today]} />
      )}
      <NumberText color={isEnd ? 'onInk' : isOutside ? 'idle' : 'text'} style={styles.number}>
        {date}
      </NumberText>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  calendar: { marginHorizontal: -space.s },
  header: {
    height: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: space.s,
    paddingRight: space.xs,
  },
  month: { flex: 1, height: MIN_TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', gap: space.xs },
  week: { flexDirection: 'row' },
  weekday: { flex: 1, height: 28, lineHeight: 28 },
  day: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  // Half a point wider than the day on both sides, so that there is no gap between two selected days.
  lit: { position: 'absolute', top: 4, bottom: 4, left: -0.5, right: -0.5, backgroundColor: colors.lit },
  fromMiddle: { left: '50%' },
  toMiddle: { right: '50%' },
  weekStart: { borderTopLeftRadius: radius.s, borderBottomLeftRadius: radius.s },
  weekEnd: { borderTopRightRadius: radius.s, borderBottomRightRadius: radius.s },
  circle: { position: 'absolute', borderRadius: radius.full },
  end: { backgroundColor: colors.ink },
  today: { borderWidth: 1.5, borderColor: colors.ink },
  number: { fontSize: 18 },
});
