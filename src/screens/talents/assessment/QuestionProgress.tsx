import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { NumberText } from '../../../components/base/NumberText';
import { ProgressBar } from '../../../components/figures/ProgressBar';
import { colors, radius, space } from '../../../components/tokens';

interface Props {
  /** Text before the number, such as 第. The text in `suffix` follows the total. */
  prefix: string;
  suffix?: string;
  index: number;
  answered: boolean[];
  note?: string;
}

/** With more questions, the dots would be too small. A progress bar is shown instead. */
const MAX_DOTS = 20;

/** Shows the number of the current question. Each question has a dot, which is coloured after an answer. */
export const QuestionProgress = ({ prefix, suffix, index, answered, note }: Props) => (
  <View style={styles.place}>
    <View style={styles.line}>
      <AppText strong>{prefix}</AppText>
      <NumberText size="m">{index + 1}</NumberText>
      <NumberText size="xs" color="textSoft">
        / {answered.length}
      </NumberText>
      {suffix && <AppText strong>{suffix}</AppText>}
      {note && (
        <AppText kind="small" color="textSoft">
          {note}
        </AppText>
      )}
    </View>
    {answered.length > MAX_DOTS ? (
      <ProgressBar thin label="答题进度" percent={((index + 1) / answered.length) * 100} />
    ) : (
      <View aria-hidden style={styles.dots}>
        {answered.map((isAnswered, place) => (
          <View key={place} style={[styles.dot, isAnswered && styles.answered, place === index && styles.current]} />
        ))}
      </View>
    )}
  </View>
);

const styles = StyleSheet.create({
  place: { gap: space.s },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.xs },
  dots: { flexDirection: 'row', gap: space.xs },
  dot: { flex: 1, height: 8, borderRadius: radius.full, backgroundColor: colors.sunken },
  answered: { backgroundColor: colors.emberPale },
  current: { backgroundColor: colors.accent },
});
