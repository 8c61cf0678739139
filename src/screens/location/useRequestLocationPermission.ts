/*
 * Asks for the location permission when the screen opens and keeps the answer as state, which is
 * undefined until the first request settles. A blocked permission counts as refused and also
 * brings up a dialog that leads to the phone's settings. The screen can repeat the request, or
 * report a refusal that shows up only when a position is read.
 */
import { useEffect, useState } from 'react';

import { getAmapAndroidSdkKey, getAmapIosSdkKey } from '../../config/amap';
import { createDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../platform/alerts/dialogs';
import { requestLocationPermission } from '../../platform/device/devicePosition';
import { initializeMap } from '../../platform/map/MapView';
import { openAppSettings } from '../../platform/otherApps/links';

type PermissionAnswer = 'granted' | 'refused';

async function requestPermission(): Promise<PermissionAnswer> {
  const origin = createDialogOrigin();
  // A request that throws counts as 'denied', so the answer can't stay undefined. No settings
  // dialog follows, because only 'blocked' leads there.
  const permission = await requestLocationPermission().catch(() => 'denied' as const);
  // Not awaited, so the caller gets 'refused' while the dialog is still open.
  if (permission === 'blocked') void offerSettings(origin);
  return permission === 'granted' ? 'granted' : 'refused';
}

async function offerSettings(origin: DialogOrigin): Promise<void> {
  const reason = '定位权限已被禁用，请在设置中开启定位权限';
  if (await showConfirm(origin, '定位权限被禁用', reason, { yes: '去设置', no: '取消' })) openAppSettings();
}

interface LocationPermission {
  permission: PermissionAnswer | undefined;
  askAgain: () => void;
  /** Call this if the phone refuses to tell its position, although the permission seemed to be granted. */
  handleRefusal: (origin: DialogOrigin) => void;
}

/** Initializes the map, and asks the user for the location permission when the screen opens. */
export function useRequestLocationPermission(): LocationPermission {
  const [permission, setPermission] = useState<PermissionAnswer>();
  useEffect(() => {
    initializeMap(getAmapAndroidSdkKey(), getAmapIosSdkKey());
    void requestPermission().then(setPermission);
  }, []);
  const handleRefusal = (origin: DialogOrigin) => {
    setPermission('refused');
    void offerSettings(origin);
  };
  return { permission, askAgain: () => void requestPermission().then(setPermission), handleRefusal };
}
