import { apiService } from '../../../api/ApiService';
import { regionIds, useOpenRegions } from '../common/openRegions';
import { useContactCode, type ContactCode } from '../common/useContactCode';
import { useSteps, type Proof, type Step } from '../common/useSteps';
import type { AgentApplyForm, AgentForm } from './agentForm';
import { basicChecks, branchChecks, cardHolderOf, isPersonalCard, paperChecks, submissionChecks } from './checks';
import { useApplicant } from './useApplicant';

/** Everything that the steps of the form have in common: what is filled in, what is known, and the way from step to step. */
export function useAgentApply(stored: AgentForm, onLeave: () => void) {
  const applicant = useApplicant();
  const regions = useOpenRegions();
  const emailCode = useContactCode({
    send: (email) => apiService.sendAgentApplyContactEmailCode(email),
    verify: (email, code) => apiService.verifyAgentApplyContactEmailCode(email, code),
  });

  const { regionCity, regionDistrict, regionCityId, regionDistrictId } = stored.values;
  // Drafts that were stored before the regions had come know only their names.
  const named = regionIds(regions.data, regionCity, regionDistrict);
  const region = { cityId: regionCityId ?? named.cityId, districtId: regionDistrictId ?? named.districtId };

  const stepOf = (values: AgentApplyForm): Step<AgentApplyForm> => {
    if (values.step === 1)
      return { checks: basicChecks(values, applicant.data), proofs: [emailProof(values, emailCode)] };
    if (values.step === 2) {
      return {
        checks: paperChecks(values),
        proofs: isPersonalCard(values) ? [cardProof(values)] : [],
        laterChecks: branchChecks(values, applicant.data),
      };
    }
    return { checks: submissionChecks(values, applicant.data) };
  };

  const steps = useSteps({
    form: stored,
    stepOf,
    proven: PROVEN,
    onLeave,
    findHindrance: async () => {
      const { data, failure, reload } = applicant;
      if (data || !failure) return undefined;
      // So that the next press finds it.
      void reload();
      return [failure];
    },
  });

  return { ...steps, applicant, regions, region, emailCode };
}

export type AgentApply = ReturnType<typeof useAgentApply>;

/** What the platform is asked about on the way: an answer says nothing about other values. */
const PROVEN = [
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

const emailProof = (
  { contactEmail, contactEmailCode }: AgentApplyForm,
  emailCode: ContactCode,
): Proof<AgentApplyForm> => ({
  ask: () => emailCode.verify(contactEmail.trim(), contactEmailCode.trim()),
  title: '验证失败',
  otherwise: '邮箱验证码错误或已过期',
  field: 'contactEmailCode',
  keptAs: 'contactEmailVerified',
});

const cardProof = (form: AgentApplyForm): Proof<AgentApplyForm> => ({
  ask: () =>
    apiService.verifyBankCard3Elements({
      realName: cardHolderOf(form),
      idCard: form.legalPersonIdCard.trim(),
      bankcard: form.bankAccount,
    }),
  title: '银行卡校验未通过',
  otherwise: '请确认户名、身份证号与银行卡一致',
  field: 'bankAccount',
});
