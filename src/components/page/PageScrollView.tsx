import type { ScrollViewInstance, ScrollViewProps } from 'react-native';

import { FormScrollView } from '../../platform/view/FormScrollView';
import { HeaderDividerOnScroll } from './HeaderDivider';

/** Scroll view for a page with a fixed header. While the page is scrolled, a line separates it from the header. */
export const PageScrollView = (props: ScrollViewProps & { ref?: React.Ref<ScrollViewInstance> }) => (
  <HeaderDividerOnScroll>
    <FormScrollView {...props} />
  </HeaderDividerOnScroll>
);
