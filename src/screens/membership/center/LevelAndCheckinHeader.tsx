/*
 * Draws the top of the member page from the state it is given, and passes a tap on the check-in
 * button back to that state. Whether `exp` is known decides between three looks. With a value, the
 * level and progress show; with null during loading, there are skeletons in neutral colours; with
 * null after loading, dashes take the place of the values.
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
import { removeFloatError } from '../../../services/formats/money';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { formatCount } from '../formatCount';
import type { MemberCenterState } from './useMemberCenter';

/** Shows the member's level in its own colours, the progress to the next level, and the daily check-in. */
export function LevelAndCheckinHeader({ member }: { member: MemberCenterState }) {
  const navigation = useAppNavigation();
  const { isNarrow } = useScreenSize();
  // `isCheckedIn` can be unknown, not just true or false. The button tests `!== false`, so it
  // stays disabled until it is certain that the user hasn't checked in yet, and also while a
  // check-in is running. `diamonds` has its own null check, so the diamonds can show before `exp`
  // is known.
  const { exp, diamonds, levelProgress, nextLevelExp, isCheckedIn, isCheckingIn, handleCheckin } = member;
  // Without a `nextLevel`, the member has reached the top, and a fixed text replaces the remaining
  // amount. Otherwise, 350 of 500 required points leave 150. `Math.max` shows 0 instead of a
  // negative number if `exp` is already past the threshold.
  const { level, nextLevel, progressPercent } = levelProgress;
  // `level` is read below even while `exp` is null, so it must always hold some level. Its name
  // and progress say nothing about the member until `exp` is known, which is why they depend on
  // this flag.
  const isKnown = exp !== null;
  // As long as `exp` is known, a reload doesn't bring the skeletons back.
  const isLoading = !isKnown && member.center.isLoading;
  // `text` also colours the progress bar and the skeletons, and decides the tone of the pill.
  // `LOADING_COLORS` can be declared further down, because it is read only when the component
  // renders.
  const { background, text } = isLoading ? LOADING_COLORS : getReadableColors(level.gradient);
  const name = isKnown ? level.name : '—';

  // An icon name that the app doesn't know falls back to a fixed icon. `removeFloatError` is
  // needed because `exp` may have decimals, and a subtraction such as 0.3 - 0.1 gives
  // 0.19999999999999998.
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
            {isLoading ? (
              <NumberSkeleton size="m" color={text} />
            ) : (
              <AppText kind={isNarrow ? 'heading' : 'display'} color={text} numberOfLines={1}>
                {name}
              </AppText>
            )}
          </View>
          <Touchable
            accessibilityLabel={`钻石 ${formatCount(diamonds)}，钻石明细`}
            style={styles.diamonds}
            onPress={() => navigation.navigate('DiamondLedger')}
          >
            <Icon name="xzuanshi" size={20} color="accentText" strokeWidth={2} />
            {isLoading && diamonds === null ? (
              <NumberSkeleton size="s" color="text" />
            ) : (
              <NumberText>{formatCount(diamonds)}</NumberText>
            )}
          </Touchable>
        </View>
        {isLoading ? (
          <NumberSkeleton size="m" color={text} />
        ) : (
          <AppText color={text} style={styles.medium}>
            成长值{' '}
            <NumberText size="m" color={text}>
              {exp === null ? '—' : removeFloatError(exp)}
            </NumberText>
            <NumberText color={text}> / {isKnown ? (nextLevelExp ?? level.requiredExp) : '—'}</NumberText>
          </AppText>
        )}
        <ProgressBar thin label="成长值" color={text} percent={isKnown ? progressPercent : 0} />
        <View style={styles.next}>
          <AppText kind="small" color={text} style={[styles.medium, styles.fill]}>
            {isKnown &&
              (nextLevel
                ? `还需成长值 ${removeFloatError(Math.max(0, nextLevel.requiredExp - exp))} 升级至 ${nextLevel.name}`
                : '已是最高等级')}
          </AppText>
          <Button
            kind="ink"
            size="medium"
            label={isCheckedIn ? '今日已签' : isCheckingIn ? '签到中...' : '7天签到'}
            disabled={isCheckedIn !== false || isCheckingIn}
            onPress={() => void handleCheckin()}
          />
        </View>
      </View>
    </Gradient>
  );
}

/** Neutral colours until the member's level is known. */
const LOADING_COLORS: ReturnType<typeof getReadableColors> = {
  background: [colors.sunken, colors.sunken],
  text: 'text',
};

/**
 * Used for both width and height, so that the full radius makes a circle.
 */
const ICON_SIZE = 52;

/**
 * In `fill`, `flexBasis` comes after the spread, so that it wins over a value from there. In the
 * wrapping rows, it makes the pill or button move to the next line when less than 90 would be left
 * for the text.
 */
const styles = StyleSheet.create({
  head: { overflow: 'hidden', paddingBottom: space.xl },
  pill: { alignSelf: 'center', marginRight: space.s },
  content: { gap: space.s, paddingTop: space.m, paddingHorizontal: space.xl },
  level: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.m, marginBottom: space.m },
  disc: {
    width: ICON_SIZE,
    height: ICON_SIZE,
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
