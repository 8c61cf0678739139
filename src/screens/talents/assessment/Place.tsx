/*
 * Draws a line with the current question's number and the total, and the progress below it: one
 * light for each question up to 20, or a thin bar when there are more. It keeps no state and takes
 * the total from the length of `answered`.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { NumberText } from '../../../components/base/NumberText';
import { ProgressBar } from '../../../components/figures/ProgressBar';
import { colors, radius, space } from '../../../components/tokens';

interface Props {
  /** Before the number, and behind the count. */
  before: string;
  after?: string;
  /**
   * Counts from 0 and is shown plus 1. With index 4 and 25 questions the line reads 5 / 25, and
   * the bar stands at 5 / 25 × 100 = 20 percent.
   */
  index: number;
  /**
   * One entry for each question, in order. The bar uses only the length, so it shows the position
   * and not how many are answered.
   */
  answered: boolean[];
  note?: string;
}

/** More lights than this would be too small to be told apart. */
const MOST_LIGHTS = 20;

/** Which question it is: a light for each, lit once it is answered. */
export const Place = ({ before, after, index, answered, note }: Props) => (
  <View style={styles.place}>
    <View style={styles.line}>
      <AppText strong>{before}</AppText>
      <NumberText size="m">{index + 1}</NumberText>
      <NumberText size="xs" color="textSoft">
        / {answered.length}
      </NumberText>
      {after && <AppText strong>{after}</AppText>}
      {note && (
        <AppText kind="small" color="textSoft">
          {note}
        </AppText>
      )}
    </View>
    {answered.length > MOST_LIGHTS ? (
      <ProgressBar thin label="答题进度" percent={((index + 1) / answered.length) * 100} />
    ) : (
      <View aria-hidden style={styles.lights}>
        {answered.map((isAnswered, place) => (
          <View key={place} style={[styles.light, isAnswered && styles.answered, place === index && styles.current]} />
        ))}
      </View>
    )}
  </View>
);

/**
 * The styles are applied in the order `light`, `answered`, `current`. The current question
 * therefore keeps its accent colour even when it is already answered.
 */
const styles = StyleSheet.create({
  place: { gap: space.s },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.xs },
  lights: { flexDirection: 'row', gap: space.xs },
  light: { flex: 1, height: 8, borderRadius: radius.full, backgroundColor: colors.sunken },
  answered: { backgroundColor: colors.emberPale },
  current: { backgroundColor: colors.accent },
});
