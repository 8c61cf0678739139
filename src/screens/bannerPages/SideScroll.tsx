import { ScrollView, StyleSheet } from 'react-native';

import { space } from '../../components/tokens';

/** Things side by side that run on over the edge of whatever they stand in. */
export const SideScroll = ({ children }: { children: React.ReactNode }) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    style={styles.row}
    contentContainerStyle={styles.things}
  >
    {children}
  </ScrollView>
);

const styles = StyleSheet.create({
  row: { flexGrow: 0, marginHorizontal: -space.l },
  things: { gap: space.s, paddingHorizontal: space.l },
});
