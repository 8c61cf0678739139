import { cityNamed } from '../location/divisions';
import { shopsOf, type Shop } from '../shops/shopList';

/** What 周敏 looks after. */
export const REGION = { city: '贵阳市', district: '观山湖区', full_text: '贵州省贵阳市观山湖区' };
const ZHOU = 'person-zhou';

const ofTown = () => shopsOf(cityNamed('贵阳')!);

const isInRegion = ({ area }: Shop) => area.name === REGION.district;

/** Lies elsewhere, but has named her code when it applied. */
export const boundShop = (): Shop => ofTown().find((shop) => !isInRegion(shop))!;

export const regionShops = (): Shop[] => [...ofTown().filter(isInRegion), boundShop()];

/** Who earns on what is paid there. */
export const agentOf = (shop: Shop): string | undefined =>
  shop.city === cityNamed('贵阳') && (isInRegion(shop) || shop.id === boundShop().id) ? ZHOU : undefined;
