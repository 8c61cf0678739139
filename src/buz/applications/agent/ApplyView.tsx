import { apiService } from '../../../api/ApiService';
import { Button } from '../../../components/controls/Button';
import { showAlert } from '../../../platform/alerts/alert';
import { tellUndone } from '../../../services/settle/tellUndone';
import { ApplicationFrame } from '../common/ApplicationFrame';
import { ApplicationIntro } from '../common/ApplicationIntro';
import { sendApplication } from '../common/sendApplication';
import type { DueTransfer } from '../common/transfer/CorporateTransferSheet';
import { applicationOf } from './agentApplication';
import { agentDesk } from './agentDesk';
import { LAST_STEP, STEP_LABELS, type AgentForm } from './agentForm';
import { submissionProblem } from './checks';
import { BasicStep } from './steps/BasicStep';
import { ConfirmStep } from './steps/ConfirmStep';
import { PapersStep } from './steps/PapersStep';
import { useAgentApply } from './useAgentApply';

const STAGES = [
  { title: '填写基本信息', text: '本账号实名信息、联系人邮箱（需验证）、代理区域' },
  { title: '提交资质证明', text: '营业执照（OCR）、法人身份证正反面、代理商证书与银行账户等' },
  { title: '提交审核', text: '我们将在3-5个工作日内完成审核' },
];

const STEPS = [BasicStep, PapersStep, ConfirmStep];

interface Props {
  form: AgentForm;
  onBack: () => void;
  onSent: () => void;
  /** A company still has to make a transfer. */
  onDue: (transfer: DueTransfer) => void;
}

/** The application while it is filled in, from the page that explains it to the last press. */
export function ApplyView({ form, onBack, onSent, onDue }: Props) {
  const apply = useAgentApply(form);
  const { step } = form.values;
  const Step = STEPS[step - 1];

  const handleSubmit = () =>
    apply.whileComplete(async (values) => {
      const problem = submissionProblem(values, apply.applicant.data);
      if (problem) return showAlert('提示', problem);
      const body = applicationOf(values, apply.region);
      const sent = await sendApplication(agentDesk, () => apiService.submitAgentApplication(body));
      if (tellUndone(sent, '提交失败')) return undefined;
      // First, so that nobody sees the empty form.
      onSent();
      await form.finish();
      const { id, corporate_transfer_verify: payload } = sent.data ?? {};
      const due = id && payload ? { applicationId: id, payload } : undefined;
      return showAlert(
        '提交成功',
        due
          ? '您的申请已提交。您选了对公结算，还需要按下面说明转一小笔钱并点「我已打款」，我们才能继续往下审。'
          : '您的代理商申请已提交，我们将在3-5个工作日内完成审核，请耐心等待。审核结果将通过短信通知您。',
        [{ text: '确定', onPress: () => due && onDue(due) }],
      );
    });

  return (
    <ApplicationFrame
      form={form}
      title={step === 0 ? '申请流程说明' : '代理商申请'}
      labels={STEP_LABELS}
      hasCards={step === 0}
      onBack={() => (step === 0 ? onBack() : void apply.handleBack())}
    >
      {Step ? (
        <>
          <Step apply={apply} />
          {step === LAST_STEP ? (
            <Button label="提交申请" busy={form.busy} onPress={() => void handleSubmit()} />
          ) : (
            <Button label="下一步" busy={form.busy} onPress={() => void apply.handleNext()} />
          )}
        </>
      ) : (
        <ApplicationIntro form={form} title="代理商申请" subtitle="申请流程说明" drawing="building" stages={STAGES} />
      )}
    </ApplicationFrame>
  );
}
