/*
 * Fills a grid with the categories of one group, next to a menu of the groups. Both sides read
 * CATEGORIES and are linked by the id in the state: the menu sets it, a lookup during rendering
 * turns it into a group, and that group supplies the cells.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { IconGridCell } from '../../components/lists/IconGridCell';
import { SideMenu } from '../../components/lists/SideMenu';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { log } from '../../platform/log';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { CATEGORIES } from './categories';

/**
 * Built once when the module loads. The id of a group becomes the key of its menu entry, so the
 * key reported by the menu can be stored as the chosen id without conversion.
 */
const MENU = CATEGORIES.map(({ id, name: label }) => ({ key: id, label }));

/** Shows all shop categories. The menu on the left selects a group of categories. */
export function CategoryList() {
  const navigation = useAppNavigation();
  const { bottom } = useSafeAreaInsets();
  const { isVeryNarrow } = useScreenSize();
  const [chosen, setChosen] = useState(CATEGORIES[0]!.id);
  // An id without a group falls back to the first group, so CATEGORIES needs at least one entry.
  // The menu marks group.id rather than the chosen id, which keeps it in agreement with the grid
  // in that case too.
  const group = CATEGORIES.find(({ id }) => id === chosen) ?? CATEGORIES[0]!;

  // The categories have no pages yet, so a press only closes this screen.
  const handleSubCategoryPress = (key: string) => {
    log.info('Navigate to category:', key);
    navigation.goBack();
  };

  return (
    <Screen scroll={false} background="card" header={<ScreenHeader transparent title="全部分类" />}>
      <View style={styles.columns}>
        <SideMenu width={90} textKind="body" entries={MENU} selectedKey={group.id} onSelect={setChosen} />
        <ScrollView
          showsVerticalScrollIndicator={false}
          contentContainerStyle={[styles.grid, { paddingBottom: bottom + space.xl }]}
        >
          {group.subCategories.map(({ key, ...cell }) => (
            <IconGridCell
              key={key}
              columns={isVeryNarrow ? 1 : 3}
              shape="large"
              {...cell}
              onPress={() => handleSubCategoryPress(key)}
            />
          ))}
        </ScrollView>
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  columns: { flex: 1, flexDirection: 'row', borderTopWidth: 1, borderTopColor: colors.line },
  grid: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    // If a row has only two cells, they are placed at its left and right end.
    justifyContent: 'space-between',
    rowGap: space.xl + space.xs,
    paddingTop: space.xl + space.xs,
    paddingHorizontal: space.l,
  },
});
