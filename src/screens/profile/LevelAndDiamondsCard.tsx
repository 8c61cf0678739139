/*
 * Turns the consumer account in the store into a card with two links. The growth points determine
 * the level, the level's gradient determines the colours, and the same text colour is then used
 * for the words, the icons and the dividing line. Without an account the card gives way to a
 * skeleton or to nothing, depending on hasLoadFailed. Both halves navigate through openOrLogin,
 * and the screen size decides whether they stand side by side.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { CornerDecoration } from '../../components/base/CornerDecoration';
import { getReadableColors } from '../../components/base/getReadableColors';
import { Gradient } from '../../components/base/Gradient';
import { NumberText } from '../../components/base/NumberText';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import { isIconName } from '../../components/icons/iconShapes';
import { Skeleton, SkeletonBlock } from '../../components/page/Skeleton';
import { colors, radius, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { removeFloatError } from '../../services/formats/money';
import { useMemberLevelProgress } from '../../services/membership/memberLevels';
import { useAppSelector } from '../../store/useAppSelector';
import type { OpenOrLogin } from './useOpenOrLogin';

/** Shows the member level on the left and the diamond balance on the right. Each half opens its own page. */
export function LevelAndDiamondsCard({
  openOrLogin,
  hasLoadFailed,
}: {
  openOrLogin: OpenOrLogin;
  /**
   * Matters only while there is no account in the store. An account that is already there stays
   * visible even if a later load fails.
   */
  hasLoadFailed: boolean;
}) {
  const account = useAppSelector(({ user }) => user.consumerAccount);
  const { isNarrow, isVeryNarrow } = useScreenSize();
  // Zero stands in while the account is missing, so that the level hook below can run in that case
  // too. React needs the same hooks in the same order on each render, which is why the early
  // return comes after them.
  const exp = account?.vip_exp ?? 0;
  const { level, nextLevel } = useMemberLevelProgress(exp);
  // With 1000 points required and 64.07 collected, this gives 935.93. The subtraction also turns a
  // numeric string into a number. Math.max keeps the text from showing a negative remainder when
  // the points already exceed the requirement, and a missing nextLevel means that the top has been
  // reached.
  const toNextLevel = nextLevel
    ? `还需成长值 ${removeFloatError(Math.max(0, nextLevel.requiredExp - exp))} 升级至 ${nextLevel.name}`
    : '已是最高等级';
  // The text colour is the name of a colour token, not a colour value. Components take the name as
  // it is, but a plain style needs colors[text], as the dividing line does.
  const { background, text } = getReadableColors(level.gradient);
  // Groups the digits, so 12345 becomes 12,345; a missing balance counts as 0. The spoken label
  // and the visible number use the same string.
  const diamonds = (account?.diamond_balance ?? 0).toLocaleString('zh-CN');

  // If loading has failed, show nothing: a wrong level or an empty balance would alarm the user.
  if (!account) return hasLoadFailed ? null : <MemberCardSkeleton />;

  // On narrow screens the level icon goes first, to leave room for the name. On very narrow ones
  // the halves are stacked and the line is left out, because it is a vertical rule that makes
  // sense only between columns. A level icon that isn't in the icon set is replaced by a default
  // one.
  return (
    <Gradient colors={background} style={[styles.card, isVeryNarrow && styles.stacked]}>
      <CornerDecoration size={170} opacity={0.18} overflow={{ right: -60, top: 30 }} />
      <Touchable
        accessibilityLabel={`会员中心，${level.name}，${toNextLevel}`}
        style={styles.level}
        onPress={() => openOrLogin('MemberCenter')}
      >
        <View style={styles.name}>
          {!isNarrow && (
            <Icon
              name={isIconName(level.icon) ? level.icon : 'xputonghuiyuan'}
              size={24}
              color={text}
              strokeWidth={2}
            />
          )}
          <AppText kind="button" color={text} numberOfLines={1} style={styles.shrinks}>
            VIP · {level.name}
          </AppText>
        </View>
        <AppText kind="small" color={text} style={styles.medium}>
          当前等级：Lv {level.level}
        </AppText>
        <AppText kind="small" color={text} style={styles.medium}>
          {toNextLevel}
        </AppText>
      </Touchable>
      {!isVeryNarrow && <View style={[styles.line, { backgroundColor: colors[text] }]} />}
      <Touchable
        accessibilityLabel={`钻石明细，${diamonds}`}
        style={styles.diamonds}
        onPress={() => openOrLogin('DiamondLedger')}
      >
        <View style={styles.diamond}>
          <Icon name="xzuanshi" size={16} color={text} strokeWidth={2} />
          <AppText kind="small" color={text} style={styles.medium}>
            钻石
          </AppText>
        </View>
        <NumberText size="m" color={text}>
          {diamonds}
        </NumberText>
        <AppText kind="caption" color={text} style={styles.medium}>
          明细 &gt;
        </AppText>
      </Touchable>
    </Gradient>
  );
}

/** The skeleton is as high as the card, so that the layout doesn't shift when the data arrives. */
const MemberCardSkeleton = () => (
  <Skeleton>
    <SkeletonBlock onPage width="100%" height={104} borderRadius={radius.l} />
  </Skeleton>
);

/**
 * The level half uses flexBasis 'auto' rather than flex: 1, which would mean a basis of 0. In the
 * stacked layout the basis counts for height, so the half has to start from the height of its
 * content. The diamonds keep at least 104 of the width, and the shrinking name is cut off instead
 * of pushing them out.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', overflow: 'hidden', borderRadius: radius.l },
  stacked: { flexDirection: 'column', alignItems: 'stretch' },
  level: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 'auto',
    gap: space.xxs,
    paddingVertical: space.l,
    paddingLeft: space.xl,
    paddingRight: space.s,
  },
  name: { minHeight: 28, flexDirection: 'row', alignItems: 'center', gap: space.s },
  shrinks: { flexShrink: 1 },
  medium: { fontWeight: '500' },
  line: { width: 1, alignSelf: 'stretch', marginVertical: space.l, opacity: 0.22 },
  diamonds: { minWidth: 104, alignItems: 'center', gap: space.xxs, padding: space.l, paddingHorizontal: space.m },
  diamond: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
