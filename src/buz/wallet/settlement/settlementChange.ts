import type {
  LianlianSync,
  SettlementAccountChange,
  SettlementAccountInfo,
} from '../../../api/account/settlementAccount';
import { apiService } from '../../../api/ApiService';
import { optionalText, readFlag, readText } from '../../../api/core/fields';
import type { BankAccount } from '../../../domains/money/bankAccount/useBankAccountFields';
import type { Check } from '../../../hooks/useFieldErrors';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import type { ShowResult } from '../../../services/exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { isBranchPrcptcdCode } from '../../../services/wallet/branchCodes';

/** The form values for a new settlement card. */
export interface SettlementChange extends BankAccount {
  method: SettlementAccountChange['settlement_method'];
  smsCode: string;
  /** Each document is the url of a photo, or the id of a file that the payment provider already has. */
  permit: string;
  front: string;
  back: string;
}

export type DocumentName = 'permit' | 'front' | 'back';

export const isWebAddress = (document: string): boolean => /^https?:\/\//i.test(document);
export const isProviderFileId = (document: string): boolean => /^\d{6,36}$/.test(document);
const isProvided = (document: string) => isWebAddress(document) || isProviderFileId(document);

/** Returns the settlement method of the account. The server may leave it out, but each change must name one. */
export const getSettlementMethod = ({
  settlement_method,
  lianlian_settle_account_type,
}: SettlementAccountInfo): SettlementChange['method'] => {
  const isCorporate = lianlian_settle_account_type === 'BANK_ACCOUNT_CORPORATE';
  if (settlement_method === 'corporate' || settlement_method === 'legal_person') return settlement_method;
  return isCorporate ? 'corporate' : 'legal_person';
};

/** Returns the name to which the new account must belong. */
export const getHolderName = (info: SettlementAccountInfo, method: SettlementChange['method']): string =>
  readText(
    method === 'corporate'
      ? info.settlement_account_name_canonical_corporate
      : info.settlement_account_name_canonical_legal_person,
  ).replace(/\s+/g, ' ');

const getAccountNumber = ({ cardNumber }: SettlementChange) => cardNumber.replace(/\s/g, '');

export function getChangeChecks(change: SettlementChange, info: SettlementAccountInfo): Check<SettlementChange>[] {
  const isCorporate = change.method === 'corporate';
  const noHolder = isCorporate
    ? '进件缺少营业执照企业名称，无法使用对公结算，请联系客服完善资料。'
    : '进件缺少法定代表人姓名，无法使用法人个人卡结算，请联系客服完善资料。';
  const isMissing = (document: DocumentName) =>
    (document === 'permit') === isCorporate && !isProvided(change[document]);
  return [
    // Account numbers of companies have no fixed length.
    [isCorporate && !/^[\da-z-]{8,}$/i.test(getAccountNumber(change)) && '请填写完整的对公账号', 'cardNumber'],
    [!isCorporate && !/^\d{16,19}$/.test(getAccountNumber(change)) && '请输入 16–19 位数字银行卡号', 'cardNumber'],
    [!/^\d{6}$/.test(change.smsCode) && '请输入 6 位短信验证码', 'smsCode'],
    [!getHolderName(info, change.method) && noHolder],
    [isMissing('permit') && '请上传开户许可证，或使用「恢复进件已传」。', 'permit'],
    [isMissing('front') && '请上传银行卡正反面，或使用「恢复进件已传」。', 'front'],
    [isMissing('back') && '请上传银行卡正反面，或使用「恢复进件已传」。', 'back'],
  ];
}

/**
 * Converts the form values for the request. Companies and persons have different field names, and persons have none for
 * the bank's name.
 */
