import { createContext, use } from 'react';
import { StyleSheet, View } from 'react-native';

import { space } from '../tokens';

const Apart = createContext(false);

/** Around the sections of a page that has nothing else: they stand farther apart than cards, and the first at its top. */
export const Sections = ({ children }: { children: React.ReactNode }) => (
  <Apart value={true}>
    <View style={styles.sections}>{children}</View>
  </Apart>
);

/** What the title of a section keeps above it, beyond the usual room between the parts of a page. */
export const useRoomAboveTitle = () => (use(Apart) ? 0 : space.xxl - space.l);

const styles = StyleSheet.create({ sections: { gap: space.xxl } });
