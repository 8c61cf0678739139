/*
 * Lets a user apply to become a talent with a code sent by SMS and consent to the rules. One
 * component shows three sheets in turn: the rules if they are open, else the progress of a pending
 * or approved application, else the form. The state lives above these branches, so reading the
 * rules doesn't lose the typed code. Each opening reloads the application, whose status picks the
 * sheet. Submitting goes through sendExactlyOnce to the result handler, which on success closes
 * the sheet and refreshes the application and the account.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { PromoterApplyInfo } from '../../../api/account/talent';
import { apiService } from '../../../api/ApiService';
import { readFlag, readText } from '../../../api/core/fields';
import type { Agreement } from '../../../api/help/helpCentre';
import { AppText } from '../../../components/base/AppText';
import { Button } from '../../../components/controls/Button';
import { Checkbox } from '../../../components/controls/Checkbox';
import { ContactVerificationFields } from '../../../components/controls/ContactVerificationFields';
import { TextLink } from '../../../components/controls/TextLink';
import { Sheet } from '../../../components/layers/Sheet';
import { useRunUnlessClosed } from '../../../components/layers/useRunUnlessClosed';
import { VerifiedFormSheet } from '../../../components/layers/VerifiedFormSheet';
import { BulletList } from '../../../components/lists/BulletList';
import { ErrorCard } from '../../../components/page/PageState';
import { FormSkeleton } from '../../../components/page/Skeleton';
import { hasHtmlContent } from '../../../components/richText/htmlToText';
import { RichText } from '../../../components/richText/RichText';
import { colors, radius, space } from '../../../components/tokens';
import { useForm } from '../../../hooks/useForm';
import { useScreenData, type ScreenData } from '../../../hooks/useScreenData';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { useSmsCode } from '../../../hooks/useSmsCode';
import { showAlertAndWait } from '../../../platform/alerts/dialogs';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { showReasonIfNotDone } from '../../../services/exactlyOnce/showReasonIfNotDone';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import { getApplicationStatus, IN_REVIEW_TEXT } from './applicationStatus';

interface Props {
  visible: boolean;
  /**
   * Loaded by the page behind the sheet. Reloading it here therefore also updates the status on
   * that page.
   */
  application: ScreenData<PromoterApplyInfo>;
  onClose: () => void;
}

const TITLE = '申请成为达人';
const DEFAULT_RULES_TITLE = '达人用户规则';
const TIPS = ['申请需已完成实名认证，并使用账号手机号验证', '申请提交后，我们将在1-3个工作日内完成审核'];
const EMPTY = { code: '', agreed: false };

