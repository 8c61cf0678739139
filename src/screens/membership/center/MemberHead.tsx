/*
 * Draws the coloured head of the member centre from one object that the caller passes in, and
 * keeps no state of its own. Two flags derived from that object steer the rendering: whether the
 * growth points are known, and whether they are still being loaded. They choose between real
 * numbers, skeletons and dashes, and between the level's colours and a neutral pair. The diamond
 * balance has its own null check, because it can be known before the growth points are. Presses
 * leave through navigation to the diamond ledger or through the check-in handler of the passed
 * object.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { CornerDecoration } from '../../../components/base/CornerDecoration';
import { getReadableColors } from '../../../components/base/getReadableColors';
import { Gradient } from '../../../components/base/Gradient';
import { NumberText } from '../../../components/base/NumberText';
import { Touchable } from '../../../components/base/Touchable';
import { Pill } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { ProgressBar } from '../../../components/figures/ProgressBar';
import { Icon } from '../../../components/icons/Icon';
import { isIconName } from '../../../components/icons/iconShapes';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { NumberSkeleton } from '../../../components/page/Skeleton';
import { colors, FILL_ROW, MIN_TOUCH_SIZE, radius, space } from '../../../components/tokens';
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
  // Compared with null rather than tested for truth, because 0 growth points is a real value that
  // must be shown.
  const isKnown = exp !== null;
  // Skeletons appear only while nothing is known yet. A reload with known points keeps the old
  // numbers on screen, and a load that ends without points shows dashes instead of a skeleton that
  // would never go away.
  const isComing = !isKnown && member.center.isLoading;
  // Background and text colour are taken as one pair, so the text always matches what lies behind
  // it. PALE uses the same colour for both stops, which gives a flat area. It is declared further
  // down, which works because it is read only when the component renders.
  const { background, text } = isComing ? PALE : getReadableColors(level.gradient);
  const name = isKnown ? level.name : '—';

  // The check-in button is enabled only if checkedIn is exactly false: while the state is
  // undefined, nobody can check in by accident. The missing points are clamped at 0, so a member
  // with 1200 points whose next level needs 1000 reads 0 and not -200; with 400 points it reads
  // 600. If there is no target, the requirement of the current level stands after the slash. The
  // progress bar stays at 0 until the points are known.
  return (
    <Gradient colors={background} style={styles.head}>
      <CornerDecoration size={260} opacity={0.18} />
      <ScreenHeader
        transparent
        color={text}
        large={false}
        title="会员中心"
        right={
          isKnown && (
            <View style={styles.pill}>
              <Pill label={name} tone={text === 'onAccent' ? 'shade' : 'glow'} />
            </View>
          )
        }
      />
      <View style={styles.content}>
        <View style={styles.level}>
          <View style={styles.disc}>
            <Icon name={isIconName(level.icon) ? level.icon : 'xputonghuiyuan'} size={28} color="gold" />
          </View>
          <View style={styles.fill}>
            <AppText kind="small" color={text}>
              当前会员
            </AppText>
            {isComing ? (
              <NumberSkeleton size="m" color={text} />
            ) : (
              <AppText kind={isNarrow ? 'heading' : 'display'} color={text} numberOfLines={1}>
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
              <NumberText>{grouped(diamonds)}</NumberText>
            )}
          </Touchable>
        </View>
        {isComing ? (
          <NumberSkeleton size="m" color={text} />
        ) : (
          <AppText color={text} style={styles.medium}>
            成长值{' '}
            <NumberText size="m" color={text}>
              {exp === null ? '—' : withoutDust(exp)}
            </NumberText>
            <NumberText color={text}> / {isKnown ? (target ?? level.requiredExp) : '—'}</NumberText>
          </AppText>
        )}
        <ProgressBar thin label="成长值" color={text} percent={isKnown ? progressPercent : 0} />
        <View style={styles.next}>
          <AppText kind="small" color={text} style={[styles.medium, styles.fill]}>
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
const PALE: ReturnType<typeof getReadableColors> = { background: [colors.sunken, colors.sunken], text: 'text' };

/**
 * Width and height share this number, so the full radius makes a circle and not an oval.
 */
const DISC = 52;

/**
 * Both rows may wrap: flexBasis 90 comes after the spread FILL_ROW, so it wins and tells the
 * layout how much width the text wants before its neighbour moves to the next line. The hidden
 * overflow of the head cuts off whatever part of the corner decoration reaches over its edge.
 */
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
  fill: { ...FILL_ROW, flexBasis: 90 },
  diamonds: {
    minHeight: MIN_TOUCH_SIZE,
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
