/*
 * Draws the top of a race's screen: the navigation header, the name, the phase, the period and an
 * optional picture, all on a gradient from the race's colour to `raceNight`. It only formats the
 * detail that it is given, with the helpers from `race`.
 */
import { StyleSheet, View } from 'react-native';

import type { LevelUpgradeActivityDetail } from '../../../api/account/rewards';
import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Gradient } from '../../../components/base/Gradient';
import { Picture } from '../../../components/base/Picture';
import { Pill } from '../../../components/controls/Badge';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { colors, radius, space } from '../../../components/tokens';
import { formatActivityDateTime, getPhaseLabel, getRaceColor } from './race';

/** Shows the name of the race on its own colour. The colour is darkened, so that white text is always readable. */
export function RaceHeader({ race: { name, phase, start_at, end_at, config } }: { race: LevelUpgradeActivityDetail }) {
  const picture = readText(config?.kv_image_url);
  const subtitle = readText(config?.subtitle);
  // `getRaceColor` replaces a theme colour that isn't hexadecimal, so the gradient gets a usable
  // value whatever the server sends. The period appears if at least one end is set, and the other
  // end is then shown as "—". The dot on the pill needs the phase to be exactly `live`.
  return (
    <Gradient colors={[getRaceColor(config?.theme_primary), colors.raceNight]}>
      <View style={styles.shade}>
        <ScreenHeader transparent large={false} color="onAccent" title="活动详情" />
        <View style={styles.content}>
          <AppText kind="display" color="onAccent" accessibilityRole="header">
            {readText(name)}
          </AppText>
          {subtitle !== '' && <AppText color="onAccent">{subtitle}</AppText>}
          <View style={styles.facts}>
            <Pill label={getPhaseLabel(phase)} tone="white" hasDot={phase === 'live'} />
            {(start_at || end_at) && (
              <AppText kind="small" color="onAccent" style={styles.time}>
                {formatActivityDateTime(start_at)} — {formatActivityDateTime(end_at)}
              </AppText>
            )}
          </View>
          {/^https?:\/\//i.test(picture) && <Picture uri={picture} style={styles.picture} />}
        </View>
      </View>
    </Gradient>
  );
}

/**
 * `shade` lies between the gradient and the content, which is what darkens the race's colour
 * behind the white text.
 */
const styles = StyleSheet.create({
  shade: { backgroundColor: colors.shade },
  content: { gap: space.xs, paddingTop: space.m, paddingHorizontal: space.l, paddingBottom: space.xl },
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s, marginTop: space.s },
  time: { fontVariant: ['tabular-nums'] },
  picture: { width: '100%', height: 168, marginTop: space.m, borderRadius: radius.l },
});
