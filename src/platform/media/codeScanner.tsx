import { Camera, CameraView, type BarcodeScanningResult, type BarcodeType } from 'expo-camera';
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet } from 'react-native';

import { createDialogOrigin } from '../alerts/dialogOrigin';
import { onForeground } from '../device/foreground';
import { openAppSettings } from '../otherApps/links';
import { askFor, untilNow } from './permission';

export interface CodeCameraProps {
  torch: boolean;
  /** The text of a code in front of the camera, again and again while it is there. */
  onRead: (text: string) => void;
  /** It sees something from now on, also once people have come back to the app. */
  onBegin: () => void;
  /** There is no camera, or it can't be used now. */
  onUnavailable: () => void;
}

const CODES: BarcodeType[] = ['qr', 'ean13', 'ean8', 'code128', 'code39', 'code93', 'codabar', 'upc_a', 'upc_e'];

/** The back camera, filling its parent; it runs for as long as it is drawn. */
export function CodeCamera({ torch, onBegin, onRead, onUnavailable }: CodeCameraProps) {
  const begin = useEffectEvent(onBegin);
  useEffect(() => {
    begin();
    return onForeground(() => begin());
  }, []);
  return (
    <CameraView
      facing="back"
      enableTorch={torch}
      barcodeScannerSettings={{ barcodeTypes: CODES }}
      style={StyleSheet.absoluteFill}
      onBarcodeScanned={(code) => onRead(textOf(code))}
      onMountError={onUnavailable}
    />
  );
}

/** Android's `data` is a reading of its own: half of a business card is missing, and a phone number stands bare. */
const textOf = ({ type, data, raw }: BarcodeScanningResult) =>
  type === 'qr' && raw && !raw.includes('\uFFFD') ? raw : data;

export interface CameraPermission {
  /** Unknown until the user has answered. */
  granted?: boolean;
  ask: () => void;
}

/** Asks for the camera when the screen opens; whoever has refused it is asked again when they press. */
export function useCameraPermission(): CameraPermission {
  const [granted, setGranted] = useState<boolean>();

  useEffect(() => {
    const look = async () => setGranted((await lookForCamera()).granted);
    const open = async () => {
      const { status, canAskAgain } = await lookForCamera();
      const hasRefused = status === 'denied' && canAskAgain;
      if (hasRefused) setGranted(false);
      else setGranted((await askForCamera()) === 'granted');
    };
    void open();
    // They may have allowed it in the settings.
    return onForeground(() => void look());
  }, []);

  const ask = async () => {
    const { isLatestAction } = createDialogOrigin();
    const answer = await askForCamera();
    setGranted(answer === 'granted');
    if (answer === 'blocked' && isLatestAction()) openAppSettings();
  };
  return { granted, ask: () => void ask() };
}

const lookForCamera = untilNow('android.permission.CAMERA', Camera.getCameraPermissionsAsync);
const askForCamera = () =>
  askFor('相机权限：用于扫描二维码和条形码', lookForCamera, Camera.requestCameraPermissionsAsync);
