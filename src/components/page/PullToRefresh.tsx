import { RefreshControl, type RefreshControlProps } from 'react-native';

import { colors } from '../tokens';

/** Given to a list or page as its `refreshControl`: pulling the top down loads anew. */
export function PullToRefresh(props: Pick<RefreshControlProps, 'refreshing' | 'onRefresh'>) {
  return <RefreshControl tintColor={colors.accent} colors={[colors.accent]} {...props} />;
}
