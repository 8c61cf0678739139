import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Figure } from '../../../components/base/Figure';
import { Gradient } from '../../../components/base/Gradient';
import { Ornament } from '../../../components/base/Ornament';
import { readable } from '../../../components/base/readable';
import { Touchable } from '../../../components/base/Touchable';
import { Pill } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { ProgressBar } from '../../../components/figures/ProgressBar';
import { isGlyphName } from '../../../components/icons/glyphs';
import { Icon } from '../../../components/icons/Icon';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { NumberSkeleton } from '../../../components/page/Skeleton';
import { colors, FILLS, radius, space, TOUCH_SIZE } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { withoutDust } from '../../../services/formats/money';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { grouped } from '../grouped';
import type { MemberStanding } from './useMemberCenter';

/** The level in its own colours, the way to the next one, and today's check-in. */
export function MemberHead({ of: member }: { of: MemberStanding }) {
  const navigation = useAppNavigation();
  const { isNarrow } = useScreenSize();
  const { exp, diamonds, standing, target, checkedIn, checkingIn, handleCheckin } = member;
  const { level, nextLevel, progressPercent } = standing;
  const isKnown = exp !== null;
  const isComing = !isKnown && member.center.coming;
  const { ground, words } = isComing ? PALE : readable(level.gradient);
  const name = isKnown ? level.name : '—';

  return (
    <Gradient colors={ground} style={styles.head}>
      <Ornament size={260} strength={0.18} />
      <ScreenHeader
        clear
        color={words}
        large={false}
        title="会员中心"
        right={
          isKnown && (
            <View style={styles.pill}>
              <Pill label={name} tone={words === 'onAccent' ? 'shade' : 'glow'} />
            </View>
          )
        }
      />
      <View style={styles.content}>
        <View style={styles.level}>
          <View style={styles.disc}>
            <Icon name={isGlyphName(level.icon) ? level.icon : 'xputonghuiyuan'} size={28} color="gold" />
          </View>
          <View style={styles.fill}>
            <AppText kind="small" color={words}>
              当前会员
            </AppText>
            {isComing ? (
              <NumberSkeleton size="m" color={words} />
            ) : (
              <AppText kind={isNarrow ? 'heading' : 'display'} color={words} numberOfLines={1}>
                {name}
              </AppText>
            )}
          </View>
          <Touchable
            accessibilityLabel={`钻石 ${grouped(diamonds)}，钻石明细`}
            style={styles.diamonds}
            onPress={() => navigation.navigate('DiamondLedger')}
          >
            <Icon name="xzuanshi" size={20} color="accentText" strokeWidth={2} />
            {isComing && diamonds === null ? (
              <NumberSkeleton size="s" color="text" />
            ) : (
              <Figure>{grouped(diamonds)}</Figure>
            )}
          </Touchable>
        </View>
        {isComing ? (
          <NumberSkeleton size="m" color={words} />
        ) : (
          <AppText color={words} style={styles.medium}>
            成长值{' '}
            <Figure size="m" color={words}>
              {exp === null ? '—' : withoutDust(exp)}
            </Figure>
            <Figure color={words}> / {isKnown ? (target ?? level.requiredExp) : '—'}</Figure>
          </AppText>
        )}
        <ProgressBar thin label="成长值" color={words} percent={isKnown ? progressPercent : 0} />
        <View style={styles.next}>
          <AppText kind="small" color={words} style={[styles.medium, styles.fill]}>
            {isKnown &&
              (nextLevel
                ? `还需成长值 ${withoutDust(Math.max(0, nextLevel.requiredExp - exp))} 升级至 ${nextLevel.name}`
                : '已是最高等级')}
          </AppText>
          <Button
            kind="ink"
            size="medium"
            label={checkedIn ? '今日已签' : checkingIn ? '签到中...' : '7天签到'}
            disabled={checkedIn !== false || checkingIn}
            onPress={() => void handleCheckin()}
          />
        </View>
      </View>
    </Gradient>
  );
}

/** Nobody's level, until it is known. */
const PALE: ReturnType<typeof readable> = { ground: [colors.sunken, colors.sunken], words: 'text' };

const DISC = 52;

const styles = StyleSheet.create({
  head: { overflow: 'hidden', paddingBottom: space.xl },
  pill: { alignSelf: 'center', marginRight: space.s },
  content: { gap: space.s, paddingTop: space.m, paddingHorizontal: space.xl },
  level: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.m, marginBottom: space.m },
  disc: {
    width: DISC,
    height: DISC,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.onGold,
  },
  fill: { ...FILLS, flexBasis: 90 },
  diamonds: {
    minHeight: TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.l,
    borderRadius: radius.full,
    backgroundColor: colors.card,
  },
  medium: { fontWeight: '500' },
  next: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.m, marginTop: space.xs },
});
