import { createContext, use } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { colors, radius, space } from '../tokens';

interface Props {
  label: string;
  selected?: boolean;
  /** On a white ground, where a line around it would be too much. */
  onCard?: boolean;
  /** A light before the label, where the choice is among chips of another kind. */
  lit?: boolean;
  /** After the label; `down` tells that it opens a panel. */
  icon?: GlyphName;
  onPress?: () => void;
}

const Subject = createContext<string | undefined>(undefined);

/** A choice that can be on or off: a filter, a category, an amount. */
export function Chip({ label, selected = false, onCard = false, lit, icon, onPress }: Props) {
  const subject = use(Subject);
  const color = selected || onCard ? 'text' : 'textSoft';
  return (
    <Touchable
      accessibilityLabel={subject ? `${subject}，${label}` : label}
      chosen={selected}
      drawnSize={HEIGHT}
      feel={selected ? 'lit' : 'sunken'}
      style={[styles.chip, onCard && styles.onCard, selected && styles.selected]}
      onPress={onPress}
    >
      {lit && <View style={styles.light} />}
      <AppText kind="small" strong={selected} color={color} numberOfLines={1} style={styles.label}>
        {label}
      </AppText>
      {icon && <Icon name={icon} size={14} color={color} />}
    </Touchable>
  );
}

interface RowProps {
  /** What is chosen here, for those who hear the page, where it has several rows with the same words in them. */
  of?: string;
  /** The same for everybody, in front of them. */
  label?: string;
  children: React.ReactNode;
}

/** Chips in one line that scrolls sideways, out to the edges of the screen. It stands within the page's margins. */
export const ChipRow = ({ label, of = label, children }: RowProps) => {
  const chips = (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={label ? styles.options : styles.row}
      contentContainerStyle={label ? styles.inLine : styles.chips}
    >
      <Subject value={of}>{children}</Subject>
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

interface LineProps<Key extends string> {
  label: string;
  options: readonly { key: Key; label: string }[];
  chosen: Key;
  onChoose: (key: Key) => void;
  /** On the ground of a page, and not in a white card. */
  onGround?: boolean;
}

/** One of several filters: what it is about, and all that can be chosen, out to the edge of the card or the screen. */
export const ChipLine = <Key extends string>({ label, options, chosen, onChoose, onGround }: LineProps<Key>) => (
  <ChipRow label={label}>
    {options.map((option) => (
      <Chip
        key={option.key}
        onCard={!onGround}
        label={option.label}
        selected={option.key === chosen}
        onPress={() => onChoose(option.key)}
      />
    ))}
  </ChipRow>
);

const HEIGHT = 32;
/** A touch just above or below a chip counts, so that room must not be cut off. */
const TOUCH_ROOM = 6;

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
  options: { flex: 1, marginRight: -space.l, marginVertical: -TOUCH_ROOM },
  inLine: { gap: space.s, paddingRight: space.l, paddingVertical: TOUCH_ROOM },
  row: { flexGrow: 0, marginHorizontal: -space.l, marginVertical: -TOUCH_ROOM },
  chips: { gap: space.s, paddingHorizontal: space.l, paddingVertical: TOUCH_ROOM },
});
