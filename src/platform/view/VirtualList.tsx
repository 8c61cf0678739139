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

/** Renders only the visible rows of a long list. On phones, a row that leaves the screen is reused for the next one. */
export const VirtualList = FlashList as <T>(props: VirtualListProps<T>) => React.JSX.Element;
