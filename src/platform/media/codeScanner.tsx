import { CameraView, useCameraPermissions, type BarcodeType } from 'expo-camera';
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';

import { openAppSettings } from '../otherApps/links';

export interface CodeCameraProps {
  torch: boolean;
  /** The text of a code in front of the camera, again and again while it is there. */
  onRead: (text: string) => void;
  /** There is no camera, or it can't be used now. */
  onUnavailable: () => void;
}

const CODES: BarcodeType[] = ['qr', 'ean13', 'ean8', 'code128', 'code39', 'code93', 'codabar', 'upc_a', 'upc_e'];

/** The back camera, filling its parent; it runs for as long as it is drawn. */
export function CodeCamera({ torch, onRead, onUnavailable }: CodeCameraProps) {
  return (
    <CameraView
      facing="back"
      enableTorch={torch}
      barcodeScannerSettings={{ barcodeTypes: CODES }}
      style={StyleSheet.absoluteFill}
      onBarcodeScanned={({ data }) => onRead(data)}
      onMountError={onUnavailable}
    />
  );
}

export interface CameraPermission {
  /** Unknown until the user has answered. */
  granted?: boolean;
  ask: () => void;
}

/** Asks for the camera when the screen opens. */
export function useCameraPermission(): CameraPermission {
  const [permission, request] = useCameraPermissions();
  const undecided = permission?.status === 'undetermined';
  const ask = () => (permission?.canAskAgain === false ? openAppSettings() : void request());

  useEffect(() => {
    if (undecided) void request();
  }, [undecided, request]);

  return { granted: undecided ? undefined : permission?.granted, ask };
}
