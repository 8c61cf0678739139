import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { NO_RECORD, type RealnameAuthStatus } from '../../api/account/realName';
import { apiService } from '../../api/ApiService';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Gradient } from '../../components/base/Gradient';
import { Button } from '../../components/controls/Button';
import { IdCardIllustration } from '../../components/drawings/IdCardIllustration';
import { Icon } from '../../components/icons/Icon';
import { BulletList } from '../../components/lists/BulletList';
import { LoadedContent } from '../../components/page/LoadedContent';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { BlocksSkeleton } from '../../components/page/Skeleton';
import { colors, radius, shadow, space, type Color } from '../../components/tokens';
import { useScreenData } from '../../hooks/useScreenData';
import { formatDisplayDateTime } from '../../services/formats/displayDate';
import { IdentitySheet } from './IdentitySheet';
import { useIdentityForm } from './useIdentityForm';

/** How the user's identity stands, and the way to prove it. */
export function RealNameAuth() {
  const status = useScreenData(() => apiService.getRealnameAuthStatus(), {
    whenEmpty: 'failed',
    whenRefused: NO_RECORD,
  });
  const agreement = useScreenData(() => apiService.getHelpRule('realname_auth_agreement', 'life'), {
    loadWhenSignedOut: true,
    whenEmpty: 'failed',
  });
  const [sheetVisible, setSheetVisible] = useState(false);
  const closeSheet = () => {
    setSheetVisible(false);
    // Whoever has heard nothing, or a no, finds here how it stands.
    void status.reload();
  };
  const identity = useIdentityForm(closeSheet);
  // Whoever never heard the answer finds here that it has arrived: nothing of the form is left to be sent, or lost.
  const hasArrived = !sheetVisible && ['pending', 'success'].includes(status.data?.status ?? '');
  const emptyForm = useEffectEvent(() => identity.form.reset());
  useEffect(() => {
    if (hasArrived) emptyForm();
  }, [hasArrived]);

  return (
    <Screen
      header={
        <>
          <Gradient name="identity" style={styles.light} />
          <ScreenHeader transparent title="实名认证" />
        </>
      }
    >
      <LoadedContent screenData={status} skeleton={<BlocksSkeleton heights={[188, 224, 52]} />}>
        {(record) => (
          <>
            <Verdict record={record} />
            <Card style={styles.reasons}>
              <AppText kind="heading" accessibilityRole="header">
                为什么要实名认证？
              </AppText>
              {REASONS.map((reason) => (
                <View key={reason} style={styles.reason}>
                  <Icon name="check" size={20} color="success" strokeWidth={2} />
                  <AppText style={styles.shrinks}>{reason}</AppText>
                </View>
              ))}
            </Card>
            {record.status === 'pending' && (
              <View style={styles.entry}>
                <Button disabled label="已提交审核" />
                <AppText kind="small" color="textSoft" center>
                  请耐心等待 1–3 个工作日
                </AppText>
              </View>
            )}
            {record.status !== 'pending' && record.status !== 'success' && (
              <View style={styles.entry}>
                <Button label="提交身份证件进行认证" onPress={() => setSheetVisible(true)} />
                {record.status === 'failed' && (
                  <Button label="重新提交" kind="outline" onPress={() => setSheetVisible(true)} />
                )}
              </View>
            )}
            <BulletList title="安全提示" lines={ADVICE} />
          </>
        )}
      </LoadedContent>
      <IdentitySheet visible={sheetVisible} agreement={agreement} identity={identity} onClose={closeSheet} />
    </Screen>
  );
}

const VERDICTS: Record<string, { color: Color; title: string; lines: (record: RealnameAuthStatus) => string[] }> = {
  success: {
    color: 'success',
    title: '认证成功',
    lines: ({ realName, idCardMasked, authTime }) => [
      '您的实名认证已通过审核',
      ...(realName ? [`姓名：${realName}`] : []),
      ...(idCardMasked ? [`身份证：${idCardMasked}`] : []),
      ...(authTime ? [`认证时间：${formatDisplayDateTime(authTime)}`] : []),
    ],
  },
  pending: { color: 'warning', title: '审核中', lines: () => ['您的实名认证正在审核中，请耐心等待'] },
  failed: {
    color: 'danger',
    title: '审核未通过',
    lines: ({ rejectReason }) => [rejectReason || '审核未通过', '', '请重新提交有效身份证件。'],
  },
};

/** The card, and what has been found about it. */
function Verdict({ record }: { record: RealnameAuthStatus }) {
  const verdict = VERDICTS[record.status];
  return (
    <>
      <View style={styles.stage}>
        <View style={styles.card}>
          <IdCardIllustration width={256} />
        </View>
        <View style={[styles.seal, { backgroundColor: colors[verdict?.color ?? 'off'] }]}>
          <Icon name="xzhanghao" size={28} color="onAccent" />
        </View>
      </View>
      {verdict && (
        <Card style={styles.verdict}>
          <AppText kind="heading" color={verdict.color} accessibilityRole="header">
            {verdict.title}
          </AppText>
          <AppText color="textSoft">{verdict.lines(record).join('\n')}</AppText>
        </Card>
      )}
    </>
  );
}

const REASONS = [
  '保障账户安全，防止账号被盗用',
  '符合国家法律法规要求',
  '享受更多平台服务和权益',
  '您的个人信息将被严格保密',
];

const ADVICE = [
  '实名认证信息仅用于身份验证，不会用于其他用途',
  '您的个人信息将被严格保密，符合国家相关法律法规',
  '如遇到认证问题，请联系客服协助处理',
];

const styles = StyleSheet.create({
  light: { position: 'absolute', top: 0, left: 0, right: 0, height: 300 },
  stage: { height: 188, alignItems: 'center', justifyContent: 'center' },
  card: { borderRadius: radius.m, transform: [{ rotate: '-5deg' }], ...shadow.float },
  seal: {
    position: 'absolute',
    right: '12%',
    bottom: space.s,
    width: 60,
    height: 60,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    borderWidth: 4,
    borderColor: colors.card,
  },
  verdict: { gap: space.xs },
  reasons: { gap: space.l },
  reason: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  shrinks: { flexShrink: 1 },
  entry: { gap: space.m, paddingVertical: space.xs },
});
