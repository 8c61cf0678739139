/*
 * Draws the bar at the top of the home tab, whose parts only lead to other screens: choosing a
 * city, searching shops and scanning a code. The search field is a button that looks like an
 * input, so nothing is typed here. The place comes from the store and thus follows a newly chosen
 * or located city. On very narrow screens, place and search stand below each other.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { IconButton } from '../../components/controls/IconButton';
import { Icon } from '../../components/icons/Icon';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { formatLocationAreaText } from '../../services/location/formatLocationAreaText';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useAppSelector } from '../../store/useAppSelector';

/** Bar with the current location, the search for shops, and the code scanner. */
export function HomeTopBar() {
  const navigation = useAppNavigation();
  // The precise location wins, and the city is used only while there is none. The same text is
  // shown and read out by the screen reader.
  const place = useAppSelector(({ city }) => formatLocationAreaText(city.currentPreciseLocation || city.currentCity));
  const { isVeryNarrow } = useScreenSize();
  // In a row, the search takes the width that the place leaves. When stacked it must not have the
  // fill style, because flex would then act on the height, in a column whose height depends on its
  // content. The divider is left out too, as it is a vertical line.
  return (
    <View style={styles.bar}>
      <View style={[styles.field, isVeryNarrow && styles.stacked]}>
        <Touchable
          accessibilityLabel={`当前位置：${place}`}
          style={styles.place}
          onPress={() => navigation.navigate('CitySelect')}
        >
          <Icon name="xshouhuodizhi" size={18} color="accentText" strokeWidth={2} />
          <AppText strong numberOfLines={1} style={styles.placeName}>
            {place}
          </AppText>
        </Touchable>
        {!isVeryNarrow && <View style={styles.divider} />}
        <Touchable
          accessibilityLabel="搜索店铺"
          style={[styles.search, !isVeryNarrow && styles.fill]}
          onPress={() => navigation.navigate('ShopSearch', { initialKeyword: '' })}
        >
          <Icon name="xsousuo" size={18} color="textFaint" />
          <AppText color="textFaint" numberOfLines={1}>
            搜索店铺
          </AppText>
        </Touchable>
      </View>
      <IconButton
        name="xsaoyisao"
        size={24}
        color="ink"
        label="扫一扫"
        style={styles.scan}
        onPress={() => navigation.navigate('ScanCode')}
      />
    </View>
  );
}

/**
 * The stacked style must follow field in the style array to override its fixed height and row
 * direction. The place is at most 118 wide, and placeName may shrink, so a long name is cut off
 * instead of pushing the search aside.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', gap: space.s, paddingHorizontal: space.m, paddingBottom: space.s },
  field: {
    flex: 1,
    height: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: space.l,
    paddingRight: space.xs,
    borderRadius: radius.full,
    backgroundColor: colors.card,
  },
  stacked: { height: 'auto', flexDirection: 'column', alignItems: 'stretch', borderRadius: radius.l },
  place: { maxWidth: 118, height: MIN_TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', gap: space.xs },
  placeName: { flexShrink: 1 },
  divider: { width: 1, height: 20, marginHorizontal: space.m, backgroundColor: colors.line },
  fill: { flex: 1 },
  search: { height: MIN_TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', gap: space.s },
  scan: { backgroundColor: colors.card },
});
