/*
 * Shows the current place from the store and offers other ones: saved addresses, recent places and
 * the cities handed in. Those choices go to the parent through callbacks. Only relocating is
 * handled here: it registers a callback, opens the map picker with the id of that callback, sets
 * the place that comes back and then leaves the screen.
 */
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import type { ShippingAddress } from '../../api/account/addresses';
import type { CityItem } from '../../api/base/cities';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Button } from '../../components/controls/Button';
import { Icon } from '../../components/icons/Icon';
import { Section } from '../../components/lists/Row';
import { space } from '../../components/tokens';
import { choosePickedPlace } from '../../services/location/choosePlace';
import { registerMapPickerCallback } from '../../services/location/mapPickerCallbacks';
import { recentPlaces } from '../../services/location/recentPlaces';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useAppSelector } from '../../store/store';
import { CityGrid } from './CityGrid';
import { PlaceRow } from './PlaceRow';
import { SavedAddresses } from './SavedAddresses';

/**
 * With 8 recent places, the first 5 are shown and the others are left out.
 */
const SHOWN_PLACES = 5;

interface Props {
  hot: CityItem[];
  onChooseCity: (city: CityItem) => void;
  onChooseAddress: (address: ShippingAddress) => void;
  onChoosePlace: (place: string) => void;
}

/** Where the user is shopping now, and the places they know: addresses, recent places, big cities. */
export function MyAddressTab({ hot, onChooseCity, onChooseAddress, onChoosePlace }: Props) {
  const navigation = useAppNavigation();
  // `||` also passes over empty strings, so an empty precise location gives way to the city, and
  // an empty city to the dash.
  const place = useAppSelector(({ city }) => city.currentPreciseLocation || city.currentCity || '—');
  const [recents, setRecents] = useState<string[]>([]);
  // Read once on mount, so the rows don't change under the user's finger while the tab is open.
  useEffect(() => {
    void recentPlaces.read().then(setRecents);
  }, []);

  // The order matters: registering gives the id that the picker receives as a parameter, so it has
  // to come before navigating.
  const handleRelocate = () => {
    // Setting the place isn't awaited. The timeout without a delay lets the current call finish
    // first, so that the picker's own closing comes before this `goBack`.
    const callbackId = registerMapPickerCallback((picked) => {
      void choosePickedPlace(picked);
      // The picker closes itself right after this; then this screen has served its purpose, too.
      setTimeout(() => navigation.goBack());
    });
    navigation.navigate('MapPicker', { callbackId, compactListLabels: true, title: '选择位置' });
  };

  // The section of recent places is left out entirely while there are none. Each row uses its text
  // as the key, which requires that no place occurs twice among those shown.
  return (
    <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.page}>
      <Card style={styles.present}>
        <AppText kind="small" color="textSoft">
          当前选择
        </AppText>
        <AppText kind="heading">{place}</AppText>
        <View style={styles.location}>
          <Icon name="xshouhuodizhi" size={18} color="accent" />
          <AppText kind="small" color="textSoft">
            当前定位
          </AppText>
          <AppText kind="small" numberOfLines={1} style={styles.fill}>
            {place}
          </AppText>
          <Button label="重新定位" kind="outline" size="small" onPress={handleRelocate} />
        </View>
      </Card>
      <SavedAddresses onChoose={onChooseAddress} />
      {recents.length > 0 && (
        <Section title="最近使用">
          {recents.slice(0, SHOWN_PLACES).map((recent) => (
            <PlaceRow key={recent} name={recent} onPress={() => onChoosePlace(recent)} />
          ))}
        </Section>
      )}
      <CityGrid title="推荐城市" cities={hot} onChoose={onChooseCity} />
    </ScrollView>
  );
}

/**
 * `fill` lets the place take the width between its label and the button, and with one line
 * allowed, a long name is cut off instead of pushing the button out.
 */
const styles = StyleSheet.create({
  page: { gap: space.l, padding: space.l },
  present: { gap: space.xs },
  location: { flexDirection: 'row', alignItems: 'center', gap: space.s, marginTop: space.s },
  fill: { flex: 1 },
});
