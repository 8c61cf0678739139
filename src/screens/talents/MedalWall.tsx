/*
 * Draws a wall of medals from a fixed sample list, with a summary of how many are unlocked. The
 * counts are worked out once when the module loads, and feed both the three totals and the
 * progress bar. Below them, a grid of two columns shows a card per medal, which is either coloured
 * or plain depending on whether the medal is unlocked. Nothing is loaded and there is no state, so
 * the screen looks the same on each render.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { CornerDecoration } from '../../components/base/CornerDecoration';
import { Gradient } from '../../components/base/Gradient';
import { NumberText } from '../../components/base/NumberText';
import { Amount } from '../../components/figures/Amount';
import { Icon } from '../../components/icons/Icon';
import { Grid } from '../../components/lists/Grid';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors, gradients, radius, space } from '../../components/tokens';
import { SAMPLE_MEDALS, type Medal } from './medals';

/**
 * Computed outside the component because the list is a constant. If the medals ever come from
 * props or a request, this and the percentage have to move into the component, or they would keep
 * their first values.
 */
const unlockedCount = SAMPLE_MEDALS.filter(({ unlocked }) => unlocked).length;
/**
 * Kept unrounded for the width of the bar, and rounded where it is shown or announced. With 3 of 8
 * medals, the bar is 37.5% wide and the text says 38%. The list must not be empty, because 0 / 0
 * would give NaN for both.
 */
const unlockedPercent = (unlockedCount / SAMPLE_MEDALS.length) * 100;

/** Medals that a talent (达人) can get, for example for inviting users. */
export function MedalWall() {
  // The bar itself is just two nested boxes, so the role, label and ARIA values on the track are
  // what tell a screen reader about the progress. They use the same rounded number as the 完成度
  // total, so that both agree.
  return (
    <Screen header={<ScreenHeader sample title="勋章墙" />}>
      <Card style={styles.summary}>
        <View style={styles.row}>
          <Total label="已点亮" value={unlockedCount} />
          <View style={styles.rule} />
          <Total label="总勋章" value={SAMPLE_MEDALS.length} />
          <View style={styles.rule} />
          <Total label="完成度" value={Math.round(unlockedPercent)} unit="%" />
        </View>
        <View style={styles.row}>
          <AppText kind="title" style={styles.fill}>
            收集进度
          </AppText>
          <NumberText>
            {unlockedCount}/{SAMPLE_MEDALS.length}
          </NumberText>
        </View>
        <View
          accessibilityRole="progressbar"
          accessibilityLabel="收集进度"
          aria-valuemax={100}
          aria-valuenow={Math.round(unlockedPercent)}
          style={styles.track}
        >
          <Gradient colors={[...gradients.talent]} style={[styles.filled, { width: `${unlockedPercent}%` }]} />
        </View>
      </Card>
      <AppText kind="title" accessibilityRole="header" style={styles.heading}>
        我的勋章
      </AppText>
      <Grid columns={2}>
        {SAMPLE_MEDALS.map((medal) => (
          <MedalCard key={medal.id} medal={medal} />
        ))}
      </Grid>
      <View style={styles.tip}>
        <Icon name="xbangzhuzhongxin" size={20} color="warning" />
        <AppText kind="small" style={styles.fill}>
          继续推广，解锁更多勋章！每点亮一个勋章，都是您推广路上的里程碑。
        </AppText>
      </View>
    </Screen>
  );
}

/**
 * One column of the summary. Its style has `flex: 1`, so the three totals share the width equally,
 * whatever the length of their numbers, and the thin rules stand between them.
 */
const Total = ({ label, value, unit = '' }: { label: string; value: number; unit?: string }) => (
  <View style={styles.sum}>
    <Amount size="m" decimals={0} unit={unit} value={value} />
    <AppText kind="small" color="textSoft">
      {label}
    </AppText>
  </View>
);

/**
 * Builds the inside of the card once and then picks the frame for it. The date depends on
 * `unlockedAt` alone, and its row is left out when there is none. The label and the date are
 * separate texts, so that the date can wrap onto its own line in a narrow column.
 */
