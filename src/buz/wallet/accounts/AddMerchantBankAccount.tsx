import { ReadOnlyField } from '../../../components/controls/TextField';
import { useVerifiedIdentity } from '../../../domains/money/useVerifiedIdentity';
import { MERCHANT_OWNER } from './accountOwners';
import { AddWithdrawAccountScreen } from './AddWithdrawAccountScreen';

const VERIFY_NAME_FIRST = '请先完成实名认证';

/** Adds a bank account for a merchant's withdrawals. It must belong to the person whose real name was verified. */
export const AddMerchantBankAccount = () => (
  <AddWithdrawAccountScreen
    accountOwner={MERCHANT_OWNER}
    title="添加提现账户"
    tip="持卡人姓名、身份证号需与实名认证一致；开户银行可搜索连连银行库或手动填写。提交后将进行三要素验证。"
    holder={useVerifiedIdentity()}
    loadingLabel="加载实名信息..."
    missingMessages={{ name: VERIFY_NAME_FIRST, idCard: VERIFY_NAME_FIRST, bank: '请选择开户银行' }}
    successMessage="提现账户已通过验证，可以用于提现。"
  >
    {({ realName, idCard }) => (
      <ReadOnlyField
        required
        label="持卡人/户名"
        placeholder={idCard ? '已从实名认证带出' : VERIFY_NAME_FIRST}
        value={realName}
      />
    )}
  </AddWithdrawAccountScreen>
);
