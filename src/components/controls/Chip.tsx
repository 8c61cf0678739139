import { createContext, use } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import type { IconName } from '../icons/iconShapes';
import { colors, radius, space } from '../tokens';

interface Props {
  label: string;
  selected?: boolean;
  /** For chips on a white card: they have a grey background instead of a border. */
  onCard?: boolean;
  /** Shows an orange dot before the label. Set it for the selected chip if similar labels are nearby, such as tags. */
  hasDot?: boolean;
  /** Shown after the label. `down` means that the chip opens a panel. */
  icon?: IconName;
  onPress?: () => void;
}

const ChipGroupContext = createContext<string | undefined>(undefined);

/** Small rounded button that is selected or not, such as a filter, a category or an amount. */
export function Chip({ label, selected = false, onCard = false, hasDot, icon, onPress }: Props) {
  const groupLabel = use(ChipGroupContext);
  const color = selected || onCard ? 'text' : 'textSoft';
  return (
    <Touchable
      accessibilityLabel={groupLabel ? `${groupLabel}，${label}` : label}
      selected={selected}
      visibleSize={HEIGHT}
      pressEffect={selected ? 'lit' : 'sunken'}
      style={[styles.chip, onCard && styles.onCard, selected && styles.selected]}
      onPress={onPress}
    >
      {hasDot && <View style={styles.light} />}
      <AppText kind="small" strong={selected} color={color} numberOfLines={1} style={styles.label}>
        {label}
      </AppText>
      {icon && <Icon name={icon} size={14} color={color} />}
    </Touchable>
  );
}

interface RowProps {
  /** Screen readers read this before the label of each chip. Set it if several rows have the same options. */
  accessibilityLabel?: string;
  /** Visible text before the chips. Screen readers read it with each chip, too. */
  label?: string;
  children: React.ReactNode;
}

/**
 * Chips in one row that scrolls sideways, up to the edges of the screen. Place it in a parent with the page's usual
 * margins.
 */
export const ChipRow = ({ label, accessibilityLabel = label, children }: RowProps) => {
  const chips = (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={label ? styles.options : styles.row}
      contentContainerStyle={label ? styles.inLine : styles.chips}
    >
      <ChipGroupContext value={accessibilityLabel}>{children}</ChipGroupContext>
    </ScrollView>
  );
  if (!label) return chips;
  return (
    <View style={styles.line}>
      <AppText kind="small" color="textSoft">
        {label}
      </AppText>
      {chips}
    </View>
  );
};

interface SelectProps<Key extends string> {
  label: string;
  options: readonly { key: Key; label: string }[];
  selectedKey: Key;
  onSelect: (key: Key) => void;
  /** For chips directly on the page's background instead of a white card. */
  onPage?: boolean;
}

/** A label with a row of chips, of which exactly one is selected. */
export const ChipSelect = <Key extends string>({ label, options, selectedKey, onSelect, onPage }: SelectProps<Key>) => (
  <ChipRow label={label}>
    {options.map((option) => (
      <Chip
        key={option.key}
        onCard={!onPage}
        label={option.label}
        selected={option.key === selectedKey}
        onPress={() => onSelect(option.key)}
      />
    ))}
  </ChipRow>
);

const HEIGHT = 32;
/**
 * Extra height above and below the chips. The touch area of a chip is higher than the chip, and a scroll view ignores
 * touches outside its bounds.
 */
const TOUCH_MARGIN = 6;

const styles = StyleSheet.create({
  chip: {
    minHeight: HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: space.m - 1,
    borderRadius: radius.full,
    borderWidth: 1,
    borderColor: colors.line,
    backgroundColor: colors.card,
  },
  onCard: { borderColor: colors.background, backgroundColor: colors.background },
  selected: { borderColor: colors.lit, backgroundColor: colors.lit },
  light: { width: 6, height: 6, borderRadius: radius.full, backgroundColor: colors.accent },
  label: { flexShrink: 1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  options: { flex: 1, marginRight: -space.l, marginVertical: -TOUCH_MARGIN },
  inLine: { gap: space.s, paddingRight: space.l, paddingVertical: TOUCH_MARGIN },
  row: { flexGrow: 0, marginHorizontal: -space.l, marginVertical: -TOUCH_MARGIN },
  chips: { gap: space.s, paddingHorizontal: space.l, paddingVertical: TOUCH_MARGIN },
});
