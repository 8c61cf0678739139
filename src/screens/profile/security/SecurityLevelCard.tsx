/*
 * Displays the account's security level as a card with an icon, a coloured dot, a word and a line
 * of advice. The level arrives ready as a prop; here it only selects a row of a table, from which
 * word, colour and advice follow together.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space, type Color } from '../../../components/tokens';
import type { SecurityLevel } from '../../../services/securityLevel';

/**
 * `Record` makes the type checker demand a row for each level, so a new level can't be forgotten
 * here. `color` is the name of a token, not a colour value.
 */
const LEVELS: Record<SecurityLevel, { word: string; color: Color; advice: string }> = {
  high: { word: '高', color: 'success', advice: '您的账号安全等级较高，建议继续保持' },
  medium: { word: '中', color: 'warning', advice: '建议完善安全设置以提高账号安全等级' },
  low: { word: '低', color: 'danger', advice: '建议尽快完善安全设置' },
};

export function SecurityLevelCard({ level }: { level: SecurityLevel }) {
  // 'medium' gives 中, 'warning' and the advice to complete the settings. Icon and text take the
  // token name, whereas the dot's plain style needs the value from `colors`.
  const { word, color, advice } = LEVELS[level];
  return (
    <Card style={styles.card}>
      <Icon name="xzhanghao" size={40} color={color} strokeWidth={1.5} />
      <View style={styles.words}>
        <View style={styles.head}>
          <AppText kind="title">账号安全等级</AppText>
          <View style={styles.badge}>
            <View style={[styles.dot, { backgroundColor: colors[color] }]} />
            <AppText strong color={color}>
              {word}
            </AppText>
          </View>
        </View>
        <AppText kind="small" color="textSoft">
          {advice}
        </AppText>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: space.l },
  words: { flex: 1, gap: space.xxs },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  badge: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: space.s,
    borderRadius: radius.full,
    backgroundColor: colors.sunken,
  },
  dot: { width: 6, height: 6, borderRadius: radius.full },
});
