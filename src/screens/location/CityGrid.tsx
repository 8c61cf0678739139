/*
 * Draws a titled grid of city buttons and lights up the one that matches the current city in the
 * store. The choice itself is left to the parent through `onChoose`.
 */
import { StyleSheet, View } from 'react-native';

import type { CityItem } from '../../api/base/cities';
import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { colors, radius, space } from '../../components/tokens';
import { cityName } from '../../services/location/recentPlaces';
import { useAppSelector } from '../../store/useAppSelector';

interface Props {
  title: string;
  cities: CityItem[];
  onChoose: (city: CityItem) => void;
}

export function CityGrid({ title, cities, onChoose }: Props) {
  // Only a "市" at the very end is cut off, so "上海市" is compared as "上海" with what `cityName`
  // returns.
  const present = useAppSelector(({ city }) => city.currentCity.replace(/市$/, ''));
  // No cities, no title either: callers can pass a list that is still empty.
  if (cities.length === 0) return null;
  return (
    <View style={styles.section}>
      <AppText kind="title" accessibilityRole="header">
        {title}
      </AppText>
      <View style={styles.grid}>
        {cities.map((city) => (
          <Touchable
            key={city.id}
            accessibilityLabel={cityName(city)}
            visibleSize={HEIGHT}
            selected={cityName(city) === present}
            pressEffect="lit"
            style={[styles.city, cityName(city) === present && styles.present]}
            onPress={() => onChoose(city)}
          >
            <AppText strong={cityName(city) === present} numberOfLines={1}>
              {cityName(city)}
            </AppText>
          </Touchable>
        ))}
      </View>
    </View>
  );
}

/**
 * Must stay above `styles`, which reads it as soon as the module loads.
 */
const HEIGHT = 44;

/**
 * Four cities take 4 × 22% = 88%, which leaves 12% for three gaps; a fifth would need 110% and
 * wraps. The maximum width keeps a last row of one or two cities from stretching across the
 * screen.
 */
const styles = StyleSheet.create({
  section: { gap: space.s },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  city: {
    // Four cities in a row, on every screen width.
    flexBasis: '22%',
    flexGrow: 1,
    maxWidth: '23.5%',
    height: HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.xs,
    borderRadius: radius.m,
    backgroundColor: colors.card,
  },
  present: { backgroundColor: colors.lit },
});
