import { apiService } from '../../../api/ApiService';
import { useUploads } from '../../../hooks/useUploads';
import { showAlert } from '../../../platform/alerts/alert';
import { regionIds, useOpenRegions } from '../common/openRegions';
import { useContactCode } from '../common/useContactCode';
import type { AgentApplyForm, AgentForm } from './agentForm';
import { branchProblem, cardHolderOf, isPersonalCard, stepProblem } from './checks';
import { useApplicant } from './useApplicant';

/** Everything that the steps of the form have in common: what is filled in, what is known, and the way from step to step. */
export function useAgentApply(form: AgentForm) {
  const applicant = useApplicant();
  const regions = useOpenRegions();
  const uploads = useUploads(form.formId);
  const emailCode = useContactCode((email) => apiService.sendAgentApplyContactEmailCode(email));

  const { regionCity, regionDistrict, regionCityId, regionDistrictId } = form.values;
  // Drafts that were stored before the regions had come know only their names.
  const named = regionIds(regions.data, regionCity, regionDistrict);
  const region = { cityId: regionCityId ?? named.cityId, districtId: regionDistrictId ?? named.districtId };

  /** A photograph that is still on its way would be missing from what is checked or sent. */
  const whileComplete = (action: (values: AgentApplyForm) => Promise<void> | void) =>
    form.submit((values) => {
      const { data, failure, reload } = applicant;
      if (!data && failure) {
        // So that the next press finds it.
        void reload();
        return showAlert('提示', failure);
      }
      return uploads.running ? showAlert('提示', '图片正在上传，请稍候') : action(values);
    });

  /** Takes a step that people still see, on the values that were checked. */
  const advance = async (checked: AgentApplyForm, verified: Partial<AgentApplyForm> = {}) => {
    await form.save();
    form.change((present) => {
      const isChecked = present.step === checked.step && VERIFIED.every((name) => present[name] === checked[name]);
      return isChecked ? { ...verified, step: checked.step + 1 } : {};
    });
  };

  const handleNext = () =>
    whileComplete(async (values) => {
      const problem = stepProblem(values, applicant.data);
      if (problem) return showAlert('提示', problem);
      if (values.step === 1) {
        const { contactEmail, contactEmailCode } = values;
        const { success, message } = await apiService.verifyAgentApplyContactEmailCode(
          contactEmail.trim(),
          contactEmailCode.trim(),
        );
        if (!success) return showAlert('验证失败', message || '邮箱验证码错误或已过期');
        return advance(values, { contactEmailVerified: true });
      }
      if (isPersonalCard(values)) {
        const { success, message } = await apiService.verifyBankCard3Elements({
          realName: cardHolderOf(values),
          idCard: values.legalPersonIdCard.trim(),
          bankcard: values.bankAccount,
        });
        if (!success) return showAlert('银行卡校验未通过', message || '请确认户名、身份证号与银行卡一致');
      }
      const missing = branchProblem(values, applicant.data);
      if (missing) return showAlert('提示', missing);
      return advance(values);
    });

  const handleBack = () =>
    form.submit(({ step }) => form.change((present) => (present.step === step ? { step: step - 1 } : {})));

  return { form, applicant, regions, region, uploads, emailCode, whileComplete, handleNext, handleBack };
}

export type AgentApply = ReturnType<typeof useAgentApply>;

/** What the platform is asked about on the way: an answer says nothing about other values. */
const VERIFIED = [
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
