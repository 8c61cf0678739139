/*
 * Renders a wrapping row of preset buttons and passes the pressed value to the caller as the same
 * string that was in `values`. The selection is controlled from outside: the highlight moves only
 * when the caller passes a new `selectedValue`.
 */
import { StyleSheet, View } from 'react-native';

import { Touchable } from '../../components/base/Touchable';
import { Amount } from '../../components/figures/Amount';
import { Section } from '../../components/lists/ListRow';
import { colors, radius, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';

interface Props {
  title?: string;
  values: readonly string[];
  /** ¥ is shown before the value, the other units after it. */
  unit: '¥' | '%' | '天';
  /**
   * Matched with `===` against the strings in `values`. If none is equal, no button is
   * highlighted.
   */
  selectedValue: string;
  onSelect: (value: string) => void;
}

/** Large buttons with common values, so that the user doesn't have to type. */
export function QuickValueButtons({ title, values, unit, selectedValue, onSelect }: Props) {
  const { isNarrow } = useScreenSize();
  return (
    <Section hasNoCard title={title}>
      <View style={styles.keys}>
        {values.map((value) => {
          // The label for screen readers: '100' becomes ¥100, while '5' with % becomes 5%.
          const label = unit === '¥' ? `¥${value}` : `${value}${unit}`;
          return (
            <Touchable
              key={value}
              accessibilityLabel={label}
              selected={value === selectedValue}
              pressEffect="sunken"
              style={[styles.key, value === selectedValue && styles.chosen]}
              onPress={() => onSelect(value)}
            >
              <Amount size={isNarrow ? 'xs' : 's'} unit={unit} decimals="shortest" value={value} />
            </Touchable>
          );
        })}
      </View>
    </Section>
  );
}

export const QUICK_AMOUNTS = ['100', '500', '1000', '5000'] as const;

/**
 * Buttons start at a width of 56 and grow to fill their line, so those on a shorter last line can
 * be wider.
 */
const styles = StyleSheet.create({
  keys: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  key: {
    flexGrow: 1,
    flexBasis: 56,
    height: 60,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.m,
    borderWidth: 2,
    borderColor: colors.card,
    backgroundColor: colors.card,
  },
  chosen: { borderColor: colors.accent, backgroundColor: colors.lit },
});
