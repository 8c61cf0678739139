import type { ScrollView, ScrollViewProps } from 'react-native';

import { FormScroll } from '../../platform/view/FormScroll';
import { BelowHeader, type BelowHeaderProps } from './BelowHeader';

/** What scrolls on a page whose header stays. */
export const PageScroll = ({
  beside,
  ...props
}: ScrollViewProps & Pick<BelowHeaderProps, 'beside'> & { ref?: React.Ref<ScrollView> }) => (
  <BelowHeader beside={beside}>
    <FormScroll {...props} />
  </BelowHeader>
);
