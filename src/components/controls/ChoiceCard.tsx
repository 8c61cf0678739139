import { StyleSheet, View } from 'react-native';

import { Touchable, type TouchableProps } from '../base/Touchable';
import { colors, radius, space } from '../tokens';
import { RadioMark } from './Checkbox';

interface Props extends Omit<TouchableProps, 'children' | 'feel'> {
  /** What is chosen with it, for those who hear the screen. */
  label: string;
  chosen: boolean;
  /** On the ground of a page it is a white card; in a card or sheet it has a line around it. */
  onGround?: boolean;
  /** At the right, in place of the mark that tells whether it is chosen; null where there is no room for one. */
  end?: React.ReactNode;
  children: React.ReactNode;
}

/** One of a few things that need more than a word to tell: a card, a spec, an address. Stands in a `radiogroup`. */
export const ChoiceCard = ({ label, chosen, onGround, end, children, style, ...props }: Props) => (
  <Touchable
    accessibilityRole="radio"
    accessibilityLabel={label}
    aria-checked={chosen}
    feel="shrink"
    style={[
      styles.card,
      onGround ? styles.onGround : styles.inCard,
      chosen && [styles.chosen, onGround ? styles.chosenOnGround : styles.chosenInCard],
      style,
    ]}
    {...props}
  >
    <View style={styles.content}>{children}</View>
    {end === undefined ? <RadioMark chosen={chosen} /> : end}
  </Touchable>
);

/** The line is thicker around the chosen one, and moves nothing. */
const framed = (line: number, vertical: number) => ({
  borderWidth: line,
  paddingVertical: vertical - line,
  paddingHorizontal: space.l + 1 - line,
});

const styles = StyleSheet.create({
  card: {
    minHeight: 68,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    borderRadius: radius.m,
  },
  inCard: { ...framed(1, space.m), borderColor: colors.line },
  onGround: { ...framed(0, space.l), borderRadius: radius.l, backgroundColor: colors.card },
  chosen: { borderColor: colors.accent, backgroundColor: colors.accentSoft },
  chosenInCard: framed(2, space.m),
  chosenOnGround: framed(2, space.l),
  content: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.m },
});
