import { LegendList, type LegendListRef } from '@legendapp/list/react-native';
import { useImperativeHandle, useRef } from 'react';
import { StyleSheet } from 'react-native';

import { HeaderDividerOnScroll } from '../../components/page/HeaderDivider';
import { space } from '../../components/tokens';

export interface MessageListHandle {
  scrollToEnd: () => void;
  /** Brings a message to the middle of the view. */
  show: (index: number) => void;
}

export interface MessageListProps<T> {
  /** Oldest first. */
  items: T[];
  /** Never changes, also when a sent message gets its id from the service. */
  keyOf: (item: T) => string;
  /** Rows of one kind take each other's place while they scroll: they keep no state of their own. */
  kindOf: (item: T) => string;
  renderItem: (item: T) => React.ReactElement | null;
  /** Above the oldest message: how it goes on there. */
  head?: React.ReactElement | null;
  /** The beginning of what is held is near, or in sight. Told again for each change of the list. */
  onNearStart: () => void;
  /** The newest message came into sight or left it. */
  onAtEnd: (isAtEnd: boolean) => void;
  ref?: React.Ref<MessageListHandle>;
}

/** Its height is fixed: nothing moves when it comes and goes. */
const HEAD_HEIGHT = 36;

/**
 * A conversation: it begins at its end, follows it, and stays where it is while older messages come in front. The package
 * behind `VirtualList` loses the end where a row grows right after it came, as pictures do.
 */
export function MessageList<T>({
  items,
  keyOf,
  kindOf,
  renderItem,
  head,
  onNearStart,
  onAtEnd,
  ref,
}: MessageListProps<T>) {
  const list = useRef<LegendListRef>(null);
  useImperativeHandle(ref, () => ({
    scrollToEnd: () => void list.current?.scrollToEnd({ animated: false }),
    show: (index) => void list.current?.scrollToIndex({ index, viewPosition: 0.5, animated: false }),
  }));
  const look = () => {
    const state = list.current?.getState();
    if (state) onAtEnd(state.isAtEnd);
  };
  return (
    <HeaderDividerOnScroll>
      <LegendList
        ref={list}
        data={items}
        keyExtractor={keyOf}
        getItemType={kindOf}
        renderItem={({ item }) => renderItem(item)}
        // Rows also show what is not in their message, such as where a quote has led.
        extraData={renderItem}
        estimatedItemSize={90}
        recycleItems
        initialScrollAtEnd
        maintainScrollAtEnd
        maintainVisibleContentPosition
        onStartReached={onNearStart}
        onStartReachedThreshold={1}
        onScroll={look}
        scrollEventThrottle={100}
        keyboardShouldPersistTaps="handled"
        ListHeaderComponent={head}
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
  head: { height: HEAD_HEIGHT },
});
