import { useRef } from 'react';
import { View, type ViewInstance, type ViewProps } from 'react-native';

import { useFocusAllowed } from '../../platform/view/useFocusAllowed';

/** One page of a pager. Keyboard and screen reader only reach its content while it is the current page. */
export function PagerPage({ isCurrent, ...props }: ViewProps & { isCurrent: boolean }) {
  const view = useRef<ViewInstance>(null);
  useFocusAllowed(view, isCurrent);
  return <View ref={view} aria-hidden={!isCurrent} {...props} />;
}
