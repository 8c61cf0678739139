import { useEffect, useEffectEvent, useState } from 'react';

import type { RecommendBanner } from '../../api/base/home';
import { getEarlyResult, takeEarlyOrStart } from '../../services/home/earlyTasks';
import {
  loadAndCacheBanners,
  loadAndCacheIcons,
  loadCachedBanners,
  loadCachedIcons,
  type ShopHomeIcon,
} from '../../services/home/homeEntries';

/**
 * Returns the banners and icons of the home page. Until they are loaded, returns those that were stored when the app
 * was last used, or undefined if there are none.
 */
export function useHomeBannersAndIcons() {
  const [banners, setBanners] = useState(() => getEarlyResult<RecommendBanner[] | null>('banners') ?? undefined);
  const [icons, setIcons] = useState(() => getEarlyResult<ShopHomeIcon[] | null>('icons') ?? undefined);

  const reload = async () => {
    await Promise.all([
      takeEarlyOrStart('banners', loadAndCacheBanners).then((loaded) => setBanners((before) => loaded ?? before ?? [])),
      takeEarlyOrStart('icons', loadAndCacheIcons).then((loaded) => setIcons((before) => loaded ?? before ?? [])),
    ]);
  };

  const load = useEffectEvent(reload);
  useEffect(() => {
    void Promise.all([loadCachedBanners(), loadCachedIcons()]).then(([keptBanners, keptIcons]) => {
      setBanners((before) => before ?? keptBanners ?? undefined);
      setIcons((before) => before ?? keptIcons ?? undefined);
      return load();
    });
  }, []);

  return { banners, icons, reload };
}
