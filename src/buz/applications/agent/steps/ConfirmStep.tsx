import { ConfirmHead } from '../../common/ConfirmHead';
import { ApplicationSections } from '../../common/Facts';
import { Notice } from '../../common/Notice';
import { needsTransfer } from '../../common/transfer/needsTransfer';
import { formSections } from '../summary';
import type { AgentApply } from '../useAgentApply';

/** Everything once more, before it is sent. */
export function ConfirmStep({ apply: { form, applicant } }: { apply: AgentApply }) {
  const { settlementAccountType, bankAccount } = form.values;
  return (
    <>
      <ConfirmHead text="请确认您填写的信息无误，提交后我们将进行审核，审核结果将通过短信通知您。" />
      <ApplicationSections sections={formSections(form.values, applicant.data)} />
      {needsTransfer(settlementAccountType, bankAccount) && (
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
