import { useEffect, useState } from 'react';

import { getAmapAndroidSdkKey, getAmapIosSdkKey } from '../../config/amap';
import { showAlert } from '../../platform/alerts/alert';
import { askForLocationPermission } from '../../platform/device/devicePosition';
import { initializeMap } from '../../platform/map/MapView';
import { openAppSettings } from '../../platform/otherApps/links';

type Answer = 'granted' | 'refused';

async function askUser(): Promise<Answer> {
  const permission = await askForLocationPermission().catch(() => 'denied' as const);
  if (permission === 'blocked') {
    showAlert('定位权限被禁用', '定位权限已被禁用，请在设置中开启定位权限', [
      { text: '取消', style: 'cancel' },
      { text: '去设置', onPress: openAppSettings },
    ]);
  }
  return permission === 'granted' ? 'granted' : 'refused';
}

/** Prepares the map and asks when the picker opens; `ask` asks once more. */
export function useLocationPermission(): { answer: Answer | undefined; ask: () => void } {
  const [answer, setAnswer] = useState<Answer>();
  useEffect(() => {
    initializeMap(getAmapAndroidSdkKey(), getAmapIosSdkKey());
    void askUser().then(setAnswer);
  }, []);
  return { answer, ask: () => void askUser().then(setAnswer) };
}
