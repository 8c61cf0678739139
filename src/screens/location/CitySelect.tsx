/*
 * Holds the two tabs for choosing a place, the search text and the city catalogue, and turns each
 * choice into a call that sets the place. Cities, districts and recent places close the screen
 * without waiting for that call. A saved address is different: the screen waits for the result and
 * closes only if the address was taken.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { SearchField } from '../../components/controls/SearchField';
import { SegmentedControl } from '../../components/controls/SegmentedControl';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { space } from '../../components/tokens';
import {
  setPlaceToAddress,
  setPlaceToCity,
  setPlaceToDistrict,
  setPlaceToRecent,
} from '../../services/location/choosePlace';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { CitiesTab } from './CitiesTab';
import { MyPlacesTab } from './MyPlacesTab';
import { useCityCatalogue } from './useCityCatalogue';

/**
 * `as const` keeps the keys as literal types, from which the type of the `tab` state is derived. A
 * new tab therefore needs an entry here and a branch in the rendering below.
 */
const TABS = [
  { key: 'my_address', label: '我的地址' },
  { key: 'cities', label: '国内城市' },
] as const;

/** Lets the user choose the place around which the app searches for shops. Closes after the choice. */
export function CitySelect() {
  const navigation = useAppNavigation();
  const { unlocated } = useParams('CitySelect');
  // Loaded here and not in a tab, because both tabs use it and switching between them unmounts the
  // other one.
  const catalogue = useCityCatalogue();
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('my_address');
  // Kept above the tabs for the same reason: the text is still there when the user comes back to
  // the city tab.
  const [search, setSearch] = useState('');

  /** Closes the screen at once. The coordinates of the new place are looked up in the background. */
  const closeAtOnce = (choice: Promise<void>) => {
    // Deliberately not awaited, so that a slow look-up can't hold the screen open.
    void choice;
    navigation.goBack();
  };
  const handleCitySelect = (city: Parameters<typeof setPlaceToCity>[0]) => closeAtOnce(setPlaceToCity(city));

  // The search field appears only with the city tab, the only one that takes a query. Addresses
  // and districts are passed on together with the catalogue's cities, as they stand at the moment
  // of the choice.
  return (
    <Screen scroll={false} header={<ScreenHeader title="城市/区县/商场等地点" />}>
      <View style={styles.head}>
        {unlocated && (
          <AppText kind="small" color="textSoft">
            未能获取您的位置，请选择城市或地址，为您展示附近的店铺
          </AppText>
        )}
        {tab === 'cities' && (
          <View style={styles.search}>
            <SearchField background="card" placeholder="搜索城市或区县" value={search} onChangeText={setSearch} />
          </View>
        )}
        <SegmentedControl options={TABS} selectedKey={tab} onSelect={setTab} />
      </View>
      {tab === 'my_address' ? (
        <MyPlacesTab
          hotCities={catalogue.hotCities}
          onChooseCity={handleCitySelect}
          onChooseAddress={(address) =>
            void setPlaceToAddress(address, catalogue.cities).then((taken) => taken && navigation.goBack())
          }
          onChoosePlace={(place) => closeAtOnce(setPlaceToRecent(place))}
        />
      ) : (
        <CitiesTab
          catalogue={catalogue}
          query={search.trim()}
          onChooseCity={handleCitySelect}
          onChooseDistrict={(district) => closeAtOnce(setPlaceToDistrict(district, catalogue.cities))}
        />
      )}
    </Screen>
  );
}

const styles = StyleSheet.create({
  head: { gap: space.m, paddingTop: space.s, paddingHorizontal: space.l, paddingBottom: space.m },
  search: { flexDirection: 'row' },
});
