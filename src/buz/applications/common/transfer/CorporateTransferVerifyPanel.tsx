/*
 * Shows a company the amount, remark and accounts for its verification transfer, and lets it
 * report the transfer as made. The status in the payload decides which hints, times and buttons
 * appear, and the rows come from the same helpers that build the copied text. Reporting runs in a
 * fixed order: confirmation, a send guarded against duplicates, a toast, then the parent's
 * callback. The panel keeps no copy of the status, so it shows a new one only when the parent
 * passes a new payload.
 */
import { StyleSheet, View } from 'react-native';

import type { ApplicationKind, CorporateTransferVerify } from '../../../../api/account/corporateTransfer';
import { apiService } from '../../../../api/ApiService';
import { readId, readText, type Id } from '../../../../api/core/fields';
import { AppText } from '../../../../components/base/AppText';
import { NumberText } from '../../../../components/base/NumberText';
import { Tag } from '../../../../components/controls/Badge';
import { Button } from '../../../../components/controls/Button';
import { CopyableRow } from '../../../../components/figures/CopyableRow';
import { Icon } from '../../../../components/icons/Icon';
import type { IconName } from '../../../../components/icons/iconShapes';
import { colors, radius, space } from '../../../../components/tokens';
import { useOneAtATime } from '../../../../hooks/useOneAtATime';
import { showConfirm } from '../../../../platform/alerts/dialogs';
import { copyText } from '../../../../services/copyText';
import { sendExactlyOnce } from '../../../../services/exactlyOnce/sendExactlyOnce';
import { showReasonIfNotDone } from '../../../../services/exactlyOnce/showReasonIfNotDone';
import { formatDisplayDateTime } from '../../../../services/formats/displayDate';
import { showToast } from '../../../../services/toast';
import { buildCopyAllText, isPayerKnown, payeeRows, payerRows, TRANSFER_REMARK } from './transferTexts';

interface Props {
  bizType: ApplicationKind;
  applicationId: Id;
  /**
   * Without a payee in it, the panel shows only a notice to contact support, because there is no
   * account to pay into.
   */
  payload?: CorporateTransferVerify | null;
  /**
   * Called when the server has accepted the user's report of the transfer. Load the application again then, because its
   * data may have changed.
   */
  onSubmitted?: () => void;
}

/**
 * A status without a confirmLabel has no report button. So the user can report while the transfer
 * is pending and again after a rejection, but not while it is being checked or once it has been
 * approved.
 */
const STATUSES = {
  pending_transfer: { label: '待打款', tone: 'warning', confirmLabel: '我已打款' },
  submitted: { label: '已提交，等待查账', tone: 'info', confirmLabel: undefined },
  approved: { label: '已通过', tone: 'success', confirmLabel: undefined },
  rejected: { label: '未通过', tone: 'danger', confirmLabel: '已重新打款，提交确认' },
} as const;

/**
 * Picks the request that reads an application again by its kind. The keys have to match the values
 * of bizType, because the target's biz_type is used as the index.
 */
const LOAD_APPLICATION = {
  agent_apply: (id: Id) => apiService.getAgentApplyDetail(id),
  merchant_apply: (id: Id) => apiService.getMerchantApplyDetail(id),
};

/**
 * Explains the small transfer by which a company proves that it owns its bank account. The user reports the transfer
 * with the button 我已打款 (I have paid).
 */
