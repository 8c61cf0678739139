/*
 * Asks for the location permission and keeps the answer as state, which is undefined until the
 * first answer arrives. A blocked permission counts as refused, and also opens a dialog that leads
 * to the settings. Returning from the settings doesn't update the answer by itself: that takes a
 * call of `ask`.
 */
import { useEffect, useState } from 'react';

import { getAmapAndroidSdkKey, getAmapIosSdkKey } from '../../config/amap';
import { createDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../platform/alerts/dialogs';
import { requestLocationPermission } from '../../platform/device/devicePosition';
import { initializeMap } from '../../platform/map/MapView';
import { openAppSettings } from '../../platform/otherApps/links';

type Answer = 'granted' | 'refused';

async function askUser(): Promise<Answer> {
  const origin = createDialogOrigin();
  // A request that fails counts as denied, so that the caller still gets an answer.
  const permission = await requestLocationPermission().catch(() => 'denied' as const);
  // Not awaited, so that the answer doesn't wait until the user closes the dialog.
  if (permission === 'blocked') void offerSettings(origin);
  return permission === 'granted' ? 'granted' : 'refused';
}

async function offerSettings(origin: DialogOrigin): Promise<void> {
  const reason = '定位权限已被禁用，请在设置中开启定位权限';
  if (await showConfirm(origin, '定位权限被禁用', reason, { yes: '去设置', no: '取消' })) openAppSettings();
}

interface LocationPermission {
  answer: Answer | undefined;
  /** Asks once more. */
  ask: () => void;
  /** The phone has refused the position itself. */
  refuse: (origin: DialogOrigin) => void;
}

/** Prepares the map, and asks when the picker opens. */
export function useLocationPermission(): LocationPermission {
  const [answer, setAnswer] = useState<Answer>();
  useEffect(() => {
    initializeMap(getAmapAndroidSdkKey(), getAmapIosSdkKey());
    void askUser().then(setAnswer);
  }, []);
  const refuse = (origin: DialogOrigin) => {
    setAnswer('refused');
    void offerSettings(origin);
  };
  return { answer, ask: () => void askUser().then(setAnswer), refuse };
}
