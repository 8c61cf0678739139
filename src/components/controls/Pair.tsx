import { StyleSheet, View } from 'react-native';

import { space } from '../tokens';

/** Two short fields in one line, where there is room. */
export const Pair = ({ children }: { children: [React.ReactNode, React.ReactNode] }) => (
  <View style={styles.pair}>
    <View style={styles.half}>{children[0]}</View>
    <View style={styles.half}>{children[1]}</View>
  </View>
);

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.s, rowGap: space.l },
  half: { flexGrow: 1, flexBasis: 140 },
});
