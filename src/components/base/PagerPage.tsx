import { useRef } from 'react';
import { View, type ViewInstance, type ViewProps } from 'react-native';

import { useAllowFocus } from '../../platform/view/useAllowFocus';

/** One page of a pager. Keyboard and screen reader only reach its content while it is the current page. */
export function PagerPage({ isCurrent, ...props }: ViewProps & { isCurrent: boolean }) {
  const view = useRef<ViewInstance>(null);
  useAllowFocus(view, isCurrent);
  return <View ref={view} aria-hidden={!isCurrent} {...props} />;
}
