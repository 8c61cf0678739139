/*
 * Sets up the shared account screen for an agent, with the legal person from the server as the
 * holder. Name and ID number are read-only, and the ID number is masked for display, while the
 * holder keeps it in full.
 */
import { apiService } from '../../../api/ApiService';
import { readText } from '../../../api/core/fields';
import { ReadOnlyField } from '../../../components/controls/TextField';
import { useScreenData } from '../../../hooks/useScreenData';
import { maskIdCard } from '../../../services/formats/maskIdCard';
import { AGENT_OWNER } from './accountOwners';
import { AddWithdrawAccountScreen, type AccountHolder } from './AddWithdrawAccountScreen';

/** Adds a bank account for an agent's withdrawals. It must belong to the legal person from the agent's application. */
export const AddAgentBankAccount = () => (
  <AddWithdrawAccountScreen
    accountOwner={AGENT_OWNER}
    title="添加代理商银行卡"
    tip="户名、身份证号与代理商申请中法人代表信息一致；开户银行可搜索连连银行库或手动填写。银行卡须与该法人三要素一致，可输入卡号后自动识别。"
    holder={useLegalPerson()}
    loadingLabel="加载法人信息..."
    missingMessages={{
      name: '缺少法人代表姓名，请稍后再试或联系客服',
      idCard: '缺少法人身份证号，请稍后再试或联系客服',
      bank: '请填写开户银行（输入卡号可自动识别）',
    }}
    successMessage="银行卡已通过三要素验证。"
  >
    {({ realName, idCard }) => (
      <>
        <ReadOnlyField
          required
          label="持卡人/户名（法人代表）"
          hint="来自已通过审核的代理商申请"
          placeholder="—"
          value={realName}
        />
        <ReadOnlyField required label="身份证号（法人）" placeholder="—" value={maskIdCard(idCard)} />
      </>
    )}
  </AddWithdrawAccountScreen>
);

const useLegalPerson = () =>
  useScreenData<AccountHolder>(
    async () => {
      const { data, ...response } = await apiService.getAgentWithdrawLegalInfo();
      // A success without data passes through as it is, and `whenEmpty` below makes it a failure.
      // The fallback text fills in if the server sends no message.
      if (!response.success || !data) return { ...response, message: response.message || '无法获取法人信息' };
      // A mainland ID number can end in the check character X, so a small x is made a capital.
      const idCard = readText(data.legal_person_id_card).toUpperCase();
      return { success: true, data: { realName: readText(data.legal_person_name), idCard } };
    },
    { whenEmpty: 'failed' },
  );
