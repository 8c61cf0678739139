import { Button, ButtonRow } from '../../../components/controls/Button';
import { ApplicationFrame } from '../common/ApplicationFrame';
import { ApplicationIntro, ContactService } from '../common/ApplicationIntro';
import { sendApplication } from '../common/sendApplication';
import { tellApplied, type OnSent } from '../common/tellApplied';
import { applicationOf } from './applicationBody';
import { merchantDesk } from './merchantDesk';
import { finalStep, stepLabels, type MerchantForm } from './merchantForm';
import { PapersStep } from './steps/PapersStep';
import { RegionStep } from './steps/RegionStep';
import { ReviewStep } from './steps/ReviewStep';
import { SettlementStep } from './steps/SettlementStep';
import { ShopStep } from './steps/ShopStep';
import { TransferStep } from './steps/TransferStep';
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

const STEPS = [RegionStep, ShopStep, PapersStep, SettlementStep, ReviewStep, TransferStep];

interface Props {
  form: MerchantForm;
  onBack: () => void;
  onSent: OnSent;
}

/** The application while it is filled in, from the page that explains it to the last press. */
export function ApplyView({ form, onBack, onSent }: Props) {
  const apply = useMerchantApply(form, onBack);
  const { known } = apply;
  const { step } = form.values;
  // The last page is only for companies, whose account may have changed since.
  const lastStep = finalStep(form.values);
  const shown = Math.min(step, lastStep);
  const Step = STEPS[shown - 1];

  const handleSubmit = () =>
    apply.proceed(async (values, origin) => {
      const { cityId, districtId, holder, hasReferrer, isCatering, qualifications } = known;
      // The checks have made sure of it.
      if (!holder || hasReferrer === undefined || isCatering === undefined || !qualifications) return undefined;
      const complete = await apply.shopPoint.complete(values);
      const body = applicationOf(complete, {
        cityId,
        districtId,
        holder,
        hasReferrer,
        isCatering,
        qualifications,
      });
      return sendApplication(
        merchantDesk,
        { called: `「${body.shop_name}」的开店申请`, body },
        // The map may have told the form the same since.
        (sent, origin) => tellApplied(form, form.isStill(complete) ? complete : values, onSent)(sent, origin),
        origin,
      );
    });

  return (
    <ApplicationFrame
      form={form}
      draftWords={{ clear: '确认清空', yes: '确定' }}
      title={step === 0 ? '开店流程说明' : '店铺商家申请'}
      labels={stepLabels(form.values)}
      hasCards={step === 0 || shown === 5}
      stepBack={() => void apply.handleBack()}
    >
      {Step ? (
        <>
          <Step apply={apply} />
          <ButtonRow>
            <Button
              kind="outline"
              label="上一步"
              // What people correct while the application is on its way would not be in it.
              disabled={shown === lastStep && form.busy}
              onPress={() => void apply.handleBack()}
            />
            {shown === lastStep ? (
              <Button key="submit" label="提交申请" busy={form.busy} onPress={() => void handleSubmit()} />
            ) : (
              <Button key="next" label="下一步" busy={form.busy} onPress={() => void apply.handleNext()} />
            )}
          </ButtonRow>
          {step === 1 && <ContactService />}
        </>
      ) : (
        <ApplicationIntro form={form} title="商家入驻申请" subtitle="开店流程说明" drawing="street" stages={STAGES} />
      )}
    </ApplicationFrame>
  );
}
