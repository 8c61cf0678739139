/*
 * Draws preset values as a wrapping row of large keys and reports the pressed one. It keeps no
 * state of its own: the caller passes in `chosen` and has to update it after `onChoose`, or the
 * highlight stays on the old key.
 */
import { StyleSheet, View } from 'react-native';

import { Touchable } from '../../components/base/Touchable';
import { Amount } from '../../components/figures/Amount';
import { Section } from '../../components/lists/ListRow';
import { colors, radius, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';

interface Props {
  title?: string;
  /**
   * No duplicates: each value is also the React key of its button.
   */
  values: readonly string[];
  /** Before or behind each value. */
  unit: '¥' | '%' | '天';
  /**
   * Compared as text, not as a number: '100.0' doesn't mark the key '100'.
   */
  chosen: string;
  onChoose: (value: string) => void;
}

/** Values as large as the keys of a till, which are pressed in place of typing. */
export function QuickAmounts({ title, values, unit, chosen, onChoose }: Props) {
  const { isNarrow } = useScreenSize();
  return (
    <Section hasNoCard title={title}>
      <View style={styles.keys}>
        {values.map((value) => {
          const words = unit === '¥' ? `¥${value}` : `${value}${unit}`;
          return (
            <Touchable
              key={value}
              accessibilityLabel={words}
              selected={value === chosen}
              pressEffect="sunken"
              style={[styles.key, value === chosen && styles.chosen]}
              onPress={() => onChoose(value)}
            >
              <Amount size={isNarrow ? 'xs' : 's'} unit={unit} decimals="shortest" value={value} />
            </Touchable>
          );
        })}
      </View>
    </Section>
  );
}

export const AMOUNTS = ['100', '500', '1000', '5000'] as const;

/**
 * The border is there before a key is chosen, in the colour of its ground, so choosing changes
 * colours only and moves nothing.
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
