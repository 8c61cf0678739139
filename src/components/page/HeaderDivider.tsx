import { cloneElement, createContext, useState } from 'react';
import { StyleSheet, View, type ScrollViewProps } from 'react-native';

import { FadeIn } from '../base/FadeIn';
import { colors } from '../tokens';

/** Whether the content below the header has been scrolled. Read by headings that stick to the top of the list. */
export const IsScrolledContext = createContext(false);

interface Props {
  /** A scroll view or a list. */
  children: React.ReactElement<Pick<ScrollViewProps, 'onScroll'>>;
}

/** Wraps content that scrolls below a header. While the content is scrolled, a line separates it from the header. */
export function HeaderDividerOnScroll({ children }: Props) {
  const [isScrolled, setScrolled] = useState(false);
  const { onScroll } = children.props;
  // React Compiler caches this element, so the list isn't rendered again when the line appears.
  const page = cloneElement(children, {
    onScroll: (event) => {
      onScroll?.(event);
      setScrolled(event.nativeEvent.contentOffset.y > 0);
    },
  });
  return (
    <View style={styles.place}>
      <IsScrolledContext value={isScrolled}>{page}</IsScrolledContext>
      {isScrolled && <HeaderDivider />}
    </View>
  );
}

/** The line below a header. Use it directly if `HeaderDividerOnScroll` can't wrap the list. */
export const HeaderDivider = () => (
  <FadeIn slideDistance={0} style={styles.line}>
    {null}
  </FadeIn>
);

const styles = StyleSheet.create({
  place: { flex: 1 },
  line: { position: 'absolute', top: 0, left: 0, right: 0, height: 1, backgroundColor: colors.line },
});
