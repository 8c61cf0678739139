import { openLink } from './links';
import { amapLink } from './mapLink';
import type { Destination } from './navigateTo';

/** A browser has no map application to ask: the map's web page leads there. */
export const navigateTo = ({ name, address, latitude, longitude }: Destination): Promise<boolean> =>
  openLink(
    amapLink(
      address ? encodeURIComponent(`${name} ${address}`) : `${longitude},${latitude},${encodeURIComponent(name)}`,
    ),
  );
