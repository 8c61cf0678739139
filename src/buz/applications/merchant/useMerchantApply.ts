import { apiService } from '../../../api/ApiService';
import type { ApiResult } from '../../../api/core/ApiResult';
import { useUploads } from '../../../hooks/useUploads';
import { showAlert } from '../../../platform/alerts/alert';
import { showToast } from '../../../services/toast';
import { useContactCode } from '../common/useContactCode';
import { capitalProblem, stepProblem } from './checks';
import { finalStep, type MerchantApplyFormData, type MerchantForm } from './merchantForm';
import { useKnown } from './useKnown';
import { useSubjectName } from './useSubjectName';

const NAME_TAKEN = '该营业执照主体名称已被使用，请勿重复提交';

/** The steps on which the platform has a word. */
const PAPERS = 3;
const SETTLEMENT = 4;

interface Refusal {
  title: string;
  message: string;
}

/** Everything that the steps of the form have in common: what is filled in, what is known, and the way from step to step. */
export function useMerchantApply(form: MerchantForm) {
  const known = useKnown(form.values);
  const uploads = useUploads(form.formId);
  const subjectName = useSubjectName(form.values);
  const phoneCode = useContactCode((phone) => apiService.sendMerchantApplyAdminPhoneCode(phone));
  const emailCode = useContactCode((email) => apiService.sendMerchantApplyContactEmailCode(email));

  /** A photograph that is still on its way would be missing from what is checked or sent. */
  const whileComplete = (action: (values: MerchantApplyFormData) => Promise<void>) =>
    form.submit(async (values) => {
      // What has failed is asked for again, so that the next press finds it.
      for (const { data, failure, reload } of Object.values(known.answers)) if (!data && failure) void reload();
      if (uploads.running) return showAlert('提示', '图片正在上传，请稍候');
      const isNamed = values.step === PAPERS || values.step === finalStep(values);
      if (isNamed && (await subjectName.check())) return showAlert('提示', NAME_TAKEN);
      return action(values);
    });

  /** Takes a step that people still see, on the values that were checked. */
  const advance = async (checked: MerchantApplyFormData, verified: Partial<MerchantApplyFormData> = {}) => {
    await form.save();
    form.change((present) => {
      const isChecked = present.step === checked.step && VERIFIED.every((name) => present[name] === checked[name]);
      return isChecked ? { ...verified, step: checked.step + 1 } : {};
    });
  };

  const handleNext = () =>
    whileComplete(async (values) => {
      const problem = stepProblem(values, known);
      if (problem) return showAlert('提示', problem);
      const refusal = await refusalOf(values);
      if (refusal) return showAlert(refusal.title, refusal.message);
      const unfit = values.step === SETTLEMENT ? capitalProblem(values) : undefined;
      if (unfit) return showAlert('提示', unfit);
      await advance(values, values.step === PAPERS ? { adminPhoneVerified: true, contactEmailVerified: true } : {});
    });

  const handleBack = () =>
    form.submit(async ({ step }) => {
      if (form.hasContent && (await form.save())) showToast('资料已自动保存到草稿箱');
      form.change((present) => (present.step === step ? { step: step - 1 } : {}));
    });

  return { form, known, uploads, subjectName, phoneCode, emailCode, whileComplete, handleNext, handleBack };
}

export type MerchantApply = ReturnType<typeof useMerchantApply>;

/** What the platform is asked about on the way: an answer says nothing about other values. */
const VERIFIED = [
  'adminPhone',
  'adminPhoneCode',
  'contactEmail',
  'contactEmailCode',
  'businessLicenseLegalRepresentative',
  'legalRepresentativeIdCard',
  'legalRepresentativeBankCard',
  'settlementMethod',
] as const;

/** What the platform itself has against going on. */
async function refusalOf(form: MerchantApplyFormData): Promise<Refusal | undefined> {
  const unless = async (answer: Promise<ApiResult>, title: string, otherwise: string) => {
    const { success, message } = await answer;
    return success ? undefined : { title, message: message || otherwise };
  };
  if (form.step === PAPERS) {
    return (
      (await unless(
        apiService.verifyMerchantApplyAdminPhoneCode(form.adminPhone, form.adminPhoneCode.trim()),
        '验证失败',
        '管理员手机号验证码错误或已过期',
      )) ??
      unless(
        apiService.verifyMerchantApplyContactEmailCode(form.contactEmail.trim(), form.contactEmailCode.trim()),
        '验证失败',
        '邮箱验证码错误或已过期',
      )
    );
  }
  if (form.step === SETTLEMENT && form.settlementMethod === 'legal_person') {
    return unless(
      apiService.verifyBankCard3Elements({
        realName: form.businessLicenseLegalRepresentative.trim(),
        idCard: form.legalRepresentativeIdCard.replace(/\s/g, '').toUpperCase(),
        bankcard: form.legalRepresentativeBankCard.replace(/\D/g, ''),
      }),
      '验证未通过',
      '法人代表银行卡三要素验证未通过，请核对姓名、身份证号与银行卡是否一致',
    );
  }
  return undefined;
}
