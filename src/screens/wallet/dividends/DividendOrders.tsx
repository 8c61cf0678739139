/*
 * Shows a fixed empty state and requests nothing.
 */
import { readText } from '../../../api/core/fields';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { useParams } from '../../../services/navigation/useParams';

/** Placeholder for a list that the server doesn't offer yet. */
export function DividendOrders() {
  // Read as text, so a missing id becomes an empty string and the hint is left out.
  const region = readText(useParams('DividendOrders').regionId);
  return (
    <Screen header={<ScreenHeader title="本期我的分红订单" />}>
      <EmptyState title="暂无本期分红订单" hint={region ? `地区 ID: ${region}` : undefined} />
    </Screen>
  );
}
