import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { PromoterApplyInfo } from '../../../api/account/talent';
import { apiService } from '../../../api/ApiService';
import { readText } from '../../../api/core/fields';
import type { Agreement } from '../../../api/help/helpCentre';
import { AppText } from '../../../components/base/AppText';
import { Button, ButtonRow } from '../../../components/controls/Button';
import { Checkbox } from '../../../components/controls/Checkbox';
import { CODE_LENGTH, CodeField } from '../../../components/controls/CodeField';
import { SLIDER_TITLE, SliderCheck } from '../../../components/controls/SliderCheck';
import { TextField } from '../../../components/controls/TextField';
import { TextLink } from '../../../components/controls/TextLink';
import { Sheet } from '../../../components/layers/Sheet';
import { FailedCard, Loading } from '../../../components/page/PageState';
import { RichText } from '../../../components/richText/RichText';
import { wordsOf } from '../../../components/richText/wordsOf';
import { colors, radius, space } from '../../../components/tokens';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useScreenData, type ScreenData } from '../../../hooks/useScreenData';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { useSmsCode } from '../../../hooks/useSmsCode';
import { showAlert } from '../../../platform/alert';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import { settle } from '../../../services/settle';
import { PENDING_NOTE, stageOf } from './stage';

interface Props {
  visible: boolean;
  application: ScreenData<PromoterApplyInfo>;
  onClose: () => void;
}

const RULES_TITLE = '达人用户规则';

/** The application itself, or how it stands. What was typed outlives the sheet. */
export function ApplySheet({ visible, application, onClose }: Props) {
  const rules = useScreenData(() => apiService.getHelpRule('promoter_user_rules'), { guests: true });
  const sms = useSmsCode();
  const { busy, run } = useOneAtATime();
  const [code, setCode] = useState('');
  const [agreed, setAgreed] = useState(false);
  const [isReading, setReading] = useState(false);
  const info = application.data;
  const stage = stageOf(info);
  const hasRules = wordsOf(rules.data?.content) !== '';
  const rulesTitle = readText(rules.data?.title) || RULES_TITLE;

  const loadOnOpening = useEffectEvent(() => {
    void application.reload();
    if (!hasRules) void rules.reload();
  });
  useEffect(() => {
    if (visible) loadOnOpening();
  }, [visible]);

  const close = () => {
    sms.forget();
    setReading(false);
    onClose();
  };

  const submit = () =>
    run(async () => {
      if (!/^\d{6}$/.test(code)) return showAlert('提示', `请输入${CODE_LENGTH}位验证码`);
      const result = await settle({
        what: 'apply as a talent',
        where: '达人中心',
        trace: async () => {
          const { data, ...reply } = await apiService.getPromoterApplyInfo();
          const now = stageOf(data);
          return { ...reply, data: now === 'pending' || now === 'approved' ? now : undefined };
        },
        send: () => apiService.submitPromoterApply({ code, agreedToRules: true }),
      });
      if (result.outcome !== 'done')
        return showAlert(result.outcome === 'refused' ? '提交失败' : '提示', result.message || '请稍后重试');
      close();
      setCode('');
      setAgreed(false);
      showAlert('申请成功', '您的达人申请已提交，请等待审核', [{ text: '确定' }]);
      void application.reload();
      void refreshConsumerAccount();
    });

  if (sms.slider.visible) {
    return (
      <Sheet visible={visible} title={SLIDER_TITLE} onClose={sms.slider.onClose}>
        <SliderCheck onVerifySuccess={sms.slider.onVerifySuccess} />
      </Sheet>
    );
  }
  if (isReading) {
    return (
      <Sheet visible={visible} title={rulesTitle} onClose={() => setReading(false)}>
        <Rules rules={rules.data} />
      </Sheet>
    );
  }
  const isForm = stage === 'none' || stage === 'rejected';
  const maySubmit = info?.canApply && readText(info.phoneMasked) && code.trim() && agreed;
  return (
    <Sheet
      visible={visible}
      title="申请成为达人"
      onClose={close}
      footer={
        isForm ? (
          <ButtonRow>
            <Button kind="outline" label="取消" onPress={close} />
            <Button
              label={busy ? '提交中...' : '提交申请'}
              busy={busy}
              disabled={!maySubmit}
              onPress={() => void submit()}
            />
          </ButtonRow>
        ) : (
          <Button kind="ink" label="关闭" onPress={close} />
        )
      }
    >
      {!info && !application.failure && <Loading />}
      {application.failure && <FailedCard message={application.failure} onRetry={() => void application.reload()} />}
      {info && !isForm && <Progress approved={stage === 'approved'} />}
      {info && isForm && !readText(info.phoneMasked) && <AppText color="danger">请先绑定手机号后再申请达人</AppText>}
      {info && isForm && readText(info.phoneMasked) !== '' && (
        <>
          <TextField
            disabled
            label="手机号"
            hint="验证码将发送至该账号手机号，点击「发送验证码」后完成滑动验证"
            value={readText(info.phoneMasked)}
            onChangeText={() => {}}
          />
          <CodeField
            required
            label="验证码"
            placeholder="请输入验证码"
            sendLabel="发送验证码"
            secondsUnit="秒后重发"
            secondsLeft={sms.secondsLeft}
            sendDisabled={sms.sending}
            value={code}
            onSend={() => sms.ask(() => apiService.sendPromoterApplyCode())}
            onChangeText={setCode}
          />
          <View style={styles.tips}>
            <AppText kind="small">• 申请需已完成实名认证，并使用账号手机号验证</AppText>
            <AppText kind="small">• 申请提交后，我们将在1-3个工作日内完成审核</AppText>
          </View>
        </>
      )}
      {isForm && info && !hasRules && rules.failure && (
        <FailedCard message={`《${RULES_TITLE}》${rules.failure}`} onRetry={() => void rules.reload()} />
      )}
      {isForm && info && (hasRules || !rules.failure) && (
        <View style={[styles.agreement, !hasRules && styles.dimmed]}>
          <Checkbox
            color="success"
            label={`我已阅读并同意《${rulesTitle}》`}
            disabled={!hasRules}
            checked={agreed}
            onChange={setAgreed}
          >
            <AppText kind="small" color="textSoft">
              我已阅读并同意
            </AppText>
          </Checkbox>
          <TextLink label={`《${rulesTitle}》`} disabled={!hasRules} onPress={() => setReading(true)} />
        </View>
      )}
    </Sheet>
  );
}

function Rules({ rules }: { rules?: Agreement }) {
  const { width } = useScreenSize();
  return <RichText html={readText(rules?.content)} textSize={13} linkColor="info" width={width - 2 * space.xl} />;
}

const Progress = ({ approved }: { approved: boolean }) => (
  <>
    <AppText strong>申请进度</AppText>
    <View style={styles.progress}>
      <AppText kind="title" color={approved ? 'success' : 'warning'}>
        {approved ? '已通过' : '待审核'}
      </AppText>
      <AppText color="textSoft">{approved ? '您已成为达人，可享受达人相关权益。' : PENDING_NOTE}</AppText>
    </View>
  </>
);

const styles = StyleSheet.create({
  tips: { padding: space.l, paddingVertical: space.m, borderRadius: radius.m, backgroundColor: colors.ticket },
  agreement: { flexDirection: 'row', alignItems: 'center' },
  dimmed: { opacity: 0.5 },
  progress: { gap: space.xs, padding: space.l, borderRadius: radius.m, backgroundColor: colors.background },
});
