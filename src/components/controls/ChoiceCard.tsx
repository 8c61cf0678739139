import { StyleSheet, View } from 'react-native';

import { Touchable, type TouchableProps } from '../base/Touchable';
import { colors, radius, space } from '../tokens';
import { RadioIndicator } from './Checkbox';

interface Props extends Omit<TouchableProps, 'children' | 'pressEffect'> {
  /** Screen readers read this instead of the card's content. */
  label: string;
  selected: boolean;
  /**
   * Set it for cards directly on the page's background: they are white. Cards in a white card or a sheet have a border
   * instead.
   */
  onPage?: boolean;
  /** Replaces the radio button at the right. Pass null to leave it out. */
  endContent?: React.ReactNode;
  children: React.ReactNode;
}

/**
 * Selectable card for an option that needs more than one word, such as an address. Place the cards in a view with the
 * role `radiogroup`.
 */
export const ChoiceCard = ({ label, selected, onPage, endContent, children, style, ...props }: Props) => (
  <Touchable
    accessibilityRole="radio"
    accessibilityLabel={label}
    aria-checked={selected}
    pressEffect="shrink"
    style={[
      styles.card,
      onPage ? styles.onGround : styles.inCard,
      selected && [styles.chosen, onPage ? styles.chosenOnGround : styles.chosenInCard],
      style,
    ]}
    {...props}
  >
    <View style={styles.content}>{children}</View>
    {endContent === undefined ? <RadioIndicator selected={selected} /> : endContent}
  </Touchable>
);

/** Subtracts the border from the padding: the layout doesn't shift when the selected card gets a thicker border. */
const withBorder = (line: number, vertical: number) => ({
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
  inCard: { ...withBorder(1, space.m), borderColor: colors.line },
  onGround: { ...withBorder(0, space.l), borderRadius: radius.l, backgroundColor: colors.card },
  chosen: { borderColor: colors.accent, backgroundColor: colors.accentSoft },
  chosenInCard: withBorder(2, space.m),
  chosenOnGround: withBorder(2, space.l),
  content: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.m },
});