export function toChangeRequest(change: SettlementChange): SettlementAccountChange {
  const bankCode = optionalText(change.bankCode);
  const branchCode = isBranchPrcptcdCode(change.cnapsCode) ? change.cnapsCode.trim() : undefined;
  const branchName = optionalText(change.cnapsName);
  return {
    sms_code: change.smsCode,
    account_number: getAccountNumber(change),
    settlement_method: change.method,
    corporate_open_permit_url: change.permit || null,
    settlement_bank_card_front_url: change.front || null,
    settlement_bank_card_back_url: change.back || null,
    ...(change.method === 'corporate'
      ? {
          corporate_settlement_bank_name: optionalText(change.bankName),
          corporate_settlement_bank_code: bankCode,
          corporate_cnaps_code: branchCode,
          corporate_cnaps_name: branchName,
        }
      : { settlement_bank_code: bankCode, cnaps_code: branchCode, cnaps_name: branchName }),
  };
}

const PROVIDER_RESULT_UNKNOWN = '结算银行卡已变更，但没有收到连连侧的处理结果。请留意之后的结算，或联系客服确认。';

/** The message about a saved card, and whether the payment provider has rejected the card. */
interface SyncResult {
  message: string;
  isRefused: boolean;
}

export function getSyncResult(sync: LianlianSync | null | undefined, message?: string): SyncResult {
  const createResult = (text: string, isRefused = false): SyncResult => ({
    // Don't say "已保存" (saved) if the payment provider has rejected the change.
    message: [message || (isRefused ? '' : '已保存'), text].filter(Boolean).join('\n\n'),
    isRefused,
  });
  const { attempted, lianlian_accepted, ret_msg, txn_seqno, skipped_reason, lianlian_submit_note } = sync ?? {};
  const isAccepted = readFlag(lianlian_accepted);
  if (readFlag(attempted) && !isAccepted) {
    const where = `可在管理端「连连资料变更」查询 txn_seqno：${txn_seqno || '—'}`;
    return createResult(`连连侧未受理：${ret_msg || '未知'}。${where}`, true);
  }
  if (skipped_reason === 'no_sub_mchid') return createResult('未检测到连连子商户号，连连侧未提交；仅本地已更新。');
  if (skipped_reason === 'lianlian_doc_upload_failed') {
    const reason = ret_msg || '请检查图片地址是否公网可访问';
    return createResult(`进件证照图片上传连连换 doc_id 失败（与审核进件步骤一致），未提交变更：${reason}`, true);
  }
  if (!isAccepted) return createResult('');
  return createResult(
    lianlian_submit_note ||
      '连连已受理变更申请，需等待对方审核/处理；最终以连连结果为准。可在管理端「连连资料变更」查询进度。',
  );
}

/**
 * Changes the settlement card exactly once. If the response is lost, the account shows whether it has the new card, but
 * not what the payment provider has said.
 */
export function changeSettlementCard<Returned>(
  change: SettlementChange,
  showResult: ShowResult<unknown, Returned>,
  origin: DialogOrigin,
): Promise<Returned> {
  const { sms_code, ...card } = toChangeRequest(change);
  return sendExactlyOnce(
    {
      kind: 'settlement card',
      content: card,
      unsavedData: { sms_code },
      lookupData: card.account_number.slice(-4),
      actionName: `尾号 ${card.account_number.slice(-4)} 的结算银行卡`,
      whereToCheck: '结算账户',
      followUp: 'version',
      loadServerState: async ({ lookupData }) => {
        const { data, ...response } = await apiService.getBuzSettlementAccount();
        const shown = readText(data?.card_display);
        return { ...response, data: shown.endsWith(lookupData) ? shown : undefined };
      },
      send: async ({ content, unsavedData }) => {
        const { data, ...response } = await apiService.updateBuzSettlementAccount({ ...content, ...unsavedData });
        return response.success ? { ...response, ...getSyncResult(data?.lianlian_sync, response.message) } : response;
      },
      failureMessage: '保存失败',
    },
    (result, origin) =>
      showResult(
        result.outcome === 'done' ? { ...result, message: result.message ?? PROVIDER_RESULT_UNKNOWN } : result,
        origin,
      ),
    origin,
  );
}
