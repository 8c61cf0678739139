import { Button, ButtonRow } from '../../../components/controls/Button';
import { ApplicationFormScreen } from '../common/ApplicationFormScreen';
import { ApplicationIntro, CustomerServiceButton } from '../common/ApplicationIntro';
import { createResultHandler, type OnSent } from '../common/createResultHandler';
import { sendApplication } from '../common/sendApplication';
import { buildApplicationBody } from './applicationBody';
import { merchantApplicationConfig } from './merchantApplicationConfig';
import { finalStep, stepLabels, type MerchantForm } from './merchantForm';
import { ConfirmDataStep } from './steps/ConfirmDataStep';
import { DocumentsStep } from './steps/DocumentsStep';
import { RegionAndReferralStep } from './steps/RegionAndReferralStep';
import { SettlementStep } from './steps/SettlementStep';
import { ShopStep } from './steps/ShopStep';
import { TransferInfoStep } from './steps/TransferInfoStep';
import { useMerchantApply } from './useMerchantApply';

const STAGES = [
  { title: '选择达人', text: '输入达人推荐码查询并选择负责的达人（选填）' },
  { title: '填写店铺信息', text: '提交您的店铺相关基础信息、经营范围、行业' },
  { title: '填写证照资料', text: '提供您的店铺相关营业执照、法人信息、特殊行业的特许经营许可证等' },
  {
    title: '绑定结算信息',
    text: '绑定结算信息：选择对公或法人卡结算，并分别填写联行号（地区不同支行不同）',
  },
  { title: '提交审核', text: '确认信息后提交，等待审批通过并开通线上支付功能' },
  {
    title: '对公打款验证（仅对公结算）',
    text: '选择对公账户结算时，提交前会多一步说明；提交成功后须从对公户向平台指定账户转入系统生成的随机小额（1元以内），网银备注写「打款验证」即可，并在页面点击「我已打款」待财务核验',
  },
];

const STEPS = [RegionAndReferralStep, ShopStep, DocumentsStep, SettlementStep, ConfirmDataStep, TransferInfoStep];

interface Props {
  form: MerchantForm;
  onBack: () => void;
  onSent: OnSent;
}

/** The application form of a merchant: an introduction, then one page per step. */
export function ApplyView({ form, onBack, onSent }: Props) {
  const apply = useMerchantApply(form, onBack);
  const { loaded } = apply;
  const { step } = form.values;
  // Only company accounts have the last step. Show the step before it if the user has switched to a personal card.
  const lastStep = finalStep(form.values);
  const shownStep = Math.min(step, lastStep);
  const StepContent = STEPS[shownStep - 1];

  const handleSubmit = () =>
    apply.proceed(async (values, origin) => {
      const { cityId, districtId, holder, hasReferrer, isCatering, qualifications } = loaded;
      // The checks have made sure that all this data is loaded. Only TypeScript needs this line.
      if (!holder || hasReferrer === undefined || isCatering === undefined || !qualifications) return undefined;
      const completeForm = await apply.shopLocation.addMissingPoint(values);
      const body = buildApplicationBody(completeForm, {
        cityId,
        districtId,
        holder,
        hasReferrer,
        isCatering,
        qualifications,
      });
      return sendApplication(
        merchantApplicationConfig,
        { actionName: `「${body.shop_name}」的开店申请`, body },
        // While the application is being sent, the automatic address search may add coordinates to the form. This
        // doesn't count as a change by the user.
        (sent, origin) =>
          createResultHandler(form, form.isUnchangedSince(completeForm) ? completeForm : values, onSent)(sent, origin),
        origin,
      );
    });

  return (
    <ApplicationFormScreen
      form={form}
      draftTexts={{ clearTitle: '确认清空', clearButton: '确定' }}
      title={step === 0 ? '开店流程说明' : '店铺商家申请'}
      labels={stepLabels(form.values)}
      hasCards={step === 0 || shownStep === 5}
      stepBack={() => void apply.handleBack()}
    >
      {StepContent ? (
        <>
          <StepContent apply={apply} />
          <ButtonRow>
            <Button
              kind="outline"
              label="上一步"
              // Disabled during the submission, because later changes would be missing from the sent application.
              disabled={shownStep === lastStep && form.busy}
              onPress={() => void apply.handleBack()}
            />
            {shownStep === lastStep ? (
              <Button key="submit" label="提交申请" busy={form.busy} onPress={() => void handleSubmit()} />
            ) : (
              <Button key="next" label="下一步" busy={form.busy} onPress={() => void apply.handleNext()} />
            )}
          </ButtonRow>
          {step === 1 && <CustomerServiceButton />}
        </>
      ) : (
        <ApplicationIntro
          form={form}
          title="商家入驻申请"
          subtitle="开店流程说明"
          illustration="street"
          stages={STAGES}
        />
      )}
    </ApplicationFormScreen>
  );
}
