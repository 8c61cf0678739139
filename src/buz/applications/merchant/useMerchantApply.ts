import { apiService } from '../../../api/ApiService';
import { asRegistered } from '../../../services/formats/registeredName';
import { showToast } from '../../../services/toast';
import { useContactCode, type ContactCode } from '../common/useContactCode';
import { useSteps, type Proof, type Step } from '../common/useSteps';
import { accountChecks, capitalChecks, paperChecks, regionChecks, shopChecks, submissionChecks } from './checks';
import { finalStep, type MerchantApplyFormData, type MerchantForm } from './merchantForm';
import { useKnown } from './useKnown';
import { useShopPoint } from './useShopPoint';
import { useSubjectName } from './useSubjectName';

export const NAME_TAKEN = '该营业执照主体名称已被使用，请勿重复提交';

const PAPERS = 3;

/** Everything that the steps of the form have in common: what is filled in, what is known, and the way from step to step. */
export function useMerchantApply(stored: MerchantForm, onLeave: () => void) {
  const known = useKnown(stored.values);
  const subjectName = useSubjectName(stored.values);
  const shopPoint = useShopPoint(stored);
  const phoneCode = useContactCode({
    send: (phone) => apiService.sendMerchantApplyAdminPhoneCode(phone),
    verify: (phone, code) => apiService.verifyMerchantApplyAdminPhoneCode(phone, code),
  });
  const emailCode = useContactCode({
    send: (email) => apiService.sendMerchantApplyContactEmailCode(email),
    verify: (email, code) => apiService.verifyMerchantApplyContactEmailCode(email, code),
  });

  const stepOf = (values: MerchantApplyFormData): Step<MerchantApplyFormData> => {
    if (values.step >= finalStep(values)) return { checks: submissionChecks(values, known) };
    const steps: Record<number, Step<MerchantApplyFormData>> = {
      1: { checks: regionChecks(values, known) },
      2: { checks: shopChecks(values, known) },
      [PAPERS]: { checks: paperChecks(values, known), proofs: contactProofs(values, phoneCode, emailCode) },
      4: { checks: accountChecks(values), proofs: cardProofs(values), laterChecks: capitalChecks(values) },
    };
    return steps[values.step] ?? { checks: [] };
  };

  const steps = useSteps({
    form: stored,
    stepOf,
    proven: PROVEN,
    onLeave,
    keep: async () => {
      if (stored.hasContent && (await stored.save())) showToast('资料已自动保存到草稿箱');
    },
    findHindrance: async (values) => {
      // What has failed is asked for again, so that the next press finds it.
      for (const { data, failure, reload } of Object.values(known.answers)) if (!data && failure) void reload();
      const isNamed = values.step === PAPERS || values.step === finalStep(values);
      return isNamed && (await subjectName.check()) ? [NAME_TAKEN, 'subjectName'] : undefined;
    },
  });

  return {
    ...steps,
    known,
    subjectName,
    shopPoint,
    phoneCode,
    emailCode,
  };
}

export type MerchantApply = ReturnType<typeof useMerchantApply>;

/** What the platform is asked about on the way: an answer says nothing about other values. */
const PROVEN = [
  'adminPhone',
  'adminPhoneCode',
  'contactEmail',
  'contactEmailCode',
  'businessLicenseLegalRepresentative',
  'legalRepresentativeIdCard',
  'legalRepresentativeBankCard',
  'settlementMethod',
] as const;

const contactProofs = (
  form: MerchantApplyFormData,
  phoneCode: ContactCode,
  emailCode: ContactCode,
): Proof<MerchantApplyFormData>[] => [
  {
    ask: () => phoneCode.verify(form.adminPhone, form.adminPhoneCode.trim()),
    title: '验证失败',
    otherwise: '管理员手机号验证码错误或已过期',
    field: 'adminPhoneCode',
    keptAs: 'adminPhoneVerified',
  },
  {
    ask: () => emailCode.verify(form.contactEmail.trim(), form.contactEmailCode.trim()),
    title: '验证失败',
    otherwise: '邮箱验证码错误或已过期',
    field: 'contactEmailCode',
    keptAs: 'contactEmailVerified',
  },
];

const cardProofs = (form: MerchantApplyFormData): Proof<MerchantApplyFormData>[] =>
  form.settlementMethod === 'corporate'
    ? []
    : [
        {
          ask: () =>
            apiService.verifyBankCard3Elements({
              realName: asRegistered(form.businessLicenseLegalRepresentative),
              idCard: form.legalRepresentativeIdCard.replace(/\s/g, '').toUpperCase(),
              bankcard: form.legalRepresentativeBankCard.replace(/\D/g, ''),
            }),
          title: '验证未通过',
          otherwise: '法人代表银行卡三要素验证未通过，请核对姓名、身份证号与银行卡是否一致',
          field: 'legalRepresentativeBankCard',
        },
      ];
