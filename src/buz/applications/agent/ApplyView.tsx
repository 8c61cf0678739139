import { Button } from '../../../components/controls/Button';
import { ApplicationFrame } from '../common/ApplicationFrame';
import { ApplicationIntro } from '../common/ApplicationIntro';
import { sendApplication } from '../common/sendApplication';
import { tellApplied, type OnSent } from '../common/tellApplied';
import { applicationOf } from './agentApplication';
import { agentDesk } from './agentDesk';
import { LAST_STEP, STEP_LABELS, type AgentForm } from './agentForm';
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
  onSent: OnSent;
}

/** The application while it is filled in, from the page that explains it to the last press. */
export function ApplyView({ form, onBack, onSent }: Props) {
  const apply = useAgentApply(form, onBack);
  const { step } = form.values;
  const Step = STEPS[step - 1];

  const handleSubmit = () =>
    apply.proceed((values, origin) => {
      const body = applicationOf(values, apply.region);
      return sendApplication(
        agentDesk,
        { called: `「${body.subject_name}」的代理商申请`, body },
        tellApplied(form, values, onSent),
        origin,
      );
    });

  return (
    <ApplicationFrame
      form={form}
      draftWords={{ clear: '清空草稿', yes: '确定清空' }}
      title={step === 0 ? '申请流程说明' : '代理商申请'}
      labels={STEP_LABELS}
      hasCards={step === 0 || step === LAST_STEP}
      stepBack={() => void apply.handleBack()}
    >
      {Step ? (
        <>
          <Step apply={apply} />
          {step === LAST_STEP ? (
            <Button key="submit" label="提交申请" busy={form.busy} onPress={() => void handleSubmit()} />
          ) : (
            <Button key="next" label="下一步" busy={form.busy} onPress={() => void apply.handleNext()} />
          )}
        </>
      ) : (
        <ApplicationIntro form={form} title="代理商申请" subtitle="申请流程说明" drawing="building" stages={STAGES} />
      )}
    </ApplicationFrame>
  );
}
