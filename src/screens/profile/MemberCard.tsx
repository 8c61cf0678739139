/*
 * Shows the level and the diamond balance from the consumer account in the store, each as a link
 * opened through the open function it receives. The card keeps its full shape while the account is
 * missing and puts neutral texts in place of the values. The level hook still runs then, so the
 * gradient comes from the level for 0 points.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Gradient } from '../../components/base/Gradient';
import { Touchable } from '../../components/base/Touchable';
import { isGlyphName } from '../../components/icons/glyphs';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, shadow, space } from '../../components/tokens';
import { useMemberLevel } from '../../services/membership/memberLevels';
import { useAppSelector } from '../../store/store';
import type { Open } from './useOpen';

/** Until the account has come: a member of years must not read that nothing is left. */
const UNKNOWN = '—';

/** The member's level at the left, their diamonds at the right. */
export function MemberCard({ open }: { open: Open }) {
  const account = useAppSelector(({ user }) => user.consumerAccount);
  // This 0 is just an input for the hook below. The texts check account themselves, so that the
  // level derived from 0 isn't presented as the member's own.
  const exp = account?.vip_exp ?? 0;
  const { level, nextLevel } = useMemberLevel(exp);
  // For example, 300 points with 1000 required leaves 700. The lower bound of 0 avoids a negative
  // number if the points are already past the requirement.
  const toNextLevel = nextLevel
    ? `还需成长值 ${Math.max(0, nextLevel.requiredExp - exp)} 升级至 ${nextLevel.name}`
    : '已是最高等级';

  // Without an account, the third line holds a single space instead of an empty string, so that it
  // keeps its height and the card doesn't grow when the data arrives. An account without a balance
  // shows 0, not the dash.
  return (
    <Gradient colors={level.gradient} style={styles.card}>
      <Touchable accessibilityLabel="会员中心" style={styles.level} onPress={() => open('MemberCenter')}>
        <View style={styles.tag}>
          <Icon name={isGlyphName(level.icon) ? level.icon : 'xputonghuiyuan'} size={18} color="onAccent" />
          <AppText strong color="onAccent" numberOfLines={1}>
            {account ? `VIP · ${level.name}` : 'VIP'}
          </AppText>
        </View>
        <AppText kind="small" color="onAccent">
          当前等级：{account ? `Lv ${level.level}` : UNKNOWN}
        </AppText>
        <AppText kind="small" color="onDark">
          {account ? toNextLevel : ' '}
        </AppText>
      </Touchable>
      <Touchable accessibilityLabel="钻石明细" style={styles.diamonds} onPress={() => open('DiamondLedger')}>
        <View style={styles.tag}>
          <Icon name="xzuanshi" size={16} color="onAccent" />
          <AppText kind="small" color="onAccent">
            钻石
          </AppText>
        </View>
        <AppText kind="title" color="onAccent">
          {account ? (account.diamond_balance ?? 0).toLocaleString() : UNKNOWN}
        </AppText>
        <AppText kind="caption" color="onDark">
          明细 &gt;
        </AppText>
      </Touchable>
    </Gradient>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', borderRadius: radius.l, padding: space.l, ...shadow.card },
  level: { flex: 1, gap: space.xs },
  tag: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  diamonds: {
    alignItems: 'center',
    justifyContent: 'center',
    paddingLeft: space.l,
    borderLeftWidth: StyleSheet.hairlineWidth,
    borderLeftColor: colors.glow,
  },
});
