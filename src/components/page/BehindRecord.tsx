import { useState } from 'react';

import { useInFront } from '../../services/navigation/useInFront';
import { PaleDetail } from './Pale';
import { Screen } from './Screen';
import { ScreenHeader } from './ScreenHeader';

interface Props {
  /** Of the record's page. */
  title: string;
  sample?: boolean;
  /** The record is being looked for, and will open by itself. */
  seeking: boolean;
  /** The list. */
  children: React.ReactNode;
}

/** A list that was opened for one of its records: people see it once they come back from that one. */
export function BehindRecord({ title, sample, seeking, children }: Props) {
  const inFront = useInFront();
  const [isBehind, setBehind] = useState(seeking);
  if (isBehind && !seeking && inFront) setBehind(false);
  if (!isBehind) return children;
  return (
    <Screen header={<ScreenHeader title={title} sample={sample} />}>
      <PaleDetail />
    </Screen>
  );
}
