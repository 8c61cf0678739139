import { apiService } from '../../../api/ApiService';
import { findRegionIds, useServiceRegions } from '../common/serviceRegions';
import { useFormSteps, type ServerCheck, type StepChecks } from '../common/useFormSteps';
import { useVerificationCode, type VerificationCode } from '../common/useVerificationCode';
import type { AgentApplyForm, AgentForm } from './agentForm';
import {
  basicInfoChecks,
  checksAfterCardVerification,
  documentStepChecks,
  getCardHolderName,
  isPersonalCard,
  lastStepChecks,
} from './checks';
import { useApplicant } from './useApplicant';

/**
 * The state that all steps of the form share: the values, the data loaded from the server, and the functions for moving
 * between steps.
 */
export function useAgentApply(form: AgentForm, onLeave: () => void) {
  const applicant = useApplicant();
  const regions = useServiceRegions();
  const emailCode = useVerificationCode({
    send: (email) => apiService.sendAgentApplyContactEmailCode(email),
    verify: (email, code) => apiService.verifyAgentApplyContactEmailCode(email, code),
  });

  const { regionCity, regionDistrict, regionCityId, regionDistrictId } = form.values;
  // An old draft may contain only the names of the region: find its ids by the names.
  const regionIdsByName = findRegionIds(regions.data, regionCity, regionDistrict);
  const region = {
    cityId: regionCityId ?? regionIdsByName.cityId,
    districtId: regionDistrictId ?? regionIdsByName.districtId,
  };

  const getStepChecks = (values: AgentApplyForm): StepChecks<AgentApplyForm> => {
    if (values.step === 1)
      return { checks: basicInfoChecks(values, applicant.data), serverChecks: [createEmailCheck(values, emailCode)] };
    if (values.step === 2) {
      return {
        checks: documentStepChecks(values),
        serverChecks: isPersonalCard(values) ? [createBankCardCheck(values)] : [],
        laterChecks: checksAfterCardVerification(values, applicant.data),
      };
    }
    return { checks: lastStepChecks(values, applicant.data) };
  };

  const steps = useFormSteps({
    form,
    getStepChecks,
    serverCheckedFields: SERVER_CHECKED_FIELDS,
    onLeave,
    findBlockingProblem: async () => {
      const { data, failure, reload } = applicant;
      if (data || !failure) return undefined;
      // Load the applicant again now, so that the next press of the button can succeed.
      void reload();
      return [failure];
    },
  });

  return { ...steps, applicant, regions, region, emailCode };
}

export type AgentApply = ReturnType<typeof useAgentApply>;

/**
 * Fields that the server checks before the next step. If the user changes one during a check, the check doesn't count.
 */
const SERVER_CHECKED_FIELDS = [
  'contactEmail',
  'contactEmailCode',
  'businessLicenseLegalRepresentative',
  'legalPersonName',
  'legalPersonIdCard',
  'settlementAccountType',
  'bankAccount',
  'bankName',
  'cnapsCode',
  'cnapsName',
] as const;

const createEmailCheck = (
  { contactEmail, contactEmailCode }: AgentApplyForm,
  emailCode: VerificationCode,
): ServerCheck<AgentApplyForm> => ({
  request: () => emailCode.verify(contactEmail.trim(), contactEmailCode.trim()),
  title: '验证失败',
  defaultMessage: '邮箱验证码错误或已过期',
  field: 'contactEmailCode',
  resultField: 'contactEmailVerified',
});

const createBankCardCheck = (form: AgentApplyForm): ServerCheck<AgentApplyForm> => ({
  request: () =>
    apiService.verifyBankCard3Elements({
      realName: getCardHolderName(form),
      idCard: form.legalPersonIdCard.trim(),
      bankcard: form.bankAccount,
    }),
  title: '银行卡校验未通过',
  defaultMessage: '请确认户名、身份证号与银行卡一致',
  field: 'bankAccount',
});