function MedalCard({ medal }: { medal: Medal }) {
  const { name, description, icon, gradient, unlocked, unlockedAt } = medal;
  // Unlocked cards have a coloured gradient behind the text, locked ones the plain card colour, so
  // the text colour has to change together with the frame chosen at the end. The state pill has a
  // light background of its own in both cases and therefore picks its colours separately.
  const textColor = unlocked ? 'onAccent' : 'textSoft';
  const content = (
    <>
      <View style={styles.sign}>
        <View style={[styles.disc, unlocked && styles.litDisc]}>
          <Icon name={icon} size={36} color={unlocked ? 'onAccent' : 'idle'} />
        </View>
      </View>
      <View style={[styles.foot, unlocked && styles.litFoot]}>
        <AppText kind="title" color={textColor} center>
          {name}
        </AppText>
        <AppText kind="caption" color={textColor} center>
          {description}
        </AppText>
        {unlockedAt && (
          <View style={styles.date}>
            <AppText kind="caption" color={textColor}>
              获得时间：
            </AppText>
            <AppText kind="caption" color={textColor}>
              {unlockedAt}
            </AppText>
          </View>
        )}
        <View style={[styles.state, unlocked && styles.litState]}>
          <Icon name={unlocked ? 'check' : 'eyeOff'} size={14} color={unlocked ? 'text' : 'textSoft'} strokeWidth={2} />
          <AppText kind="caption" color={unlocked ? 'text' : 'textSoft'}>
            {unlocked ? '已点亮' : '未点亮'}
          </AppText>
        </View>
      </View>
    </>
  );
  // Locked medals get a bordered box instead of a gradient. Both frames share `styles.medal`,
  // which keeps their size and corners alike within the grid.
  if (!unlocked) return <View style={[styles.medal, styles.dark]}>{content}</View>;
  // The decoration comes before the content, so that it is painted behind the icon and the text.
  // It reaches beyond the right and top edges, where `overflow: 'hidden'` of the medal style cuts
  // it off.
  return (
    <Gradient colors={gradient} style={styles.medal}>
      <CornerDecoration size={160} overflow={{ right: 48, top: 56 }} opacity={0.2} />
      {content}
    </Gradient>
  );
}

/**
 * Serves as both width and height, which the full radius needs to give a circle. It has to stay
 * below the 100 of `sign`; at 72, 14 remain above and below. It must also be declared before
 * `styles`, which reads it while the module loads.
 */
const ICON_CIRCLE_SIZE = 72;

/**
 * The cards of a row can differ in height, so `medal` and `foot` grow to fill the space, and
 * `marginTop: 'auto'` on `state` pushes the pill to the bottom of the card. `track` hides its
 * overflow so that the filled part stays within the rounded ends.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center' },
  rule: { alignSelf: 'stretch', width: 1, backgroundColor: colors.line },
  sum: { flex: 1, alignItems: 'center' },
  summary: { gap: space.m },
  track: { height: 12, overflow: 'hidden', borderRadius: radius.full, backgroundColor: colors.sunken },
  filled: { height: '100%', borderRadius: radius.full },
  heading: { marginTop: space.m, marginBottom: -space.s },
  medal: { flexGrow: 1, minHeight: 220, overflow: 'hidden', borderRadius: radius.l },
  dark: { borderWidth: 1, borderColor: colors.line, backgroundColor: colors.card },
  sign: { height: 100, alignItems: 'center', justifyContent: 'center' },
  disc: {
    width: ICON_CIRCLE_SIZE,
    height: ICON_CIRCLE_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.sunken,
  },
  litDisc: { backgroundColor: colors.glow },
  foot: { flexGrow: 1, alignItems: 'center', gap: space.xxs, padding: space.m },
  // Darkens the background, because small white text is unreadable on the brighter gradients.
  litFoot: { backgroundColor: colors.scrim },
  date: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', marginBottom: space.xs },
  state: {
    minHeight: 24,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    marginTop: 'auto',
    paddingHorizontal: space.m,
    borderRadius: radius.full,
    backgroundColor: colors.background,
  },
  litState: { backgroundColor: colors.card },
  tip: {
    flexDirection: 'row',
    gap: space.m,
    padding: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.warningSoft,
  },
});
