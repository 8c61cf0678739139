import { StatusBar, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '../../components/base/AppText';
import { Gradient } from '../../components/base/Gradient';
import { Touchable } from '../../components/base/Touchable';
import { IconButton } from '../../components/controls/IconButton';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, space, TOUCH_SIZE } from '../../components/tokens';
import { formatLocationAreaText } from '../../services/location/formatLocationAreaText';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useInFront } from '../../services/navigation/useInFront';
import { useAppSelector } from '../../store/store';
import { Recommend } from './Recommend';
import { useAutoLocate } from './useAutoLocate';

/** The first tab: where the user is, the way to any shop, and what is near. */
export function Home() {
  useAutoLocate();
  const { top } = useSafeAreaInsets();
  const isInFront = useInFront();
  return (
    <Gradient name="shops" style={[styles.screen, { paddingTop: top + space.xs }]}>
      {isInFront && <StatusBar barStyle="light-content" />}
      <TopBar />
      <View style={styles.page}>
        <Recommend />
      </View>
    </Gradient>
  );
}

function TopBar() {
  const navigation = useAppNavigation();
  const place = useAppSelector(({ city }) => formatLocationAreaText(city.currentPreciseLocation || city.currentCity));
  return (
    <View style={styles.bar}>
      <Touchable
        accessibilityLabel={`当前位置：${place}`}
        style={styles.place}
        onPress={() => navigation.navigate('CitySelect')}
      >
        <Icon name="xshouhuodizhi" size={18} color="onAccent" />
        <AppText strong color="onAccent" numberOfLines={1} style={styles.placeName}>
          {place}
        </AppText>
      </Touchable>
      <Touchable
        accessibilityRole="search"
        accessibilityLabel="搜索店铺"
        drawnSize={SEARCH_HEIGHT}
        style={styles.search}
        onPress={() => navigation.navigate('ShopSearch', { initialKeyword: '' })}
      >
        <Icon name="xsousuo" size={17} color="textFaint" />
        <AppText kind="small" color="textFaint">
          搜索店铺
        </AppText>
      </Touchable>
      <IconButton name="xsaoyisao" color="onAccent" label="扫一扫" onPress={() => navigation.navigate('ScanCode')} />
    </View>
  );
}

const SEARCH_HEIGHT = 36;

const styles = StyleSheet.create({
  screen: { flex: 1 },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: space.m,
    paddingRight: space.xs,
    paddingBottom: space.xs,
  },
  place: {
    maxWidth: 128,
    height: TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingRight: space.s,
  },
  placeName: { flexShrink: 1 },
  search: {
    flex: 1,
    height: SEARCH_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.m,
    borderRadius: radius.full,
    backgroundColor: colors.card,
  },
  page: { flex: 1, backgroundColor: colors.background },
});
