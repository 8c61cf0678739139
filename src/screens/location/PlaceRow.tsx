import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import type { IconName } from '../../components/icons/iconShapes';
import { colors, space } from '../../components/tokens';

interface Props {
  name: string;
  note?: string;
  /** Shows the type of the place. Needed if a page lists several types. */
  icon?: IconName;
  /** Shown at the right end, such as "120米" (120 metres). */
  distance?: string;
  selected?: boolean;
  onPress: () => void;
}

/** A row for a place that the user can choose, such as a city, an address or a point on the map. */
export function PlaceRow({ name, note, icon, distance, selected, onPress }: Props) {
  return (
    <Touchable
      selected={selected}
      pressEffect={selected ? 'lit' : 'background'}
      style={[styles.row, selected && styles.selected]}
      onPress={onPress}
    >
      {icon && <Icon name={icon} size={20} color="textSoft" />}
      <View style={styles.words}>
        <AppText kind={icon ? 'body' : 'lead'} strong={selected} numberOfLines={2}>
          {name}
        </AppText>
        {Boolean(note) && (
          <AppText kind="small" color={selected ? 'textSoft' : 'textFaint'} numberOfLines={2}>
            {note}
          </AppText>
        )}
      </View>
      {distance && (
        <AppText kind="small" color={selected ? 'text' : 'textSoft'}>
          {distance}
        </AppText>
      )}
      {selected && <Icon name="check" size={22} color="ink" strokeWidth={2.5} />}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
  },
  selected: { backgroundColor: colors.lit },
  words: { flex: 1 },
});
