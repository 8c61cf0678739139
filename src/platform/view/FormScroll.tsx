import { useImperativeHandle, useRef } from 'react';
import { ScrollView, TextInput, type ScrollViewInstance, type ScrollViewProps } from 'react-native';

import { hiddenBelow } from './hiddenBelow';

interface Props extends ScrollViewProps {
  ref?: React.Ref<ScrollViewInstance>;
}

/**
 * Scrolls what holds fields: the one in use comes into view when the keyboard takes its place, and stays there while it
 * grows with its words. A drag puts the keyboard away.
 */
export function FormScroll({ ref, onLayout, onContentSizeChange, ...props }: Props) {
  const own = useRef<ScrollViewInstance>(null);
  const room = useRef(0);
  const length = useRef(0);
  useImperativeHandle(ref, () => own.current!);
  return (
    <ScrollView
      ref={own}
      keyboardDismissMode="on-drag"
      {...props}
      onLayout={(event) => {
        onLayout?.(event);
        const { height } = event.nativeEvent.layout;
        if (height < room.current) showFieldInUse(own.current!);
        room.current = height;
      }}
      onContentSizeChange={(width, height) => {
        onContentSizeChange?.(width, height);
        if (height > length.current) showFieldInUse(own.current!);
        length.current = height;
      }}
    />
  );
}

function showFieldInUse(scroll: ScrollViewInstance) {
  // React Native gives its elements the browser's own ways to find and measure them, and doesn't name them in its types.
  const page = scroll.getNativeScrollRef() as unknown as HTMLElement | null;
  const field = TextInput.State.currentlyFocusedInput() as unknown as HTMLElement | null;
  if (!field || !page?.contains(field)) return;
  const hidden = hiddenBelow(page.getBoundingClientRect(), field.getBoundingClientRect());
  if (hidden > 0) scroll.scrollTo({ y: page.scrollTop + hidden, animated: false });
}
