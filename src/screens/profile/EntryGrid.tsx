import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { TextLink } from '../../components/controls/TextLink';
import { IconGridCell } from '../../components/lists/IconGridCell';
import { space } from '../../components/tokens';
import { openRoute } from '../../services/navigation/openRoute';
import type { ProfileEntry } from './entries';
import type { Open } from './useOpen';

interface Props {
  title: string;
  entries: ProfileEntry[];
  inRow?: number;
  /** Beside the title. Such a grid leads into one thing, which a card holds together. */
  more?: { label: string; onPress: () => void };
  /** What waits unread behind an entry. */
  badges?: Partial<Record<ProfileEntry['route'], number>>;
  open: Open;
}

export function EntryGrid({ title, entries, inRow = 4, more, badges, open }: Props) {
  const Ground = more ? Card : View;
  return (
    <Ground style={more ? styles.card : styles.area}>
      <View style={[styles.head, more && styles.inCard]}>
        <AppText kind="title" accessibilityRole="header">
          {title}
        </AppText>
        {more && <TextLink hasArrow color="textSoft" {...more} />}
      </View>
      <View style={styles.grid}>
        {entries.map((entry, index) => (
          <IconGridCell
            key={entry.label}
            icon={entry.icon}
            label={entry.label}
            columns={inRow}
            index={index}
            badge={badges?.[entry.route]}
            onPress={() => (entry.open ? openRoute : open)(entry.route, entry.params)}
          />
        ))}
      </View>
    </Ground>
  );
}

const styles = StyleSheet.create({
  area: { gap: space.m, paddingTop: space.xs },
  card: { gap: space.xs, paddingTop: space.xs, paddingHorizontal: space.s },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  inCard: { minHeight: 44, paddingHorizontal: space.s },
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: space.l },
});
