import { ExpoGaodeMapModule, Marker, MapView as NativeMap, type MapViewRef } from 'expo-gaode-map';
import { useImperativeHandle, useRef } from 'react';
import { Platform, type StyleProp, type ViewStyle } from 'react-native';

/** A point in GCJ-02 degrees, the coordinate system of Chinese maps. */
export interface MapPoint {
  latitude: number;
  longitude: number;
}

export interface MapViewHandle {
  moveCamera: (target: MapPoint, zoom: number, durationMs: number) => void;
}

export interface MapViewProps {
  ref?: React.Ref<MapViewHandle>;
  /** The position that the map shows first. Use `moveCamera` to move it later. */
  initialCamera: { target: MapPoint; zoom: number };
  marker?: MapPoint;
  /** Whether the user can move and zoom the map. */
  gestures?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Call this before a map is rendered: the map SDK needs its keys, and the user's consent to the privacy policy. */
export function initializeMap(androidKey: string, iosKey: string): void {
  ExpoGaodeMapModule.setPrivacyConfig({ hasShow: true, hasContainsPrivacy: true, hasAgree: true });
  // Don't start the SDK without a key for this operating system: it would fail.
  if (Platform.OS === 'android' ? androidKey : iosKey) ExpoGaodeMapModule.initSDK({ androidKey, iosKey });
}

export function MapView({ ref, initialCamera, marker, gestures = true, style }: MapViewProps) {
  const map = useRef<MapViewRef>(null);
  const latestCamera = useRef<typeof initialCamera>(null);
  useImperativeHandle(ref, () => ({
    moveCamera(target, zoom, durationMs) {
      latestCamera.current = { target, zoom };
      void map.current?.moveCamera({ target, zoom }, durationMs);
    },
  }));
  // When Android's map has loaded, it jumps back to its initial position. So repeat the last move that was requested in
  // the meantime.
  const moveAgain = () => void (latestCamera.current && map.current?.moveCamera(latestCamera.current, 0));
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