export function CorporateTransferVerifyPanel({ bizType, applicationId, payload, onSubmitted }: Props) {
  // Has to stay above the early return: React needs the same hooks in the same order on each
  // render, and the payee may arrive only in a later one.
  const { busy, run } = useOneAtATime();
  if (!payload?.payee) {
    return <Notice text="暂时看不到收款账户信息，没法完成打款这一步，请联系客服。" />;
  }
  const { status, verify_amount, submitted_at, reviewed_at, reject_reason } = payload;
  // The cast checks nothing at runtime. A status that isn't in the table gives undefined, so the
  // tag then shows the raw status without a tone, and the report button is left out.
  const state = STATUSES[status as keyof typeof STATUSES];
  // Guards the review time, so that a reviewed_at sent along with a pending or submitted status
  // isn't shown.
  const isReviewed = status === 'approved' || status === 'rejected';
  // Empty if the server sent no payer. The payer's card and the arrow below it are then left out
  // together, and the payee's card stands alone.
  const payer = payerRows(payload);

  const copyAll = async () => {
    // The toast appears only if copyText reports success, so the user isn't told to paste
    // something that was never copied.
    if (await copyText(buildCopyAllText(payload))) showToast('已复制，可到手机银行或网银里粘贴使用');
  };

  const handleSubmit = () =>
    run(async (origin) => {
      // The money moves outside the app, so the user is asked to confirm the paying account and
      // the amount before anything is reported.
      const isSure = await showConfirm(
        origin,
        '确认已打款',
        '请确认是用您在本申请里填写的公司账户转出的，金额须一致；网银备注写「打款验证」即可。若是用个人卡、支付宝/微信或别的公司账户转的，这一步会认不出来。',
        { yes: '确认', no: '取消' },
      );
      // Nothing has been sent at this point, so cancelling leaves the application as it was.
      if (!isSure) return;
      await sendExactlyOnce(
        {
          kind: 'corporate transfer',
          target: { biz_type: bizType, application_id: readId(applicationId) ?? applicationId },
          actionName: '对公打款验证',
          whereToCheck: '审核进度',
          // Reads the application again and reduces it to its transfer status, the one value that
          // a report changes here. If the status is now rejected, for example, data is 'rejected'
          // and isRefused is true. If the application has no transfer data, data is undefined and
          // isRefused is false.
          loadServerState: async ({ target }) => {
            const { data, ...response } = await LOAD_APPLICATION[target.biz_type](target.application_id);
            const statusNow = data?.corporate_transfer_verify?.status;
            return { ...response, data: statusNow, isRefused: statusNow === 'rejected' };
          },
          // Uses the target it is handed rather than the props, as loadServerState does, so that
          // both concern the same application even if the panel has since been given another one.
          send: ({ target }) => apiService.submitCorporateTransferVerify(target),
          failureMessage: '提交失败',
        },
        (result, origin) => {
          // Ends here unless the report was accepted, so neither the success toast nor onSubmitted
          // can follow a failure.
          if (showReasonIfNotDone(result, origin)) return;
          showToast(result.message || '已提交，我们会尽快查账');
          onSubmitted?.();
        },
        origin,
      );
    });

  return (
    <View style={styles.panel}>
      <AppText color="textSoft">
        用您申请里填写的公司对公户，按下方金额转到「收款账户」；网银用途/附言建议填「打款验证」。不要用个人卡、支付宝/微信或别的公司账户。
      </AppText>
      {isPayerKnown(payload) ? (
        <Notice text="请从下方「您的打款账户」用申请里的对公户转出；勿用个人卡、支付宝/微信或其他公司账户。" />
      ) : (
        <Notice text="请使用您在本申请里填写的公司对公账户向我们打款验证。" footnote="勿用个人卡或其他公司账户。" />
      )}
      <View>
        <View style={styles.line}>
          <AppText color="textSoft">验证状态</AppText>
          <View>
            <View>
              <Tag label={state?.label ?? status} tone={state?.tone} />
            </View>
          </View>
        </View>
        {status === 'submitted' && (
          <AppText kind="small" color="textSoft">
            我们正在查账，一般 1～2 个工作日会有结果，请耐心等待，无需重复点击「我已打款」。
          </AppText>
        )}
        {status === 'approved' && (
          <AppText kind="small" color="success">
            打款验证已通过，请继续关注入驻审核进度。
          </AppText>
        )}
        {submitted_at && (isReviewed || status === 'submitted') && <Time label="提交查账时间" at={submitted_at} />}
        {reviewed_at && isReviewed && (
          <Time label={status === 'approved' ? '核验通过时间' : '后台处理时间'} at={reviewed_at} />
        )}
      </View>
      <View style={styles.amount}>
        <AppText color="textSoft">打款金额（元）</AppText>
        <NumberText size="l" color="accentText">
          {readText(verify_amount)}
        </NumberText>
      </View>
      <View style={styles.rows}>
        <CopyableRow label="打款金额" value={verify_amount} />
        <CopyableRow label="转账附言（选填）" value={TRANSFER_REMARK} />
      </View>
      {payer.length > 0 && (
        <>
          <AccountCard icon="building" title="您的打款账户" rows={payer} />
          <View style={styles.way}>
            <View style={styles.arrow}>
              <Icon name="outgoing" size={22} color="onInk" strokeWidth={2} />
            </View>
          </View>
        </>
      )}
      <AccountCard isPayee icon="bank" title="收款账户" rows={payeeRows(payload)} />
      {status === 'rejected' && reject_reason && <AppText color="danger">未通过原因：{reject_reason}</AppText>}
      <Button kind="outline" icon="copy" label="一键复制全部打款信息" onPress={() => void copyAll()} />
      {state?.confirmLabel && <Button busy={busy} label={state.confirmLabel} onPress={() => void handleSubmit()} />}
    </View>
  );
}

