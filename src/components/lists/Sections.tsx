import { StyleSheet, View } from 'react-native';

import { space } from '../tokens';

/** Around the sections of a page, which stand farther apart than its cards. */
export const Sections = ({ children }: { children: React.ReactNode }) => (
  <View style={styles.sections}>{children}</View>
);

const styles = StyleSheet.create({ sections: { gap: space.xxl } });
