import { ExpoGaodeMapModule, Marker, MapView as NativeMap, type MapViewRef } from 'expo-gaode-map';
import { useImperativeHandle, useRef } from 'react';
import { Platform, type StyleProp, type ViewStyle } from 'react-native';

/** In GCJ-02 degrees. */
export interface MapPoint {
  latitude: number;
  longitude: number;
}

export interface MapViewHandle {
  moveCamera: (target: MapPoint, zoom: number, durationMs: number) => void;
}

export interface MapViewProps {
  ref?: React.Ref<MapViewHandle>;
  /** Where the map opens; later moves go through the handle. */
  initialCamera: { target: MapPoint; zoom: number };
  /** The one place that is marked. */
  marker?: MapPoint;
  /** Whether the finger moves and zooms the map. */
  gestures?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The provider's map wants its keys, and to know that the user has agreed to the privacy policy, before it is drawn. */
export function initializeMap(androidKey: string, iosKey: string): void {
  ExpoGaodeMapModule.setPrivacyConfig({ hasShow: true, hasContainsPrivacy: true, hasAgree: true });
  // Without a key of its own, an iPhone's part fails, whatever else it is given.
  if (Platform.OS === 'android' ? androidKey : iosKey) ExpoGaodeMapModule.initSDK({ androidKey, iosKey });
}

export function MapView({ ref, initialCamera, marker, gestures = true, style }: MapViewProps) {
  const map = useRef<MapViewRef>(null);
  const latest = useRef<typeof initialCamera>(null);
  useImperativeHandle(ref, () => ({
    moveCamera(target, zoom, durationMs) {
      latest.current = { target, zoom };
      void map.current?.moveCamera({ target, zoom }, durationMs);
    },
  }));
  // Android's map goes to where it opened once it has loaded, wherever it was moved before.
  const moveAgain = () => void (latest.current && map.current?.moveCamera(latest.current, 0));
  return (
    <NativeMap
      ref={map}
      style={style}
      initialCameraPosition={initialCamera}
      onLoad={Platform.OS === 'android' ? moveAgain : undefined}
      scrollGesturesEnabled={gestures}
      zoomGesturesEnabled={gestures}
      myLocationEnabled={false}
      myLocationButtonEnabled={false}
    >
      {marker && <Marker position={marker} />}
    </NativeMap>
  );
}
