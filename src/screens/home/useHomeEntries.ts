/*
 * Keeps the banners and icons in state, which fills from an early answer, then from the cache,
 * then from a load that starts once both caches are read.
 */
import { useEffect, useEffectEvent, useState } from 'react';

import type { RecommendBanner } from '../../api/base/home';
import { answerSoFar, takeOrDo } from '../../services/home/headStart';
import {
  loadBanners,
  loadIcons,
  readCachedBanners,
  readCachedIcons,
  type ShopHomeIcon,
} from '../../services/home/homeEntries';

/** The banners and the icon grid: at once as the last run left them, undefined while nothing is known of them. */
export function useHomeEntries() {
  const [banners, setBanners] = useState(() => answerSoFar<RecommendBanner[] | null>('banners') ?? undefined);
  const [icons, setIcons] = useState(() => answerSoFar<ShopHomeIcon[] | null>('icons') ?? undefined);

  const reload = async () => {
    // A load that gives null keeps what is there. If there was nothing, the list becomes empty
    // instead of undefined.
    await Promise.all([
      takeOrDo('banners', loadBanners).then((loaded) => setBanners((before) => loaded ?? before ?? [])),
      takeOrDo('icons', loadIcons).then((loaded) => setIcons((before) => loaded ?? before ?? [])),
    ]);
  };

  const load = useEffectEvent(reload);
  useEffect(() => {
    void Promise.all([readCachedBanners(), readCachedIcons()]).then(([keptBanners, keptIcons]) => {
      // Whatever is already in state wins over the cache.
      setBanners((before) => before ?? keptBanners ?? undefined);
      setIcons((before) => before ?? keptIcons ?? undefined);
      return load();
    });
  }, []);

  return { banners, icons, reload };
}
