import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { colors, space, type Color } from '../../../components/tokens';

/** Shows columns as wide as a phone, side by side if the window has enough space. */
export function KitColumns({ children }: { children: React.ReactNode }) {
  return <View style={styles.part}>{children}</View>;
}

interface ColumnProps {
  title: string;
  /** The background on which these components are used in the app. */
  background?: Color;
  children: React.ReactNode;
}

export function KitColumn({ title, background = 'card', children }: ColumnProps) {
  return (
    <View style={[styles.column, { backgroundColor: colors[background] }]}>
      <AppText kind="heading" style={styles.title}>
        {title}
      </AppText>
      {children}
    </View>
  );
}

interface EntryProps {
  /** Name of the component, with the props that matter. */
  name: string;
  /** When to use the component. */
  use?: string;
  /** When not to use the component, and what to use instead. */
  not?: string;
  children: React.ReactNode;
}

/** Shows a component in its states, and says when to use it. */
export function KitEntry({ name, use, not, children }: EntryProps) {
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

/** Shows one state of a component, with the state's name below. */
export function LabelledSample({ name, children }: { name: string; children: React.ReactNode }) {
  return (
    <View style={styles.state}>
      {children}
      <AppText kind="caption" color="textFaint">
        {name}
      </AppText>
    </View>
  );
}

export function SampleRow({ children }: { children: React.ReactNode }) {
  return <View style={styles.samples}>{children}</View>;
}

const styles = StyleSheet.create({
  // Removes the margins of the page, because the columns have their own.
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
