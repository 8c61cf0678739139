import { useImperativeHandle, useRef } from 'react';
import { ScrollView, TextInput, type ScrollViewInstance, type ScrollViewProps } from 'react-native';

import { getScrollDistanceToShow } from './getScrollDistanceToShow';

interface Props extends ScrollViewProps {
  ref?: React.Ref<ScrollViewInstance>;
}

/**
 * A scroll view for forms. Keeps the focused field visible when the keyboard opens, and while the field grows. Dragging
 * closes the keyboard.
 */
export function FormScrollView({ ref, onLayout, onContentSizeChange, ...props }: Props) {
  const scrollView = useRef<ScrollViewInstance>(null);
  const visibleHeight = useRef(0);
  const contentHeight = useRef(0);
  useImperativeHandle(ref, () => scrollView.current!);
  return (
    <ScrollView
      ref={scrollView}
      keyboardDismissMode="on-drag"
      {...props}
      onLayout={(event) => {
        onLayout?.(event);
        const { height } = event.nativeEvent.layout;
        if (height < visibleHeight.current) scrollToFocusedField(scrollView.current!);
        visibleHeight.current = height;
      }}
      onContentSizeChange={(width, height) => {
        onContentSizeChange?.(width, height);
        if (height > contentHeight.current) scrollToFocusedField(scrollView.current!);
        contentHeight.current = height;
      }}
    />
  );
}

function scrollToFocusedField(scroll: ScrollViewInstance) {
  // React Native's elements have the DOM's functions for searching and measuring, but its types don't include them.
  const page = scroll.getNativeScrollRef() as unknown as HTMLElement | null;
  const field = TextInput.State.currentlyFocusedInput() as unknown as HTMLElement | null;
  if (!field || !page?.contains(field)) return;
  const hidden = getScrollDistanceToShow(page.getBoundingClientRect(), field.getBoundingClientRect());
  if (hidden > 0) scroll.scrollTo({ y: page.scrollTop + hidden, animated: false });
}
