import { StyleSheet, View } from 'react-native';

import type { CityItem } from '../../api/base/cities';
import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { colors, radius, space } from '../../components/tokens';
import { cityName } from '../../services/location/recentPlaces';

interface Props {
  title: string;
  cities: CityItem[];
  onChoose: (city: CityItem) => void;
}

/** A few cities to tap at once; draws nothing without any. */
export function CityGrid({ title, cities, onChoose }: Props) {
  if (cities.length === 0) return null;
  return (
    <View style={styles.section}>
      <AppText kind="small" color="textSoft" accessibilityRole="header" style={styles.title}>
        {title}
      </AppText>
      <View style={styles.grid}>
        {cities.map((city) => (
          <Touchable
            key={city.id}
            accessibilityLabel={cityName(city)}
            drawnSize={HEIGHT}
            style={styles.city}
            onPress={() => onChoose(city)}
          >
            <AppText numberOfLines={1}>{cityName(city)}</AppText>
          </Touchable>
        ))}
      </View>
    </View>
  );
}

const HEIGHT = 40;

const styles = StyleSheet.create({
  section: { gap: space.s },
  title: { paddingHorizontal: space.xs },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  city: {
    // Four in a row, whatever the screen's width.
    flexBasis: '22%',
    flexGrow: 1,
    maxWidth: '24%',
    height: HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.xs,
    borderRadius: radius.m,
    backgroundColor: colors.card,
  },
});
