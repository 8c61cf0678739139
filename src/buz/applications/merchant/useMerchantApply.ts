/*
 * Ties the steps of a merchant application together: it loads the server data, chooses the checks
 * for the current step and hands them to useFormSteps. The form values are the shared state. The
 * loaded data, the name check and the two verification codes are created here once per form, so
 * that the step checks and the returned object work with the same ones. Apart from the checks of a
 * step, findBlockingProblem can hold the user back because of a company name that someone else has
 * used.
 */
import { apiService } from '../../../api/ApiService';
import { normalizeLegalName } from '../../../services/formats/normalizeLegalName';
import { showToast } from '../../../services/toast';
import { useFormSteps, type ServerCheck, type StepChecks } from '../common/useFormSteps';
import { useVerificationCode, type VerificationCode } from '../common/useVerificationCode';
import {
  bankAccountChecks,
  capitalChecks,
  documentStepChecks,
  lastStepChecks,
  regionChecks,
  shopChecks,
} from './checks';
import { finalStep, type MerchantApplyFormData, type MerchantForm } from './merchantForm';
import { useMerchantApplyData } from './useMerchantApplyData';
import { useNameTakenCheck } from './useNameTakenCheck';
import { useShopLocation } from './useShopLocation';

export const NAME_TAKEN = '该营业执照主体名称已被使用，请勿重复提交';

const DOCUMENTS_STEP = 3;

/**
 * The state that all steps of the form share: the values, the data loaded from the server, and the functions for moving
 * between steps.
 */
export function useMerchantApply(form: MerchantForm, onLeave: () => void) {
  const loaded = useMerchantApplyData(form.values);
  const subjectNameCheck = useNameTakenCheck(form.values);
  const shopLocation = useShopLocation(form);
  const phoneCode = useVerificationCode({
    send: (phone) => apiService.sendMerchantApplyAdminPhoneCode(phone),
    verify: (phone, code) => apiService.verifyMerchantApplyAdminPhoneCode(phone, code),
  });
  const emailCode = useVerificationCode({
    send: (email) => apiService.sendMerchantApplyContactEmailCode(email),
    verify: (email, code) => apiService.verifyMerchantApplyContactEmailCode(email, code),
  });

  const getStepChecks = (values: MerchantApplyFormData): StepChecks<MerchantApplyFormData> => {
    // This comes before the table because the final step is worked out from the values. A step at
    // or past it gets the last checks, even if the table has an entry with the same number.
    if (values.step >= finalStep(values)) return { checks: lastStepChecks(values, loaded) };
    // The whole table is built on each call, but its server checks are only functions at this
    // point: nothing is sent until their request is called.
    const steps: Record<number, StepChecks<MerchantApplyFormData>> = {
      1: { checks: regionChecks(values, loaded) },
      2: { checks: shopChecks(values, loaded) },
      [DOCUMENTS_STEP]: {
        checks: documentStepChecks(values, loaded),
        serverChecks: createContactChecks(values, phoneCode, emailCode),
      },
      4: {
        checks: bankAccountChecks(values),
        serverChecks: createBankCardChecks(values),
        laterChecks: capitalChecks(values),
      },
    };
    // A step without an entry, such as 0, has no checks.
    return steps[values.step] ?? { checks: [] };
  };

  const steps = useFormSteps({
    form,
    getStepChecks,
    serverCheckedFields: SERVER_CHECKED_FIELDS,
    onLeave,
    beforeStepBack: async () => {
      // An empty form isn't saved, and the message appears only if the save reports success.
      if (form.hasContent && (await form.save())) showToast('资料已自动保存到草稿箱');
    },
    findBlockingProblem: async (values) => {
      // Load failed data again now, so that the next press of the button can succeed.
      for (const { data, failure, reload } of Object.values(loaded.queries)) if (!data && failure) void reload();
      // Other steps skip the name check and send no request for it. The check gives false when the
      // server can't tell, so a failed request doesn't hold the user back.
      const needsSubjectCheck = values.step === DOCUMENTS_STEP || values.step === finalStep(values);
      return needsSubjectCheck && (await subjectNameCheck.check()) ? [NAME_TAKEN, 'subjectName'] : undefined;
    },
  });

  return {
    ...steps,
    loaded,
    subjectNameCheck,
    shopLocation,
    phoneCode,
    emailCode,
  };
}

export type MerchantApply = ReturnType<typeof useMerchantApply>;

/**
 * Fields that the server checks before the next step. If the user changes one during a check, the check doesn't count.
 */
const SERVER_CHECKED_FIELDS = [
  'adminPhone',
  'adminPhoneCode',
  'contactEmail',
  'contactEmailCode',
  'businessLicenseLegalRepresentative',
  'legalRepresentativeIdCard',
  'legalRepresentativeBankCard',
  'settlementMethod',
] as const;

/**
 * Both requests read the values passed in here, so they verify what the form contained when the
 * checks were created.
 */
const createContactChecks = (
  form: MerchantApplyFormData,
  phoneCode: VerificationCode,
  emailCode: VerificationCode,
): ServerCheck<MerchantApplyFormData>[] => [
  {
    request: () => phoneCode.verify(form.adminPhone, form.adminPhoneCode.trim()),
    title: '验证失败',
    defaultMessage: '管理员手机号验证码错误或已过期',
    field: 'adminPhoneCode',
    resultField: 'adminPhoneVerified',
  },
  {
    request: () => emailCode.verify(form.contactEmail.trim(), form.contactEmailCode.trim()),
    title: '验证失败',
    defaultMessage: '邮箱验证码错误或已过期',
    field: 'contactEmailCode',
    resultField: 'contactEmailVerified',
  },
];

/**
 * Settlement to the corporate account needs no check of the representative's card. Otherwise the
 * input is reduced to its bare characters first: an ID number typed as "12 34x" is sent as
 * "1234X", and a card number "6222 0000" as "62220000".
 */
const createBankCardChecks = (form: MerchantApplyFormData): ServerCheck<MerchantApplyFormData>[] =>
  form.settlementMethod === 'corporate'
    ? []
    : [
        {
          request: () =>
            apiService.verifyBankCard3Elements({
              realName: normalizeLegalName(form.businessLicenseLegalRepresentative),
              idCard: form.legalRepresentativeIdCard.replace(/\s/g, '').toUpperCase(),
              bankcard: form.legalRepresentativeBankCard.replace(/\D/g, ''),
            }),
          title: '验证未通过',
          defaultMessage: '法人代表银行卡三要素验证未通过，请核对姓名、身份证号与银行卡是否一致',
          field: 'legalRepresentativeBankCard',
        },
      ];
