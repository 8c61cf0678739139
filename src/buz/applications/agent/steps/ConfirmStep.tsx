/*
 * Derives the summary from the current form values and the loaded applicant on each render, so it
 * holds no copy that could become outdated. The notice about a transfer depends on both the
 * account type and the account number.
 */
import { ConfirmHeading } from '../../common/ConfirmHeading';
import { ApplicationSections } from '../../common/Facts';
import { Notice } from '../../common/Notice';
import { needsVerificationTransfer } from '../../common/transfer/needsVerificationTransfer';
import { getFormSections } from '../summary';
import type { AgentApply } from '../useAgentApply';

/** Step 3: shows all data once more before the user submits it. */
export function ConfirmStep({ apply: { form, applicant } }: { apply: AgentApply }) {
  const { settlementAccountType, bankAccount } = form.values;
  // `applicant.data` may be undefined here. `getFormSections` then uses an empty applicant.
  return (
    <>
      <ConfirmHeading text="请确认您填写的信息无误，提交后我们将进行审核，审核结果将通过短信通知您。" />
      <ApplicationSections sections={getFormSections(form.values, applicant.data)} />
      {needsVerificationTransfer(settlementAccountType, bankAccount) && (
        <Notice
          title="下一步：对公验证说明"
          lines={[
            '您选择了对公收款，提交成功后还要多一步「转一小笔钱确认」。请先核对上面结算信息，点「提交申请」后按弹窗或详情页指引完成打款并点击「我已打款」。',
          ]}
        />
      )}
    </>
  );
}
