import { Camera, CameraView, type BarcodeScanningResult, type BarcodeType } from 'expo-camera';
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet } from 'react-native';

import { createDialogOrigin } from '../alerts/dialogOrigin';
import { onForeground } from '../device/foreground';
import { openAppSettings } from '../otherApps/links';
import { requestPermission, withCorrectCanAskAgain } from './permission';

export interface CodeScannerProps {
  torch: boolean;
  /** Called with the text of the code in front of the camera, again and again while the code is visible. */
  onRead: (text: string) => void;
  /** Called when the camera starts, and also when the user returns to the app. */
  onStart: () => void;
  /** Called if there is no camera, or if it can't be used now. */
  onUnavailable: () => void;
}

const CODE_TYPES: BarcodeType[] = ['qr', 'ean13', 'ean8', 'code128', 'code39', 'code93', 'codabar', 'upc_a', 'upc_e'];

/**
 * Shows what the back camera sees, and reads QR codes and barcodes. Fills its parent. The camera runs as long as this
 * component is mounted.
 */
export function CodeScanner({ torch, onStart, onRead, onUnavailable }: CodeScannerProps) {
  const notifyStart = useEffectEvent(onStart);
  useEffect(() => {
    notifyStart();
    return onForeground(() => notifyStart());
  }, []);
  return (
    <CameraView
      facing="back"
      enableTorch={torch}
      barcodeScannerSettings={{ barcodeTypes: CODE_TYPES }}
      style={StyleSheet.absoluteFill}
      onBarcodeScanned={(code) => onRead(getCodeText(code))}
      onMountError={onUnavailable}
    />
  );
}

/**
 * Returns the text of a scanned code. For QR codes, prefers `raw`: Android's `data` omits half of a business card, and
 * the "tel:" of a phone number. But if `raw` has unreadable characters, uses `data`.
 */
const getCodeText = ({ type, data, raw }: BarcodeScanningResult) =>
  type === 'qr' && raw && !raw.includes('\uFFFD') ? raw : data;

export interface CameraPermission {
  /** `undefined` until the user has answered. */
  granted?: boolean;
  request: () => void;
}

/**
 * Asks for the camera permission when the screen opens. If the user has refused it before, asks only when `request` is
 * called.
 */
export function useRequestCameraPermission(): CameraPermission {
  const [granted, setGranted] = useState<boolean>();

  useEffect(() => {
    const updateGranted = async () => setGranted((await getCameraPermission()).granted);
    const requestUnlessRefused = async () => {
      const { status, canAskAgain } = await getCameraPermission();
      const hasRefused = status === 'denied' && canAskAgain;
      if (hasRefused) setGranted(false);
      else setGranted((await requestCameraPermission()) === 'granted');
    };
    void requestUnlessRefused();
    // Check again: the user may have allowed the camera in the phone's settings.
    return onForeground(() => void updateGranted());
  }, []);

  const requestAgain = async () => {
    const { isLatestAction } = createDialogOrigin();
    const answer = await requestCameraPermission();
    setGranted(answer === 'granted');
    if (answer === 'blocked' && isLatestAction()) openAppSettings();
  };
  return { granted, request: () => void requestAgain() };
}

const getCameraPermission = withCorrectCanAskAgain('android.permission.CAMERA', Camera.getCameraPermissionsAsync);
const requestCameraPermission = () =>
  requestPermission('相机权限：用于扫描二维码和条形码', getCameraPermission, Camera.requestCameraPermissionsAsync);
