import { useState } from 'react';

import { LoadingState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';

interface Props {
  /** Title of the order's page, shown while the app is looking for the order. */
  title: string;
  sample?: boolean;
  /** Whether the app is still looking for the order, which it will then open. */
  isOpeningOrder: boolean;
  children: React.ReactNode;
}

/**
 * Hides a list of orders while the app opens one of them, for example after a press on a notification. The list appears
 * when the user comes back from that order.
 */
export function HideWhileOpeningOrder({ title, sample, isOpeningOrder, children }: Props) {
  const isScreenVisible = useIsScreenVisible();
  const [isHidden, setHidden] = useState(isOpeningOrder);
  if (isHidden && !isOpeningOrder && isScreenVisible) setHidden(false);
  if (!isHidden) return children;
  return (
    <Screen header={<ScreenHeader title={title} sample={sample} />}>
      <LoadingState label="正在为您定位订单..." />
    </Screen>
  );
}
