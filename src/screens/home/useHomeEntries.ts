import { useEffect, useEffectEvent, useState } from 'react';

import type { RecommendBanner } from '../../api/base/home';
import { loadBanners, loadIcons, readCachedIcons, type ShopHomeIcon } from '../../services/homeEntries';

/** The banners and the icon grid; the grid is there at once, as the last run left it. */
export function useHomeEntries() {
  const [banners, setBanners] = useState<RecommendBanner[]>([]);
  const [icons, setIcons] = useState<ShopHomeIcon[]>([]);

  const reload = async () => {
    await Promise.all([
      loadBanners().then((loaded) => loaded && setBanners(loaded)),
      loadIcons().then((loaded) => loaded && setIcons(loaded)),
    ]);
  };

  const load = useEffectEvent(reload);
  useEffect(() => {
    void readCachedIcons().then((cached) => {
      if (cached) setIcons(cached);
      return load();
    });
  }, []);

  return { banners, icons, reload };
}
