/*
 * Shows how far the user's identity check has come and lets them apply for it. The status and the
 * agreement are loaded separately, and only the status controls the body of the page. The buttons
 * open the sheet, and closing it reloads the status through a callback that the form hook receives
 * too. When the sheet is closed and the status says pending or success, the form is emptied.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { NO_REALNAME_AUTH, type RealnameAuthStatus } from '../../api/account/realName';
import { apiService } from '../../api/ApiService';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Gradient } from '../../components/base/Gradient';
import { Button } from '../../components/controls/Button';
import { IdCardIllustration } from '../../components/drawings/IdCardIllustration';
import { Icon } from '../../components/icons/Icon';
import { BulletList } from '../../components/lists/BulletList';
import { LoadableContent } from '../../components/page/LoadableContent';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { BlocksSkeleton } from '../../components/page/Skeleton';
import { colors, radius, shadow, space, type Color } from '../../components/tokens';
import { useScreenData } from '../../hooks/useScreenData';
import { formatDisplayDateTime } from '../../services/formats/displayDate';
import { IdentitySheet } from './IdentitySheet';
import { useIdentityForm } from './useIdentityForm';

/** Shows the status of the user's real-name verification, and opens the form to apply for it. */
export function RealNameAuth() {
  const status = useScreenData(() => apiService.getRealnameAuthStatus(), {
    whenEmpty: 'failed',
    whenRefused: NO_REALNAME_AUTH,
  });
  // A failure here doesn't block the page. The whole object goes to the sheet, which offers the
  // retry where the agreement is needed.
  const agreement = useScreenData(() => apiService.getHelpRule('realname_auth_agreement', 'life'), {
    loadWhenSignedOut: true,
    whenEmpty: 'failed',
  });
  const [sheetVisible, setSheetVisible] = useState(false);
  const closeSheet = () => {
    setSheetVisible(false);
    // Reload the status of the verification. It tells the user the result, even if no response arrived.
    void status.reload();
  };
  // Called here and not inside the sheet, so this component can reset the form after the sheet has
  // closed.
  const identity = useIdentityForm(closeSheet);
  // The server has the application, even if its response was lost. Reset the form, so that the app doesn't treat its
  // content as unsent.
  const isSubmitted = !sheetVisible && ['pending', 'success'].includes(status.data?.status ?? '');
  // Gives the effect the latest form without listing it as a dependency. Otherwise, a form object
  // that changes between renders could trigger the reset again.
  const resetForm = useEffectEvent(() => identity.form.reset());
  // Runs when isSubmitted changes. If the status goes from failed to pending after the sheet has
  // closed, the form is reset once. If it stays failed, this effect leaves the typed values alone,
  // so the user can correct them.
  useEffect(() => {
    if (isSubmitted) resetForm();
  }, [isSubmitted]);

  // A pending status shows a disabled button, success shows none, and any other status offers the
  // form; both buttons for a failed check open the same sheet. The sheet stands outside
  // LoadableContent, so it stays mounted whatever that component shows while the status reloads.
  return (
    <Screen
      header={
        <>
          <Gradient name="identity" style={styles.gradient} />
          <ScreenHeader transparent title="实名认证" />
        </>
      }
    >
      <LoadableContent screenData={status} skeleton={<BlocksSkeleton heights={[188, 224, 52]} />}>
        {(record) => (
          <>
            <AuthResult record={record} />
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
      </LoadableContent>
      <IdentitySheet visible={sheetVisible} agreement={agreement} identity={identity} onClose={closeSheet} />
    </Screen>
  );
}

/**
 * Look and text for each status. The keys are plain strings, so the type promises an entry for any
 * status, but a lookup of one that isn't listed gives undefined.
 */
const AUTH_RESULTS: Record<string, { color: Color; title: string; lines: (record: RealnameAuthStatus) => string[] }> = {
  success: {
    color: 'success',
    title: '认证成功',
    // A missing value drops its whole line, so no label stands alone. With only realName set, the
    // result has two lines: the approval and the name.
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
    // The empty string becomes a blank line when the lines are joined. An empty rejectReason falls
    // back to the general text, because || is used.
    lines: ({ rejectReason }) => [rejectReason || '审核未通过', '', '请重新提交有效身份证件。'],
  },
};

/** Shows an ID card with the result of the verification. */
function AuthResult({ record }: { record: RealnameAuthStatus }) {
  // Without an entry for the status, the seal takes the color "off" and the text card is left out.
  const result = AUTH_RESULTS[record.status];
  return (
    <>
      <View style={styles.cardArea}>
        <View style={styles.card}>
          <IdCardIllustration width={256} />
        </View>
        <View style={[styles.seal, { backgroundColor: colors[result?.color ?? 'off'] }]}>
          <Icon name="xzhanghao" size={28} color="onAccent" />
        </View>
      </View>
      {result && (
        <Card style={styles.result}>
          <AppText kind="heading" color={result.color} accessibilityRole="header">
            {result.title}
          </AppText>
          <AppText color="textSoft">{result.lines(record).join('\n')}</AppText>
        </Card>
      )}
    </>
  );
}

/**
 * Each text is also the React key of its row, so no two may be equal.
 */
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

/**
 * The seal is positioned within cardArea, since a View in React Native is the reference for its
 * absolute children. In an area 350 wide, 12% puts it 42 from the right edge. The gradient is
 * absolute too, so it takes up no space in the header.
 */
const styles = StyleSheet.create({
  gradient: { position: 'absolute', top: 0, left: 0, right: 0, height: 300 },
  cardArea: { height: 188, alignItems: 'center', justifyContent: 'center' },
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
  result: { gap: space.xs },
  reasons: { gap: space.l },
  reason: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  shrinks: { flexShrink: 1 },
  entry: { gap: space.m, paddingVertical: space.xs },
});
