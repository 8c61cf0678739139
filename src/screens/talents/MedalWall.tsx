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
import { medals, type Medal } from './medals';

const lit = medals.filter(({ unlocked }) => unlocked).length;
const percent = (lit / medals.length) * 100;

/** What can be reached by inviting people. */
export function MedalWall() {
  return (
    <Screen header={<ScreenHeader sample title="勋章墙" />}>
      <Card style={styles.summary}>
        <View style={styles.row}>
          <Sum label="已点亮" value={lit} />
          <View style={styles.rule} />
          <Sum label="总勋章" value={medals.length} />
          <View style={styles.rule} />
          <Sum label="完成度" value={Math.round(percent)} unit="%" />
        </View>
        <View style={styles.row}>
          <AppText kind="title" style={styles.fill}>
            收集进度
          </AppText>
          <NumberText>
            {lit}/{medals.length}
          </NumberText>
        </View>
        <View
          accessibilityRole="progressbar"
          accessibilityLabel="收集进度"
          aria-valuemax={100}
          aria-valuenow={Math.round(percent)}
          style={styles.track}
        >
          <Gradient colors={[...gradients.talent]} style={[styles.filled, { width: `${percent}%` }]} />
        </View>
      </Card>
      <AppText kind="title" accessibilityRole="header" style={styles.heading}>
        我的勋章
      </AppText>
      <Grid columns={2}>
        {medals.map((medal) => (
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

const Sum = ({ label, value, unit = '' }: { label: string; value: number; unit?: string }) => (
  <View style={styles.sum}>
    <Amount size="m" decimals={0} unit={unit} value={value} />
    <AppText kind="small" color="textSoft">
      {label}
    </AppText>
  </View>
);

function MedalCard({ medal }: { medal: Medal }) {
  const { name, description, icon, gradient, unlocked, unlockedAt } = medal;
  const words = unlocked ? 'onAccent' : 'textSoft';
  const content = (
    <>
      <View style={styles.sign}>
        <View style={[styles.disc, unlocked && styles.litDisc]}>
          <Icon name={icon} size={36} color={unlocked ? 'onAccent' : 'idle'} />
        </View>
      </View>
      <View style={[styles.foot, unlocked && styles.litFoot]}>
        <AppText kind="title" color={words} center>
          {name}
        </AppText>
        <AppText kind="caption" color={words} center>
          {description}
        </AppText>
        {unlockedAt && (
          <View style={styles.date}>
            <AppText kind="caption" color={words}>
              获得时间：
            </AppText>
            <AppText kind="caption" color={words}>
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
  if (!unlocked) return <View style={[styles.medal, styles.dark]}>{content}</View>;
  return (
    <Gradient colors={gradient} style={styles.medal}>
      <CornerDecoration size={160} overflow={{ right: 48, top: 56 }} opacity={0.2} />
      {content}
    </Gradient>
  );
}

const DISC = 72;

const styles = StyleSheet.create({
  fill: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center' },
  rule: { alignSelf: 'stretch', width: 1, backgroundColor: colors.line },
  sum: { flex: 1, alignItems: 'center' },
  // A unit in another size would push its own label down.
  summary: { gap: space.m },
  track: { height: 12, overflow: 'hidden', borderRadius: radius.full, backgroundColor: colors.sunken },
  filled: { height: '100%', borderRadius: radius.full },
  heading: { marginTop: space.m, marginBottom: -space.s },
  medal: { flexGrow: 1, minHeight: 220, overflow: 'hidden', borderRadius: radius.l },
  dark: { borderWidth: 1, borderColor: colors.line, backgroundColor: colors.card },
  sign: { height: 100, alignItems: 'center', justifyContent: 'center' },
  disc: {
    width: DISC,
    height: DISC,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.sunken,
  },
  litDisc: { backgroundColor: colors.glow },
  foot: { flexGrow: 1, alignItems: 'center', gap: space.xxs, padding: space.m },
  // Small white words can't be read on the brighter ones of these colours.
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
