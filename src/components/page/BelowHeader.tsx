import { cloneElement, useState } from 'react';
import { StyleSheet, View, type ScrollViewProps } from 'react-native';

import { Appear } from '../base/Appear';
import { colors } from '../tokens';

export interface BelowHeaderProps {
  /** What scrolls: a scroll view or a list. */
  children: React.ReactElement<Pick<ScrollViewProps, 'onScroll'>>;
  /** At its right, and at rest: an index. The lines go on behind it. */
  beside?: React.ReactNode;
  /** How high that is what stays at its top while the rest goes out of sight below it. */
  pinned?: number;
}

/** Around what scrolls below a header: once something has gone out of sight there, a line shows where the page ends. */
export function BelowHeader({ children, beside, pinned }: BelowHeaderProps) {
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
    <View style={[styles.place, styles.row]}>
      <View style={styles.place}>{page}</View>
      {isUnder && <HeaderLine />}
      {isUnder && pinned !== undefined && <HeaderLine top={pinned} />}
      {beside}
    </View>
  );
}

/** For what scrolls in a way of its own. */
export const HeaderLine = ({ top = 0 }: { top?: number }) => (
  <Appear rise={0} style={[styles.line, { top }]}>
    {null}
  </Appear>
);

const styles = StyleSheet.create({
  place: { flex: 1 },
  row: { flexDirection: 'row' },
  line: { position: 'absolute', left: 0, right: 0, height: 1, backgroundColor: colors.line },
});
