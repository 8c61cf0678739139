import { useState } from 'react';

import { LoadingState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';

interface Props {
  /** Of the order's page. */
  title: string;
  sample?: boolean;
  /** The order is being looked for, and will open by itself. */
  seeking: boolean;
  /** The list. */
  children: React.ReactNode;
}

/** A list of orders that was opened for one of them: people see it once they come back from that one. */
export function BehindOrder({ title, sample, seeking, children }: Props) {
  const isScreenVisible = useIsScreenVisible();
  const [isBehind, setBehind] = useState(seeking);
  if (isBehind && !seeking && isScreenVisible) setBehind(false);
  if (!isBehind) return children;
  return (
    <Screen header={<ScreenHeader title={title} sample={sample} />}>
      <LoadingState label="正在为您定位订单..." />
    </Screen>
  );
}
