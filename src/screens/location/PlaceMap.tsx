import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { getAmapAndroidSdkKey, getAmapIosSdkKey } from '../../config/amap';
import { initializeMap, MapView } from '../../platform/map/MapView';
import type { Coordinates } from '../../services/location/coordinates';

/** A small map with a pin. The user can't move it. */
export function PlaceMap({ point }: { point: Coordinates }) {
  useState(() => initializeMap(getAmapAndroidSdkKey(), getAmapIosSdkKey()));
  return (
    <View pointerEvents="none" style={styles.frame}>
      <MapView
        key={`${point.latitude},${point.longitude}`}
        gestures={false}
        initialCamera={{ target: point, zoom: 15 }}
        marker={point}
        style={styles.map}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { height: 112, overflow: 'hidden' },
  // The pin is drawn above the centre of the map. The extra height moves it to the middle of the frame.
  map: { height: 152 },
});
