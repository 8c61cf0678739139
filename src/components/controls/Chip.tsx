import { StyleSheet } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { colors, radius, space } from '../tokens';

interface Props {
  label: string;
  selected?: boolean;
  /** After the label, for instance an arrow that tells that it opens a panel. */
  icon?: GlyphName;
  onPress?: () => void;
}

/** A choice that can be on or off: a filter, a category, an amount. */
export function Chip({ label, selected = false, icon, onPress }: Props) {
  const color = selected ? 'accentText' : 'textSoft';
  return (
    <Touchable
      accessibilityLabel={label}
      aria-selected={selected}
      drawnSize={34}
      style={[styles.chip, selected && styles.selected]}
      onPress={onPress}
    >
      <AppText kind="small" strong={selected} color={color} numberOfLines={1} style={styles.label}>
        {label}
      </AppText>
      {icon && <Icon name={icon} size={14} color={color} />}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  chip: {
    height: 34,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: space.m,
    borderRadius: radius.full,
    borderWidth: 1,
    borderColor: colors.line,
    backgroundColor: colors.card,
  },
  selected: { borderColor: colors.accentLine, backgroundColor: colors.accentSoft },
  label: { flexShrink: 1 },
});
