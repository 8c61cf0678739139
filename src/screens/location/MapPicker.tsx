import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { Button } from '../../components/controls/Button';
import { SearchField } from '../../components/controls/SearchField';
import { Section } from '../../components/lists/Row';
import { Loading } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { space } from '../../components/tokens';
import { getAmapAndroidSdkKey, getAmapIosSdkKey } from '../../config/amap';
import { showAlert } from '../../platform/alert';
import { askForLocationPermission, openAppSettings } from '../../platform/devicePosition';
import { initializeMap, MapView, type MapViewHandle } from '../../platform/map/MapView';
import type { Coordinates } from '../../services/location/coordinates';
import { useParams } from '../../services/navigation/useParams';
import type { PlaceEntry } from './nearbyPlaces';
import { PlaceRow } from './PlaceRow';
import { useMapPicker } from './useMapPicker';

const ZOOM = 17;
const START = { target: { latitude: 39.9042, longitude: 116.4074 }, zoom: ZOOM };

const moveAmapCamera = (map: MapViewHandle | null, target: Coordinates, durationMs = 500) =>
  map?.moveCamera(target, ZOOM, durationMs);

/** The user points at a place: by where they are, on a list around it, or by its name. */
export function MapPicker() {
  const { callbackId, title, compactListLabels } = useParams('MapPicker');
  const isPermitted = useLocationPermission();
  const map = useRef<MapViewHandle>(null);
  const picker = useMapPicker({
    callbackId,
    compact: compactListLabels === true,
    isPermitted,
    onMove: (target) => moveAmapCamera(map.current, target),
  });

  return (
    <Screen
      scroll={false}
      header={
        <ScreenHeader
          title={title?.trim() || '选择位置'}
          right={<Button label="确定" kind="quiet" size="medium" onPress={picker.confirm} />}
        />
      }
    >
      <View style={styles.search}>
        <SearchField
          placeholder="搜索小区、写字楼、街道"
          value={picker.text}
          onChangeText={picker.setText}
          onClear={picker.clear}
        />
      </View>
      <View style={styles.map}>
        {isPermitted ? (
          <MapView ref={map} initialCamera={START} marker={picker.selected?.location} style={styles.fill} />
        ) : (
          <Loading label="等待定位权限..." />
        )}
      </View>
      <Places {...picker} />
    </Screen>
  );
}

function Places({ busy, results, nearby, selected, select, chooseResult }: ReturnType<typeof useMapPicker>) {
  if (busy === 'searching') return <Loading />;
  if (results.length > 0) {
    return (
      <List>
        {results.map((entry) => (
          <PlaceRow key={keyOf(entry)} name={entry.name} note={entry.address} onPress={() => chooseResult(entry)} />
        ))}
      </List>
    );
  }
  if (nearby.length > 0) {
    return (
      <List title="附近地址">
        {nearby.map((entry) => (
          <PlaceRow
            key={keyOf(entry)}
            name={entry.name}
            note={entry.address}
            distance={entry.distance}
            selected={entry === selected}
            onPress={() => select(entry)}
          />
        ))}
      </List>
    );
  }
  return <Loading label={busy === 'locating' ? '定位中...' : '等待定位...'} />;
}

const keyOf = ({ name, location }: PlaceEntry) => `${name}${location.latitude}${location.longitude}`;

const List = (section: React.ComponentProps<typeof Section>) => (
  <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.list}>
    <Section {...section} />
  </ScrollView>
);

/** Prepares the map and asks once, when the picker opens. */
function useLocationPermission(): boolean {
  const [isPermitted, setPermitted] = useState(false);
  useEffect(() => {
    initializeMap(getAmapAndroidSdkKey(), getAmapIosSdkKey());
    void askForLocationPermission()
      .catch(() => 'denied' as const)
      .then((permission) => {
        setPermitted(permission === 'granted');
        if (permission !== 'blocked') return;
        showAlert('定位权限被禁用', '定位权限已被禁用，请在设置中开启定位权限', [
          { text: '取消', style: 'cancel' },
          { text: '去设置', onPress: openAppSettings },
        ]);
      });
  }, []);
  return isPermitted;
}

const MAP_HEIGHT = 250;

const styles = StyleSheet.create({
  search: { flexDirection: 'row', paddingHorizontal: space.l, paddingBottom: space.s },
  map: { height: MAP_HEIGHT },
  fill: { flex: 1 },
  list: { padding: space.l },
});