const Notice = ({ text, footnote }: { text: string; footnote?: string }) => (
  <View style={styles.notice}>
    <Icon name="xguanyu" size={20} color="warning" />
    <View style={styles.fill}>
      <AppText kind="small" color="warning">
        {text}
      </AppText>
      {footnote && (
        <AppText kind="caption" color="warning">
          {footnote}
        </AppText>
      )}
    </View>
  </View>
);

const Time = ({ label, at }: { label: string; at: unknown }) => (
  <View style={styles.line}>
    <AppText color="textSoft">{label}</AppText>
    <AppText style={styles.time}>{formatDisplayDateTime(at)}</AppText>
  </View>
);

interface AccountProps {
  icon: IconName;
  title: string;
  /**
   * The label is also the React key of its row, so it must be unique within one card.
   */
  rows: [label: string, value: unknown][];
  isPayee?: boolean;
}

/**
 * Both cards contain labels such as 户名 and 账号, so each row also gets the card's title as a suffix
 * to tell them apart. The dividing line is drawn above each row except the first.
 */
const AccountCard = ({ icon, title, rows, isPayee }: AccountProps) => (
  <View style={[styles.account, isPayee && styles.payee]}>
    <View style={styles.accountHead}>
      <Icon name={icon} size={22} />
      <AppText kind="title" accessibilityRole="header">
        {title}
      </AppText>
    </View>
    {rows.map(([label, value], index) => (
      <View key={label} style={index > 0 && styles.ruled}>
        <CopyableRow label={label} labelSuffix={title} value={value} />
      </View>
    ))}
  </View>
);

/**
 * Used for both width and height, so that the full radius gives a circle.
 */
const ARROW_SIZE = 44;

/**
 * The arrow between the two cards sits in a strip of height 0, so it overlaps both of them instead
 * of pushing them apart. The zIndex keeps it above the payee's card, which is rendered later and
 * would otherwise cover it. The strip's negative margins take back part of the panel's gap, which
 * applies both above and below it.
 */
const styles = StyleSheet.create({
  panel: { gap: space.l },
  fill: { flex: 1 },
  notice: {
    flexDirection: 'row',
    gap: space.m,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.warningSoft,
  },
  line: { minHeight: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.m },
  time: { flexShrink: 1, textAlign: 'right' },
  amount: { marginBottom: -space.m },
  rows: { marginHorizontal: -space.l },
  account: { paddingTop: space.l, paddingBottom: space.xs, borderRadius: radius.l, backgroundColor: colors.background },
  payee: { backgroundColor: colors.ticket },
  accountHead: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingHorizontal: space.l },
  ruled: { borderTopWidth: 1, borderTopColor: colors.line },
  way: { zIndex: 1, height: 0, alignItems: 'center', justifyContent: 'center', marginVertical: -space.s },
  arrow: {
    width: ARROW_SIZE,
    height: ARROW_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 4,
    borderColor: colors.card,
    borderRadius: radius.full,
    backgroundColor: colors.ink,
  },
});
