import { findCityByName } from '../location/divisions';
import { getShops, type Shop } from '../shops/shopList';

/** The region of the demo agent 周敏. */
export const AGENT_REGION = { city: '贵阳市', district: '观山湖区', full_text: '贵州省贵阳市观山湖区' };
const AGENT_UUID = 'person-zhou';

const guiyangShops = () => getShops(findCityByName('贵阳')!);

const isInRegion = ({ area }: Shop) => area.name === AGENT_REGION.district;

/** Returns a shop outside the region. It belongs to the agent, too, because it entered her code when it applied. */
export const findShopOutsideRegion = (): Shop => guiyangShops().find((shop) => !isInRegion(shop))!;

export const getAgentShops = (): Shop[] => [...guiyangShops().filter(isInRegion), findShopOutsideRegion()];

/** Returns the uuid of the agent who earns commission on this shop's payments, or undefined if there is none. */
export const findAgentUuid = (shop: Shop): string | undefined =>
  shop.city === findCityByName('贵阳') && (isInRegion(shop) || shop.id === findShopOutsideRegion().id)
    ? AGENT_UUID
    : undefined;
