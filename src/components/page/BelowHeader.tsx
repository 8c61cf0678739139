import { cloneElement, createContext, useState } from 'react';
import { StyleSheet, View, type ScrollViewProps } from 'react-native';

import { Appear } from '../base/Appear';
import { colors } from '../tokens';

/** For what is pinned at the top of the page: whether the rest has begun to go out of sight. */
export const IsUnderHeader = createContext(false);

interface Props {
  /** What scrolls: a scroll view or a list. */
  children: React.ReactElement<Pick<ScrollViewProps, 'onScroll'>>;
}

/** Around what scrolls below a header: once something has gone out of sight there, a line shows where the page ends. */
export function BelowHeader({ children }: Props) {
  const [isUnder, setUnder] = useState(false);
  const { onScroll } = children.props;
  // It stays the same when the line comes or goes, and isn't drawn anew.
  const page = cloneElement(children, {
    onScroll: (event) => {
      onScroll?.(event);
      setUnder(event.nativeEvent.contentOffset.y > 0);
    },
  });
  return (
    <View style={styles.place}>
      <IsUnderHeader value={isUnder}>{page}</IsUnderHeader>
      {isUnder && <HeaderLine />}
    </View>
  );
}

/** For what scrolls in a way of its own. */
export const HeaderLine = () => (
  <Appear rise={0} style={styles.line}>
    {null}
  </Appear>
);

const styles = StyleSheet.create({
  place: { flex: 1 },
  line: { position: 'absolute', top: 0, left: 0, right: 0, height: 1, backgroundColor: colors.line },
});
