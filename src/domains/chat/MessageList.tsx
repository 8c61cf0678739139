import { LegendList, type LegendListRef } from '@legendapp/list/react-native';
import { useImperativeHandle, useRef } from 'react';
import { StyleSheet } from 'react-native';

import { HeaderDividerOnScroll } from '../../components/page/HeaderDivider';
import { space } from '../../components/tokens';

export interface MessageListHandle {
  scrollToEnd: () => void;
  /** Scrolls until the message is in the middle of the view. */
  scrollToIndex: (index: number) => void;
}

export interface MessageListProps<T> {
  /** Sorted from the oldest to the newest. */
  items: T[];
  /** Must return the same key before and after a sent message gets its id from the server. */
  keyOf: (item: T) => string;
  /** While scrolling, rows of the same kind reuse each other's components. So rows must not have any state. */
  kindOf: (item: T) => string;
  renderItem: (item: T) => React.ReactElement | null;
  /** Shown above the oldest message, such as a spinner. */
  header?: React.ReactElement | null;
  /**
   * Called when the oldest loaded message is nearly visible, to load older ones. Called again after each change of the
   * list.
   */
  onNearStart: () => void;
  /** Called with true when the newest message is visible, and with false when it isn't any more. */
  onAtEndChange: (isAtEnd: boolean) => void;
  ref?: React.Ref<MessageListHandle>;
}

/** The header's height is fixed, so that the messages don't move when it appears or disappears. */
const LIST_HEADER_HEIGHT = 36;

/**
 * List of messages. It opens at the newest message, and stays at its end when new messages arrive. When older messages
 * are added at the top, the visible messages stay in place.
 *
 * Don't use `VirtualList` here: it loses the end of the list if the newest row grows, for example because an image
 * loads.
 */
export function MessageList<T>({
  items,
  keyOf,
  kindOf,
  renderItem,
  header,
  onNearStart,
  onAtEndChange,
  ref,
}: MessageListProps<T>) {
  const list = useRef<LegendListRef>(null);
  useImperativeHandle(ref, () => ({
    scrollToEnd: () => void list.current?.scrollToEnd({ animated: false }),
    scrollToIndex: (index) => void list.current?.scrollToIndex({ index, viewPosition: 0.5, animated: false }),
  }));
  const reportIsAtEnd = () => {
    const state = list.current?.getState();
    if (state) onAtEndChange(state.isAtEnd);
  };
  return (
    <HeaderDividerOnScroll>
      <LegendList
        ref={list}
        data={items}
        keyExtractor={keyOf}
        getItemType={kindOf}
        renderItem={({ item }) => renderItem(item)}
        // Render the rows again if `renderItem` changes: rows also show data that isn't in their message, such as the
        // highlight after a tap on a quote.
        extraData={renderItem}
        estimatedItemSize={90}
        recycleItems
        initialScrollAtEnd
        maintainScrollAtEnd
        maintainVisibleContentPosition
        onStartReached={onNearStart}
        onStartReachedThreshold={1}
        onScroll={reportIsAtEnd}
        scrollEventThrottle={100}
        keyboardShouldPersistTaps="handled"
        ListHeaderComponent={header}
        ListHeaderComponentStyle={styles.head}
        style={styles.list}
        contentContainerStyle={styles.content}
      />
    </HeaderDividerOnScroll>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  content: { paddingBottom: space.m },
  head: { height: LIST_HEADER_HEIGHT },
});
