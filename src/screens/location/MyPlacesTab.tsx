/*
 * Shows the current place with a small map and offers saved addresses, recent places and popular
 * cities below it. The place and its coordinates come from the store, so the card follows when
 * they change; recent places are read from storage once. Choices from the lists go to the parent,
 * which also closes the screen. A point picked on the map is handled here instead, including the
 * closing.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useShallow } from 'zustand/react/shallow';

import type { ShippingAddress } from '../../api/account/addresses';
import type { CityItem } from '../../api/base/cities';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import { Section } from '../../components/lists/ListRow';
import { SpacedSections } from '../../components/lists/SpacedSections';
import { PageScrollView } from '../../components/page/PageScrollView';
import { colors, MIN_TOUCH_SIZE, space, TEXT_BESIDE_IMAGE } from '../../components/tokens';
import { useChooserScreen } from '../../hooks/useChooserScreen';
import { setPlaceToPickedPoint } from '../../services/location/choosePlace';
import type { MapPickerResult } from '../../services/location/mapPickerResult';
import { recentPlaces } from '../../services/location/recentPlaces';
import { getSearchCoordinates } from '../../services/location/searchAnchor';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useAppSelector } from '../../store/useAppSelector';
import { CityGrid } from './CityGrid';
import { PlaceMap } from './PlaceMap';
import { PlaceRow } from './PlaceRow';
import { SavedAddresses } from './SavedAddresses';

/**
 * A limit for the display only: the state keeps all the places that were read, and the first five
 * become rows.
 */
const SHOWN_PLACES = 5;

/**
 * None of these callbacks returns anything, so the tab can't tell whether a choice was taken; what
 * happens after it is up to the parent.
 */
interface Props {
  hotCities: CityItem[];
  onChooseCity: (city: CityItem) => void;
  onChooseAddress: (address: ShippingAddress) => void;
  onChoosePlace: (place: string) => void;
}

/** Shows the current place, and others to choose from: saved addresses, recent places and big cities. */
export function MyPlacesTab({ hotCities, onChooseCity, onChooseAddress, onChoosePlace }: Props) {
  const navigation = useAppNavigation();
  // The most precise text wins. An empty string counts as missing, so '' and "上海市" give "上海市", and
  // two empty strings give the dash.
  const place = useAppSelector(({ city }) => city.currentPreciseLocation || city.currentCity || '—');
  // `useShallow` compares the fields of the result, not its identity. If the selector builds a new
  // object each time, equal coordinates would otherwise count as a change whenever the store is
  // checked.
  const point = useAppSelector(useShallow(({ city }) => getSearchCoordinates(city)));
  const [recents, setRecents] = useState<string[]>([]);
  // `recents` starts empty, so its section first appears when the reading is done, and the cities
  // below move down then.
  useEffect(() => {
    void recentPlaces.read().then(setRecents);
  }, []);

  // Handles only what comes back from the map picker; the other choices don't pass through here.
  const choosePlace = (picked: MapPickerResult) => {
    // Not awaited, so that the closing doesn't depend on how long it takes to set the place.
    void setPlaceToPickedPoint(picked);
    // The map picker closes itself after this callback. Then close this screen, too.
    setTimeout(() => navigation.goBack());
  };
  // Connects the picker's answer to `choosePlace` and returns the handler that the button calls.
  // The options become what the picker reads as its parameters: its title, and
  // `compactListLabels`, which has to be exactly true to count.
  const handleRelocate = useChooserScreen('MapPicker', choosePlace, { compactListLabels: true, title: '选择位置' });

  // The map is left out while there are no coordinates, and the card then begins with the text.
  // Recent places carry an icon here because they stand on one page with other types of places.
  // Their text is also their key, so it must not repeat among the rows shown.
  return (
    <PageScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.page}>
      <SpacedSections>
        <Card unpadded style={styles.present}>
          {point && <PlaceMap point={point} />}
          <View style={styles.chosen}>
            <AppText kind="small" color="textSoft">
              当前选择
            </AppText>
            <AppText kind="display" numberOfLines={2}>
              {place}
            </AppText>
          </View>
          <View style={styles.location}>
            <View style={TEXT_BESIDE_IMAGE}>
              <AppText kind="caption" color="textFaint">
                当前定位
              </AppText>
              <AppText numberOfLines={1}>{place}</AppText>
            </View>
            <Touchable accessibilityLabel="重新定位" style={styles.relocate} onPress={handleRelocate}>
              <Icon name="locate" size={18} color="accentText" strokeWidth={2} />
              <AppText kind="small" strong color="accentText">
                重新定位
              </AppText>
            </Touchable>
          </View>
        </Card>
        <SavedAddresses onChoose={onChooseAddress} />
        {recents.length > 0 && (
          <Section title="最近使用">
            {recents.slice(0, SHOWN_PLACES).map((recent) => (
              <PlaceRow key={recent} icon="xliulanjilu" name={recent} onPress={() => onChoosePlace(recent)} />
            ))}
          </Section>
        )}
        <CityGrid title="推荐城市" cities={hotCities} onChoose={onChooseCity} />
      </SpacedSections>
    </PageScrollView>
  );
}

/**
 * `present` hides what overflows, so that the map is clipped to the card's edges. `location` may
 * wrap: if the text and the button don't fit side by side, the button moves to a second line, and
 * since 60 is only a minimum height, the row grows with it.
 */
const styles = StyleSheet.create({
  page: { paddingHorizontal: space.l, paddingBottom: space.xxl },
  present: { overflow: 'hidden' },
  chosen: { paddingVertical: space.m, paddingHorizontal: space.l },
  location: {
    minHeight: 60,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    columnGap: space.m,
    marginHorizontal: space.l,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
  relocate: { minHeight: MIN_TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', gap: 6 },
});
