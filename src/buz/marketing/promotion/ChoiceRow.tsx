/*
 * Shows the options as a wrapping row of cards that act as one radio group. The caller holds the
 * chosen value and gets the new one through onChoose, so a press changes nothing until the caller
 * passes it back.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { ChoiceCard } from '../../../components/controls/ChoiceCard';
import { space } from '../../../components/tokens';

interface Props {
  /** What is chosen, for those who hear the page. */
  of: string;
  /**
   * Values serve as keys and must differ within the row.
   */
  options: { value: number; label: string }[];
  /**
   * Compared with each option's value; if it matches none, no card is marked.
   */
  chosen: number;
  onChoose: (value: number) => void;
}

/** A few numbers side by side, one of which is chosen. */
export const ChoiceRow = ({ of, options, chosen, onChoose }: Props) => (
  <View accessibilityRole="radiogroup" aria-label={of} style={styles.row}>
    {options.map(({ value, label }) => (
      <ChoiceCard
        key={value}
        onGround
        label={label}
        chosen={value === chosen}
        end={null}
        style={styles.choice}
        onPress={() => onChoose(value)}
      >
        <AppText center strong={value === chosen} numberOfLines={1} style={styles.words}>
          {label}
        </AppText>
      </ChoiceCard>
    ))}
  </View>
);

/**
 * Each card starts at 48 and grows, so the options share the width; the padding is removed to
 * leave room for the label.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  choice: { flexGrow: 1, flexBasis: 48, minHeight: 48, paddingVertical: 0, paddingHorizontal: 0 },
  words: { flex: 1 },
});
