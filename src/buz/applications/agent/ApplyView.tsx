/*
 * Draws the agent application one step at a time, choosing what to show from the step number kept
 * in the form. Step 0 is an introduction without a button of its own here; the later steps share
 * one frame and end in a next button or, on the last step, a submit button. All movement goes
 * through useAgentApply, which also gives the step pages their data, and submitting passes through
 * its proceed before anything is sent.
 */
import { Button } from '../../../components/controls/Button';
import { ApplicationFormScreen } from '../common/ApplicationFormScreen';
import { ApplicationIntro } from '../common/ApplicationIntro';
import { createResultHandler, type OnSent } from '../common/createResultHandler';
import { sendApplication } from '../common/sendApplication';
import { buildApplicationBody } from './agentApplication';
import { agentApplicationConfig } from './agentApplicationConfig';
import { LAST_STEP, STEP_LABELS, type AgentForm } from './agentForm';
import { BasicInfoStep } from './steps/BasicInfoStep';
import { ConfirmStep } from './steps/ConfirmStep';
import { DocumentsStep } from './steps/DocumentsStep';
import { useAgentApply } from './useAgentApply';

const STAGES = [
  { title: '填写基本信息', text: '本账号实名信息、联系人邮箱（需验证）、代理区域' },
  { title: '提交资质证明', text: '营业执照（OCR）、法人身份证正反面、代理商证书与银行账户等' },
  { title: '提交审核', text: '我们将在3-5个工作日内完成审核' },
];

/**
 * The order must match STEP_LABELS, and the length must equal LAST_STEP, because the step number
 * picks both the page and the button below it.
 */
const STEPS = [BasicInfoStep, DocumentsStep, ConfirmStep];

interface Props {
  form: AgentForm;
  onBack: () => void;
  onSent: OnSent;
}

/** The application form of an agent: an introduction, then one page per step. */
export function ApplyView({ form, onBack, onSent }: Props) {
  const apply = useAgentApply(form, onBack);
  const { step } = form.values;
  // Steps count from 1 and the array from 0: step 1 gives BasicInfoStep and step 3 gives
  // ConfirmStep. Step 0 reads index -1, which is undefined, and so leads to the introduction.
  const StepContent = STEPS[step - 1];

  const handleSubmit = () =>
    apply.proceed((values, origin) => {
      // Uses the values that proceed hands over, not form.values from this render. The region ids
      // come from apply.region, since the form may hold only the region's name.
      const body = buildApplicationBody(values, apply.region);
      return sendApplication(
        agentApplicationConfig,
        { actionName: `「${body.subject_name}」的代理商申请`, body },
        createResultHandler(form, values, onSent),
        origin,
      );
    });

  return (
    <ApplicationFormScreen
      form={form}
      draftTexts={{ clearTitle: '清空草稿', clearButton: '确定清空' }}
      title={step === 0 ? '申请流程说明' : '代理商申请'}
      labels={STEP_LABELS}
      hasCards={step === 0 || step === LAST_STEP}
      stepBack={() => void apply.handleBack()}
    >
      {StepContent ? (
        <>
          <StepContent apply={apply} />
          {step === LAST_STEP ? (
            <Button key="submit" label="提交申请" busy={form.busy} onPress={() => void handleSubmit()} />
          ) : (
            <Button key="next" label="下一步" busy={form.busy} onPress={() => void apply.handleNext()} />
          )}
        </>
      ) : (
        <ApplicationIntro
          form={form}
          title="代理商申请"
          subtitle="申请流程说明"
          illustration="building"
          stages={STAGES}
        />
      )}
    </ApplicationFormScreen>
  );
}
