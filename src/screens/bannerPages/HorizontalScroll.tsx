import { ScrollView, StyleSheet } from 'react-native';

import { space } from '../../components/tokens';

/** A row that scrolls horizontally. It extends beyond the padding of its container, up to the edges. */
export const HorizontalScroll = ({ children }: { children: React.ReactNode }) => (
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
