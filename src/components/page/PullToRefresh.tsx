import { RefreshControl, type RefreshControlProps } from 'react-native';

import { colors } from '../tokens';

/** Reloads a scroll view or list when the user pulls it down. Pass it as `refreshControl`. */
export function PullToRefresh(props: Pick<RefreshControlProps, 'refreshing' | 'onRefresh'>) {
  return <RefreshControl tintColor={colors.accent} colors={[colors.accent]} {...props} />;
}
