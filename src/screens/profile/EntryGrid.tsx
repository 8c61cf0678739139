import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { TextLink } from '../../components/controls/TextLink';
import { IconCell } from '../../components/lists/IconCell';
import { space } from '../../components/tokens';
import { openRoute } from '../../services/navigation/openRoute';
import type { ProfileEntry } from './entries';
import type { Open } from './useOpen';

interface Props {
  title: string;
  entries: ProfileEntry[];
  inRow?: number;
  /** Beside the title. */
  more?: { label: string; onPress: () => void };
  /** What waits unread behind an entry. */
  badges?: Partial<Record<ProfileEntry['opens'], number>>;
  open: Open;
}

export function EntryGrid({ title, entries, inRow = 4, more, badges, open }: Props) {
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <AppText strong accessibilityRole="header">
          {title}
        </AppText>
        {more && <TextLink color="textSoft" {...more} />}
      </View>
      <View style={styles.grid}>
        {entries.map((entry, index) => (
          <IconCell
            key={entry.label}
            icon={entry.icon}
            label={entry.label}
            inRow={inRow}
            place={index}
            badge={badges?.[entry.opens]}
            onPress={() => (entry.open ? openRoute : open)(entry.opens, entry.params)}
          />
        ))}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.m, paddingHorizontal: space.s },
  head: {
    minHeight: 24,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: space.s,
  },
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: space.m },
});
