import type { ScrollViewInstance, ScrollViewProps } from 'react-native';

import { FormScroll } from '../../platform/view/FormScroll';
import { BelowHeader } from './BelowHeader';

/** What scrolls on a page whose header stays. */
export const PageScroll = (props: ScrollViewProps & { ref?: React.Ref<ScrollViewInstance> }) => (
  <BelowHeader>
    <FormScroll {...props} />
  </BelowHeader>
);
