import { useEffect, useState } from 'react';

import { getAmapAndroidSdkKey, getAmapIosSdkKey } from '../../config/amap';
import { showAlert } from '../../platform/alerts/alert';
import { askForLocationPermission } from '../../platform/device/devicePosition';
import { initializeMap } from '../../platform/map/MapView';
import { openAppSettings } from '../../platform/otherApps/links';

type Answer = 'granted' | 'refused';

async function askUser(): Promise<Answer> {
  const permission = await askForLocationPermission().catch(() => 'denied' as const);
  if (permission === 'blocked') tellBlocked();
  return permission === 'granted' ? 'granted' : 'refused';
}

const tellBlocked = () =>
  showAlert('定位权限被禁用', '定位权限已被禁用，请在设置中开启定位权限', [
    { text: '取消', style: 'cancel' },
    { text: '去设置', onPress: openAppSettings },
  ]);

interface LocationPermission {
  answer: Answer | undefined;
  /** Asks once more. */
  ask: () => void;
  /** The phone has refused the position itself. */
  refuse: () => void;
}

/** Prepares the map, and asks when the picker opens. */
export function useLocationPermission(): LocationPermission {
  const [answer, setAnswer] = useState<Answer>();
  useEffect(() => {
    initializeMap(getAmapAndroidSdkKey(), getAmapIosSdkKey());
    void askUser().then(setAnswer);
  }, []);
  const refuse = () => {
    setAnswer('refused');
    tellBlocked();
  };
  return { answer, ask: () => void askUser().then(setAnswer), refuse };
}
