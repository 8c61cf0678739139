import { useScreenData } from '../../../hooks/useScreenData';
import type { TalentCatalogActiveEntry } from '../../../services/campaigns/activeOrders';
import type { CampaignVariant } from '../../../services/campaigns/products';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { CAMPAIGNS } from '../campaigns';

/** The user's running orders of one kind; nothing is said of them until all are known. */
export function useActiveOrders(variant: CampaignVariant) {
  const navigation = useAppNavigation();
  const { data, reload } = useScreenData(variant, (wanted) => CAMPAIGNS[wanted].loadActive(), {
    whenEmpty: 'failed',
    sharedKey: 'running campaigns',
  });

  const viewProgress = ({ orderId }: TalentCatalogActiveEntry) => {
    if (variant === 'cutOne') return navigation.push('DrCutOneDetail', { orderId });
    const item = data?.joined.get(orderId);
    navigation.push('DrGroupBuyDetail', item?.shareUuid ? { fromParticipation: true, item } : { orderId });
  };

  return { active: data?.entries, viewProgress, reload };
}