/** Form to become a talent (达人), or the status of the application. The input stays when the user closes the sheet. */
export function ApplySheet({ visible, application, onClose }: Props) {
  // An answer without rules counts as a failure. That leads to the error card with a retry below,
  // rather than to a consent box that stays dimmed.
  const rules = useScreenData(() => apiService.getHelpRule('promoter_user_rules'), {
    loadWhenSignedOut: true,
    whenEmpty: 'failed',
  });
  const sms = useSmsCode();
  const { values, change, field, errorProps, reset, busy, submit } = useForm(
    { kind: 'talent application', recordId: 'own' },
    EMPTY,
    {
      // The submit button only needs a code that isn't blank, so this check catches the rest:
      // '12345' and '12345a' are refused, '123456' passes.
      check: ({ code }) => [[!/^\d{6}$/.test(code) && '请输入6位验证码', 'code']],
      transientFields: ['code', 'agreed'],
    },
  );
  const { code, agreed } = values;
  const [areRulesOpen, setRulesOpen] = useState(false);
  const info = application.data;
  const status = getApplicationStatus(info);
  // Tests the content and not just the data, because a title alone is nothing to agree to. The
  // checkbox and the link stay disabled until this is true.
  const hasRules = hasHtmlContent(rules.data?.content);
  const rulesTitle = readText(rules.data?.title) || DEFAULT_RULES_TITLE;

  // An effect event sees the current application and hasRules without making them dependencies. As
  // dependencies they could start the effect again after a reload and not just on opening. Rules
  // that are already there are not loaded again.
  const loadOnOpening = useEffectEvent(() => {
    void application.reload();
    if (!hasRules) void rules.reload();
  });
  useEffect(() => {
    if (visible) loadOnOpening();
  }, [visible]);

  // Ends the SMS step and leaves the rules, but keeps the form's values, which are reset only
  // after a successful submission.
  const close = () => {
    sms.reset();
    setRulesOpen(false);
    onClose();
  };

  const beginClose = useRunUnlessClosed(visible, close);
  const handleSubmit = () =>
    submit((form, origin) => {
      // Taken before the request, so that the closing belongs to the sheet as it was when the user
      // submitted. A sheet that was closed in the meantime must not be closed by the late answer.
      const closeIfStillOpen = beginClose();
      return sendExactlyOnce(
        {
          kind: 'apply as a talent',
          unsavedData: form.code,
          actionName: '达人申请',
          whereToCheck: '达人中心',
          // Asks the server whether an application is already there. Only 'pending' and 'approved'
          // are passed on; otherwise the data is undefined, so an old rejection isn't mistaken for
          // the new application.
          loadServerState: async () => {
            const { data, ...response } = await apiService.getPromoterApplyInfo();
            const status = getApplicationStatus(data);
            return { ...response, data: status === 'pending' || status === 'approved' ? status : undefined };
          },
          // The consent can be fixed to true, because the submit button is disabled until the box
          // is ticked.
          send: ({ unsavedData }) => apiService.submitPromoterApply({ code: unsavedData, agreedToRules: true }),
          failureMessage: '请稍后重试',
        },
        async (result, origin) => {
          // Without success the steps below are skipped, so the input is kept for another try.
          if (showReasonIfNotDone(result, origin, '提交失败')) return false;
          // Closing and clearing come before the alert, which waits for the user. The two reloads
          // aren't awaited, so a slow one doesn't hold up the message.
          closeIfStillOpen();
          reset();
          void application.reload();
          void refreshConsumerAccount();
          await showAlertAndWait(origin, '申请成功', '您的达人申请已提交，请等待审核', [{ text: '确定' }]);
          return true;
        },
        origin,
      );
    });

  if (areRulesOpen) {
    return (
      <Sheet visible={visible} title={rulesTitle} onClose={() => setRulesOpen(false)}>
        <Rules rules={rules.data} />
      </Sheet>
    );
  }
  if (status === 'pending' || status === 'approved') {
    return (
      <Sheet
        visible={visible}
        title={TITLE}
        onClose={close}
        footer={<Button kind="ink" label="关闭" onPress={close} />}
      >
        <ApplicationProgress approved={status === 'approved'} />
      </Sheet>
    );
  }
  // Empty while the application is first loading and when the account has no phone number. The
  // warning to bind a number therefore also tests info, or it would appear during loading.
  const phone = readText(info?.phoneMasked);
  return (
    <VerifiedFormSheet
      visible={visible}
      title={TITLE}
      slider={sms.slider}
      submitLabel={busy ? '提交中...' : '提交申请'}
      busy={busy}
      disabled={!readFlag(info?.canApply) || !phone || !code.trim() || !agreed}
      onSubmit={() => void handleSubmit()}
      onClose={close}
    >
      {application.failure && <ErrorCard message={application.failure} onRetry={() => void application.reload()} />}
      {application.isLoading && <FormSkeleton fields={2} />}
      {info && !phone && <AppText color="danger">请先绑定手机号后再申请达人</AppText>}
      {phone !== '' && (
        <>
          <ContactVerificationFields
            recipient={phone}
            hint="验证码将发送至该账号手机号，点击「发送验证码」后完成滑动验证"
            smsCode={sms}
            code={code}
            onCodeChange={field('code').onChangeText}
            onSend={() => sms.requestCode(() => apiService.sendPromoterApplyCode())}
            {...errorProps('code')}
          />
          <View style={styles.tips}>
            <BulletList lines={TIPS} />
          </View>
        </>
      )}
      {!hasRules && rules.failure ? (
        <ErrorCard message={`《${DEFAULT_RULES_TITLE}》${rules.failure}`} onRetry={() => void rules.reload()} />
      ) : (
        <View style={[styles.agreement, !hasRules && styles.dimmed]}>
          <Checkbox
            color="success"
            label={`我已阅读并同意《${rulesTitle}》`}
            disabled={!hasRules}
            checked={agreed}
            onChange={(agreed) => change({ agreed })}
          >
            <AppText kind="small" color="textSoft">
              我已阅读并同意
            </AppText>
          </Checkbox>
          <TextLink label={`《${rulesTitle}》`} disabled={!hasRules} onPress={() => setRulesOpen(true)} />
        </View>
      )}
    </VerifiedFormSheet>
  );
}

/**
 * The rich text gets its width as a number: the screen's width less space.xl on each side.
 */
function Rules({ rules }: { rules?: Agreement }) {
  const { width } = useScreenSize();
  return <RichText html={readText(rules?.content)} textSize={13} linkColor="info" width={width - 2 * space.xl} />;
}

const ApplicationProgress = ({ approved }: { approved: boolean }) => (
  <>
    <AppText strong>申请进度</AppText>
    <View style={styles.progress}>
      <AppText kind="title" color={approved ? 'success' : 'warning'}>
        {approved ? '已通过' : '待审核'}
      </AppText>
      <AppText color="textSoft">{approved ? '您已成为达人，可享受达人相关权益。' : IN_REVIEW_TEXT}</AppText>
    </View>
  </>
);

const styles = StyleSheet.create({
  tips: { padding: space.l, paddingVertical: space.m, borderRadius: radius.m, backgroundColor: colors.ticket },
  agreement: { flexDirection: 'row', alignItems: 'center' },
  dimmed: { opacity: 0.5 },
  progress: { gap: space.xs, padding: space.l, borderRadius: radius.m, backgroundColor: colors.background },
});
