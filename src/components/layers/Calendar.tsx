import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { startOfMonth, toDay, weeksOf, type Day, type DayRange } from '../../services/formats/calendar';
import { AppText } from '../base/AppText';
import { Figure } from '../base/Figure';
import { Touchable } from '../base/Touchable';
import { IconButton } from '../controls/IconButton';
import { Icon } from '../icons/Icon';
import { colors, radius, space, TOUCH_SIZE } from '../tokens';
import { MonthChoice } from './MonthChoice';

interface Props {
  /** What is chosen; one day is a range of its own. */
  range: DayRange;
  onPick: (day: Day) => void;
  /** The days that can be picked, both included; all of them when left out. */
  earliest?: Day;
  latest?: Day;
  /** In whose month it opens when nothing is chosen; today's when left out. */
  opensAt?: Day;
}

const WEEKDAYS = ['一', '二', '三', '四', '五', '六', '日'];

/** One month at a time, drawn by the kit, so that it is the same on every phone and opens inside a sheet. */
export function Calendar({ range, onPick, earliest = '', latest = '9999-12-31', opensAt }: Props) {
  const today = toDay();
  const [month, setMonth] = useState(() =>
    startOfMonth(range.last ?? range.first ?? opensAt ?? clamp(today, earliest, latest)),
  );
  const [choosesMonth, setChoosesMonth] = useState(false);
  const [year, monthNumber] = month.split('-').map(Number);
  const weeks = weeksOf(month);
  const turn = (away: number) => setMonth(startOfMonth(month, away));
  const hasEarlier = month > earliest;
  const hasLater = startOfMonth(month, 1) <= latest;

  return (
    <View style={styles.calendar}>
      <View style={styles.head}>
        <Touchable
          aria-expanded={choosesMonth}
          accessibilityHint="选择年月"
          style={styles.month}
          onPress={() => setChoosesMonth(!choosesMonth)}
        >
          <AppText kind="title" accessibilityLiveRegion="polite">
            <Figure>{year}</Figure>年<Figure>{monthNumber}</Figure>月
          </AppText>
          <Icon name={choosesMonth ? 'up' : 'down'} size={18} color="textSoft" />
        </Touchable>
        <IconButton
          name="xfanhui"
          label="上个月"
          color={hasEarlier ? 'text' : 'idle'}
          disabled={!hasEarlier}
          onPress={() => turn(-1)}
        />
        <IconButton
          name="xyoujiantou"
          label="下个月"
          color={hasLater ? 'text' : 'idle'}
          disabled={!hasLater}
          onPress={() => turn(1)}
        />
      </View>
      {choosesMonth ? (
        <MonthChoice
          month={month}
          earliest={earliest}
          latest={latest}
          onChoose={(chosen) => {
            setMonth(chosen);
            setChoosesMonth(false);
          }}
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
              {week.map((day) => (
                <CalendarDay
                  key={day}
                  day={day}
                  // Six weeks share the room of five: the arrows stay under the finger.
                  height={(5 * TOUCH_SIZE) / weeks.length}
                  range={range}
                  isToday={day === today}
                  isOutside={startOfMonth(day) !== month || day < earliest || day > latest}
                  onPress={() => onPick(day)}
                />
              ))}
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
  /** It belongs to another month, or can't be chosen. */
  isOutside?: boolean;
  onPress?: () => void;
}

export function CalendarDay({ day, height = TOUCH_SIZE, range = {}, isToday, isOutside, onPress }: DayProps) {
  const [year, month, date] = day.split('-').map(Number) as [number, number, number];
  const { first = range.last, last = range.first } = range;
  const isEnd = !isOutside && (day === first || day === last);
  const isLit = !isOutside && first !== last && day >= first! && day <= last!;
  const weekday = (new Date(year, month - 1, date).getDay() + 6) % 7;
  const size = Math.min(40, height);
  return (
    <Touchable
      accessibilityLabel={`${year}年${month}月${date}日`}
      chosen={isEnd || isLit}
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
      <Figure color={isEnd ? 'onInk' : isOutside ? 'idle' : 'text'} style={styles.number}>
        {date}
      </Figure>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  calendar: { marginHorizontal: -space.s },
  head: {
    height: TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: space.s,
    paddingRight: space.xs,
  },
  month: { flex: 1, height: TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', gap: space.xs },
  week: { flexDirection: 'row' },
  weekday: { flex: 1, height: 28, lineHeight: 28 },
  day: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  // Half a point wider than its day, so that no gap shows between two.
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
