/*
 * Sets up the shared account form for a merchant, with the result of useHolder as the holder and
 * the name shown read-only.
 */
import { ReadOnlyField } from '../../../components/controls/TextField';
import { useHolder } from '../../../domains/money/useHolder';
import { AccountForm } from './AccountForm';
import { MERCHANT } from './sides';

/**
 * Used when the name or the ID number is missing at submit, and as the placeholder until there is
 * an ID number.
 */
const UNPROVEN = '请先完成实名认证';

/** For the money of a shop, in the name that its owner has proven. */
export const AddMerchantAccount = () => (
  <AccountForm
    side={MERCHANT}
    title="添加提现账户"
    tip="持卡人姓名、身份证号需与实名认证一致；开户银行可搜索连连银行库或手动填写。提交后将进行三要素验证。"
    holder={useHolder()}
    loading="加载实名信息..."
    missing={{ name: UNPROVEN, idCard: UNPROVEN, bank: '请选择开户银行' }}
    done="提现账户已通过验证，可以用于提现。"
  >
    {({ realName, idCard }) => (
      <ReadOnlyField
        required
        label="持卡人/户名"
        placeholder={idCard ? '已从实名认证带出' : UNPROVEN}
        value={realName}
      />
    )}
  </AccountForm>
);
