/*
 * Draws the account's security level as a word, a coloured dot, a line of advice and a shield. The
 * level arrives already calculated in `status`. This card only looks up how to show it, and passes
 * the shield one boolean for each of four protections.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { SecurityShield } from '../../../components/drawings/SecurityShield';
import { colors, FILL_ROW, radius, space, type Color } from '../../../components/tokens';
import type { SecurityLevel } from '../../../services/account/securityLevel';
import type { SecurityStatus } from './useSecurityStatus';

/**
 * `color` is a token name, not a colour value. The dot looks it up in `colors`, while the shield
 * takes the name itself.
 */
const LEVELS: Record<SecurityLevel, { word: string; color: Color; advice: string }> = {
  high: { word: '高', color: 'levelHigh', advice: '您的账号安全等级较高，建议继续保持' },
  medium: { word: '中', color: 'levelMedium', advice: '建议完善安全设置以提高账号安全等级' },
  low: { word: '低', color: 'levelLow', advice: '建议尽快完善安全设置' },
};

export function SecurityLevelCard({ status }: { status: SecurityStatus }) {
  const { word, color, advice } = LEVELS[status.securityLevel];
  // `phone` is a string and is '' when there is none, and the flags can be undefined until the
  // profile has loaded, so `map(Boolean)` below turns them all into booleans. A phone number and
  // `hasPassword` alone give [true, true, false, false]. The order of the array decides which
  // quarter stands for which protection.
  const { phone, hasPassword, hasEmail, hasPaymentPassword } = status;
  return (
    <Card style={styles.card}>
      <View style={styles.words}>
        <AppText kind="small" color="textSoft">
          账号安全等级
        </AppText>
        <View style={styles.level}>
          <View style={[styles.dot, { backgroundColor: colors[color] }]} />
          <AppText maxFontSizeMultiplier={1} style={styles.word}>
            {word}
          </AppText>
        </View>
        <AppText kind="small" color="textSoft">
          {advice}
        </AppText>
      </View>
      <SecurityShield color={color} quarters={[phone, hasPassword, hasEmail, hasPaymentPassword].map(Boolean)} />
    </Card>
  );
}

/**
 * `flexBasis` must follow the `FILL_ROW` spread to take precedence over it. With `flexWrap`, the
 * shield moves below the words when both don't fit side by side.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.m },
  words: { ...FILL_ROW, flexBasis: 132 },
  level: { height: 60, flexDirection: 'row', alignItems: 'center', gap: 10 },
  dot: { width: 12, height: 12, borderRadius: radius.full },
  word: { fontSize: 48, lineHeight: 56, fontWeight: '700' },
});
