/*
 * Lays out a titled set of icon entries in columns and decides how each one opens. A public entry
 * goes directly to its route, while the others go through the openOrLogin function that the caller
 * supplies. The presence of headerLink switches the whole look: container, spacing and header
 * height change together with the link itself.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { TextLink } from '../../components/controls/TextLink';
import { IconGridCell } from '../../components/lists/IconGridCell';
import { space } from '../../components/tokens';
import { openRoute } from '../../services/navigation/openRoute';
import type { ProfileEntry } from './profileEntries';
import type { OpenOrLogin } from './useOpenOrLogin';

interface Props {
  title: string;
  /**
   * Drawn in the given order. The label serves as the React key, so it must be unique within one
   * grid.
   */
  entries: ProfileEntry[];
  /**
   * Defaults to 4. Each cell receives this number along with its index.
   */
  columns?: number;
  /** Link beside the title. A grid with a link is drawn inside a card. */
  headerLink?: { label: string; onPress: () => void };
  /** Numbers of unread messages, shown as badges on the entries. */
  badges?: Partial<Record<ProfileEntry['route'], number>>;
  /**
   * Called with the same arguments as openRoute, the route and its params, so that one expression
   * can pick either of them.
   */
  openOrLogin: OpenOrLogin;
}

/**
 * Badges are looked up by route, not by label: two entries that lead to the same route would show
 * the same number.
 */
export function EntryGrid({ title, entries, columns = 4, headerLink, badges, openOrLogin }: Props) {
  const Container = headerLink ? Card : View;
  return (
    <Container style={headerLink ? styles.card : styles.area}>
      <View style={[styles.head, headerLink && styles.inCard]}>
        <AppText kind="title" accessibilityRole="header">
          {title}
        </AppText>
        {headerLink && <TextLink hasArrow color="textSoft" {...headerLink} />}
      </View>
      <View style={styles.grid}>
        {entries.map((entry, index) => (
          <IconGridCell
            key={entry.label}
            icon={entry.icon}
            label={entry.label}
            columns={columns}
            index={index}
            badge={badges?.[entry.route]}
            onPress={() => (entry.isPublic ? openRoute : openOrLogin)(entry.route, entry.params)}
          />
        ))}
      </View>
    </Container>
  );
}

const styles = StyleSheet.create({
  area: { gap: space.m, paddingTop: space.xs },
  card: { gap: space.xs, paddingTop: space.xs, paddingHorizontal: space.s },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  inCard: { minHeight: 44, paddingHorizontal: space.s },
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: space.l },
});
