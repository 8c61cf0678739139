import { createContext, use } from 'react';
import { StyleSheet, View } from 'react-native';

import { space } from '../tokens';

const IsSpacedContext = createContext(false);

/** Adds more space between the sections of a page that has no other content. */
export const SpacedSections = ({ children }: { children: React.ReactNode }) => (
  <IsSpacedContext value={true}>
    <View style={styles.sections}>{children}</View>
  </IsSpacedContext>
);

/**
 * Returns the additional space above the title of a section. It is 0 in `SpacedSections`, where all sections have more
 * space already.
 */
export const useSectionTitleMargin = () => (use(IsSpacedContext) ? 0 : space.xxl - space.l);

const styles = StyleSheet.create({ sections: { gap: space.xxl } });
