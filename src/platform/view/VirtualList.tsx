import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';

export interface VirtualListProps<T> extends Pick<
  FlashListProps<T>,
  | 'data'
  | 'keyExtractor'
  | 'renderItem'
  | 'extraData'
  | 'getItemType'
  | 'numColumns'
  | 'drawDistance'
  | 'initialScrollIndex'
  | 'stickyHeaderIndices'
  | 'ItemSeparatorComponent'
  | 'maintainVisibleContentPosition'
  | 'onEndReached'
  | 'onScroll'
  | 'scrollEventThrottle'
  | 'onLayout'
  | 'onContentSizeChange'
  | 'refreshControl'
  | 'contentContainerStyle'
  | 'showsVerticalScrollIndicator'
  | 'keyboardShouldPersistTaps'
  | 'tabIndex'
> {
  data: T[];
  keyExtractor: (item: T, index: number) => string;
  onEndReachedThreshold?: number;
  ListHeaderComponent?: React.ReactElement;
  ListEmptyComponent?: React.ReactElement;
  ListFooterComponent?: React.ReactElement;
  ref?: React.Ref<VirtualListRef<T>>;
}

export type VirtualListRef<T> = Pick<
  FlashListRef<T>,
  'scrollToOffset' | 'scrollToIndex' | 'getFirstVisibleIndex' | 'computeVisibleIndices'
>;

/** Draws of thousands of rows those that are in sight. On phones, rows that have left give theirs to the next ones. */
export const VirtualList = FlashList as <T>(props: VirtualListProps<T>) => React.JSX.Element;
