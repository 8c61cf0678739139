import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import { colors, space, TOUCH_SIZE } from '../../components/tokens';

interface Props {
  name: string;
  note?: string;
  /** At the right end. */
  distance?: string;
  selected?: boolean;
  onPress: () => void;
}

/** A place to choose: a city, an address, a point on the map. */
export function PlaceRow({ name, note, distance, selected, onPress }: Props) {
  return (
    <Touchable
      accessibilityLabel={name}
      aria-selected={selected}
      style={[styles.row, selected && styles.selected]}
      onPress={onPress}
    >
      <View style={styles.words}>
        <AppText strong={selected} color={selected ? 'accentText' : 'text'} numberOfLines={2}>
          {name}
        </AppText>
        {Boolean(note) && (
          <AppText kind="small" color="textSoft" numberOfLines={2}>
            {note}
          </AppText>
        )}
      </View>
      {distance && (
        <AppText kind="small" color="textFaint">
          {distance}
        </AppText>
      )}
      {selected && <Icon name="check" size={18} color="accent" />}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.s,
    paddingHorizontal: space.l,
  },
  selected: { backgroundColor: colors.accentFaint },
  words: { flex: 1, gap: space.xxs },
});
