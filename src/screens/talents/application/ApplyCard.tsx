/*
 * Advertises what talents earn and offers the button to apply. The card keeps no state: the parent
 * passes the application's status and a busy flag, and onApply reports the press. The status
 * decides the button's label, whether it can be pressed and whether a note on the review stands
 * below it.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { CornerDecoration } from '../../../components/base/CornerDecoration';
import { Gradient } from '../../../components/base/Gradient';
import { Button } from '../../../components/controls/Button';
import { LanternIcon } from '../../../components/drawings/Lantern';
import type { IconName } from '../../../components/icons/iconShapes';
import { IconWithCircle, type PastelColor } from '../../../components/icons/IconWithCircle';
import { colors, gradients, radius, space, TEXT_BESIDE_IMAGE } from '../../../components/tokens';
import { IN_REVIEW_TEXT, type ApplicationStatus } from './applicationStatus';

/**
 * The icon doubles as the React key of the row, so no two benefits may share one.
 */
const BENEFITS: { icon: IconName; circleColor: PastelColor; title: string; text: string }[] = [
  { icon: 'invite', circleColor: 'peach', title: '邀请奖励', text: '好友注册即得奖励，邀请越多赚越多' },
  { icon: 'commission', circleColor: 'butter', title: '达人佣金', text: '好友消费您有分成，持续收益不停' },
  { icon: 'card', circleColor: 'sky', title: '提现便捷', text: '收益自动到账消费券，随时提现到银行卡' },
];

/**
 * Record demands a label for each status, so a new status won't compile until it has one here.
 * Until the application is loaded its status is 'none', and the card already offers to apply.
 */
const BUTTON_LABELS: Record<ApplicationStatus, string> = {
  none: '立即申请成为达人',
  pending: '申请中...',
  approved: '立即申请成为达人',
  rejected: '重新提交',
};

interface Props {
  /**
   * Only 'pending' disables the button. With 'rejected' it can be pressed, so that the user can
   * apply again.
   */
  status: ApplicationStatus;
  busy: boolean;
  onApply: () => void;
}

export const ApplyCard = ({ status, busy, onApply }: Props) => (
  <Gradient colors={[...gradients.becomeTalent]} style={styles.card}>
    <CornerDecoration size={200} overflow={{ right: -180, top: 40 }} opacity={0.1} />
    <View style={styles.head}>
      <View style={styles.promise}>
        <AppText kind="display" color="onAccent" accessibilityRole="header" style={styles.title}>
          加入达人，轻松赚钱
        </AppText>
        <AppText kind="small" color="onAccent">
          分享给好友，收益源源不断
        </AppText>
      </View>
      <View style={styles.lantern}>
        <LanternIcon size={116} />
      </View>
    </View>
    <View style={styles.plate}>
      {BENEFITS.map(({ icon, circleColor, title, text }) => (
        <View key={icon} style={styles.benefit}>
          <IconWithCircle name={icon} size={28} circleColor={circleColor} />
          <View style={styles.words}>
            <AppText strong>{title}</AppText>
            <AppText kind="small" color="textSoft">
              {text}
            </AppText>
          </View>
        </View>
      ))}
      <Button label={BUTTON_LABELS[status]} busy={busy} disabled={status === 'pending'} onPress={onApply} />
      {status === 'pending' && (
        <AppText kind="small" color="textSoft" center>
          {IN_REVIEW_TEXT}
        </AppText>
      )}
    </View>
  </Gradient>
);

/**
 * The card clips the corner decoration that sticks out on the right. The lantern's negative
 * margins let it rise 22 into the card's top padding and cancel the padding below the head, so it
 * can reach down to the plate.
 */
const styles = StyleSheet.create({
  card: { overflow: 'hidden', padding: space.s, paddingTop: space.xl, borderRadius: radius.l },
  head: { flexDirection: 'row', flexWrap: 'wrap', paddingLeft: space.m, paddingBottom: space.m },
  promise: { ...TEXT_BESIDE_IMAGE, gap: space.xs },
  // Narrow enough for the title to wrap after the comma.
  title: { maxWidth: 160 },
  lantern: { marginTop: -22, marginBottom: -space.m },
  plate: { gap: space.s, padding: space.m, borderRadius: radius.m, backgroundColor: colors.card },
  benefit: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: space.l, paddingLeft: space.s },
  words: { flex: 1 },
});
