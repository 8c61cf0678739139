import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { colors, space, type Color } from '../../../components/tokens';

/** One part of the kit: columns as wide as a phone, side by side where the window has room for them. */
export function Part({ children }: { children: React.ReactNode }) {
  return <View style={styles.part}>{children}</View>;
}

interface ColumnProps {
  title: string;
  /** What its pieces lie on in the app. */
  ground?: Color;
  children: React.ReactNode;
}

export function Column({ title, ground = 'card', children }: ColumnProps) {
  return (
    <View style={[styles.column, { backgroundColor: colors[ground] }]}>
      <AppText kind="heading" style={styles.title}>
        {title}
      </AppText>
      {children}
    </View>
  );
}

interface PieceProps {
  /** As it is imported, with the props that make the difference. */
  name: string;
  /** When to take it. */
  use?: string;
  /** When not, and what to take instead. */
  not?: string;
  children: React.ReactNode;
}

/** One piece of the kit in its states, with what to know about it. */
export function Piece({ name, use, not, children }: PieceProps) {
  return (
    <View style={styles.piece}>
      <AppText kind="caption" color="textFaint">
        <AppText kind="caption" strong color="textSoft">
          {name}
        </AppText>
        {use && `: ${use}`}
        {not && `. Not ${not}`}
      </AppText>
      {children}
    </View>
  );
}

/** A state, with its name below. */
export function State({ name, children }: { name: string; children: React.ReactNode }) {
  return (
    <View style={styles.state}>
      {children}
      <AppText kind="caption" color="textFaint">
        {name}
      </AppText>
    </View>
  );
}

/** Things side by side, in as many lines as they need. */
export function Samples({ children }: { children: React.ReactNode }) {
  return <View style={styles.samples}>{children}</View>;
}

const styles = StyleSheet.create({
  // The columns bring the page's margins with them.
  part: { flexDirection: 'row', flexWrap: 'wrap', gap: space.xl, margin: -space.l },
  column: {
    width: '100%',
    maxWidth: 390,
    paddingTop: space.xl,
    paddingHorizontal: space.l,
    paddingBottom: space.xxl,
    gap: 24,
  },
  title: { marginBottom: -space.s },
  piece: { gap: space.s },
  state: { alignItems: 'center', gap: space.xs },
  samples: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: space.s },
});
