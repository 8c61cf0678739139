import { useScreenData } from '../../../hooks/useScreenData';
import type { TalentCatalogActiveEntry } from '../../../services/campaigns/activeOrders';
import type { CampaignVariant } from '../../../services/campaigns/products';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { CAMPAIGNS } from '../campaigns';

/**
 * Loads the user's running orders of one kind of campaign. `activeOrders` stays undefined until all have loaded, so
 * that the user can't start the same campaign twice.
 */
export function useActiveOrders(variant: CampaignVariant) {
  const navigation = useAppNavigation();
  const { data, isLoading, reload } = useScreenData(variant, (wanted) => CAMPAIGNS[wanted].loadActiveOrders(), {
    whenEmpty: 'failed',
    sharedKey: 'running campaigns',
  });

  const viewProgress = ({ orderId }: TalentCatalogActiveEntry) => {
    if (variant === 'cutOne') return navigation.push('DrCutOneDetail', { orderId });
    const item = data?.joined.get(orderId);
    navigation.push('DrGroupBuyDetail', item?.shareUuid ? { fromParticipation: true, item } : { orderId });
  };

  return { activeOrders: data?.entries, isLoading, viewProgress, reload };
}
