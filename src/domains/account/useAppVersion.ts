import { useEffect, useState } from 'react';

import { getAppVersionText } from '../../platform/device/appVersion';

/** Empty until the version has been read. */
export function useAppVersion(): string {
  const [version, setVersion] = useState('');
  useEffect(() => void getAppVersionText().then(setVersion), []);
  return version;
}
