import { useRef } from 'react';
import { View, type ViewInstance, type ViewProps } from 'react-native';

import { useReach } from '../../platform/view/reach';

/** One of several pages of which one is in sight: nobody gets into the others by keys or by listening. */
export function Turned({ inSight, ...props }: ViewProps & { inSight: boolean }) {
  const view = useRef<ViewInstance>(null);
  useReach(view, inSight);
  return <View ref={view} aria-hidden={!inSight} {...props} />;
}
