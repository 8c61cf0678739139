import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Screen } from '../../components/Screen';
import { ScreenHeader } from '../../components/ScreenHeader';
import { SearchField } from '../../components/SearchField';
import { Tabs } from '../../components/Tabs';
import { space } from '../../components/tokens';
import { chooseAddress, chooseCity, chooseDistrict, chooseRecentPlace } from '../../services/location/choosePlace';
import { useGoBack } from '../../services/navigation/useGoBack';
import { CitiesTab } from './CitiesTab';
import { MyAddressTab } from './MyAddressTab';
import { useCityCatalogue } from './useCityCatalogue';

const TABS = [
  { key: 'my_address', label: '我的地址' },
  { key: 'cities', label: '国内城市' },
] as const;

/** The user says around which place shops are looked for. Every choice closes the screen. */
export function CitySelect() {
  const goBack = useGoBack();
  const navigation = useNavigation();
  const catalogue = useCityCatalogue();
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('my_address');
  const [search, setSearch] = useState('');

  /** A slow choice may end when the user has left by themselves. */
  const close = () => navigation.isFocused() && goBack();

  /** The choice goes on looking for the place's point while the shops already load. */
  const closeAfter = (choice: Promise<void>) => {
    void choice;
    close();
  };
  const handleCitySelect = (city: Parameters<typeof chooseCity>[0]) => closeAfter(chooseCity(city));

  return (
    <Screen scroll={false} header={<ScreenHeader title="城市/区县/商场等地点" />}>
      {tab === 'cities' && (
        <View style={styles.search}>
          <SearchField placeholder="搜索城市或区县" value={search} onChangeText={setSearch} />
        </View>
      )}
      <Tabs tabs={TABS} chosen={tab} onChoose={setTab} />
      {tab === 'my_address' ? (
        <MyAddressTab
          hot={catalogue.hot}
          onChooseCity={handleCitySelect}
          onChooseAddress={(address) => void chooseAddress(address, catalogue.cities).then((taken) => taken && close())}
          onChoosePlace={(place) => closeAfter(chooseRecentPlace(place))}
        />
      ) : (
        <CitiesTab
          catalogue={catalogue}
          query={search.trim()}
          onChooseCity={handleCitySelect}
          onChooseDistrict={(district) => closeAfter(chooseDistrict(district, catalogue.cities))}
        />
      )}
    </Screen>
  );
}

const styles = StyleSheet.create({
  search: { flexDirection: 'row', paddingHorizontal: space.l, paddingBottom: space.xs },
});
