import type {
  LianlianSync,
  SettlementAccountChange,
  SettlementAccountInfo,
} from '../../../api/account/settlementAccount';
import { apiService } from '../../../api/ApiService';
import { optionalText, readFlag, readText } from '../../../api/core/fields';
import type { BankAccount } from '../../../domains/money/bankAccount/useBankAccount';
import type { Check } from '../../../hooks/useFieldErrors';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import type { ShowResult } from '../../../services/exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { isBranchPrcptcdCode } from '../../../services/wallet/branchCodes';

/** Where the provider is to pay from now on, as the form holds it. */
export interface Change extends BankAccount {
  method: SettlementAccountChange['settlement_method'];
  smsCode: string;
  /** Photographs by their addresses, or the numbers under which the provider has them already. */
  permit: string;
  front: string;
  back: string;
}

export type Paper = 'permit' | 'front' | 'back';

export const isAddress = (document: string): boolean => /^https?:\/\//i.test(document);
export const isLodged = (document: string): boolean => /^\d{6,36}$/.test(document);
const isThere = (document: string) => isAddress(document) || isLodged(document);

/** A change names its way, also where the account doesn't tell the present one. */
export const methodOf = ({
  settlement_method,
  lianlian_settle_account_type,
}: SettlementAccountInfo): Change['method'] => {
  const isCorporate = lianlian_settle_account_type === 'BANK_ACCOUNT_CORPORATE';
  if (settlement_method === 'corporate' || settlement_method === 'legal_person') return settlement_method;
  return isCorporate ? 'corporate' : 'legal_person';
};

/** In whose name the account has to be. */
export const holderOf = (info: SettlementAccountInfo, method: Change['method']): string =>
  readText(
    method === 'corporate'
      ? info.settlement_account_name_canonical_corporate
      : info.settlement_account_name_canonical_legal_person,
  ).replace(/\s+/g, ' ');

const numberOf = ({ cardNumber }: Change) => cardNumber.replace(/\s/g, '');

export function checksOf(change: Change, info: SettlementAccountInfo): Check<Change>[] {
  const isCorporate = change.method === 'corporate';
  const noHolder = isCorporate
    ? '进件缺少营业执照企业名称，无法使用对公结算，请联系客服完善资料。'
    : '进件缺少法定代表人姓名，无法使用法人个人卡结算，请联系客服完善资料。';
  const isMissing = (paper: Paper) => (paper === 'permit') === isCorporate && !isThere(change[paper]);
  return [
    // A company's account is as long as its bank makes it.
    [isCorporate && !/^[\da-z-]{8,}$/i.test(numberOf(change)) && '请填写完整的对公账号', 'cardNumber'],
    [!isCorporate && !/^\d{16,19}$/.test(numberOf(change)) && '请输入 16–19 位数字银行卡号', 'cardNumber'],
    [!/^\d{6}$/.test(change.smsCode) && '请输入 6 位短信验证码', 'smsCode'],
    [!holderOf(info, change.method) && noHolder],
    [isMissing('permit') && '请上传开户许可证，或使用「恢复进件已传」。', 'permit'],
    [isMissing('front') && '请上传银行卡正反面，或使用「恢复进件已传」。', 'front'],
    [isMissing('back') && '请上传银行卡正反面，或使用「恢复进件已传」。', 'back'],
  ];
}

/** The two ways name the same things differently, and that of a person has no name for the bank. */
export function bodyOf(change: Change): SettlementAccountChange {
  const bankCode = optionalText(change.bankCode);
  const branchCode = isBranchPrcptcdCode(change.cnapsCode) ? change.cnapsCode.trim() : undefined;
  const branchName = optionalText(change.cnapsName);
  return {
    sms_code: change.smsCode,
    account_number: numberOf(change),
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

const UNHEARD = '结算银行卡已变更，但没有收到连连侧的处理结果。请留意之后的结算，或联系客服确认。';

/** What people are told of a change that the platform has taken, and whether its provider has refused it. */
interface Outcome {
  message: string;
  isRefused: boolean;
}

export function outcomeOf(sync: LianlianSync | null | undefined, message?: string): Outcome {
  const tell = (text: string, isRefused = false): Outcome => ({
    // A change that the provider doesn't have isn't called saved.
    message: [message || (isRefused ? '' : '已保存'), text].filter(Boolean).join('\n\n'),
    isRefused,
  });
  const { attempted, lianlian_accepted, ret_msg, txn_seqno, skipped_reason, lianlian_submit_note } = sync ?? {};
  const isAccepted = readFlag(lianlian_accepted);
  if (readFlag(attempted) && !isAccepted) {
    const where = `可在管理端「连连资料变更」查询 txn_seqno：${txn_seqno || '—'}`;
    return tell(`连连侧未受理：${ret_msg || '未知'}。${where}`, true);
  }
  if (skipped_reason === 'no_sub_mchid') return tell('未检测到连连子商户号，连连侧未提交；仅本地已更新。');
  if (skipped_reason === 'lianlian_doc_upload_failed') {
    const reason = ret_msg || '请检查图片地址是否公网可访问';
    return tell(`进件证照图片上传连连换 doc_id 失败（与审核进件步骤一致），未提交变更：${reason}`, true);
  }
  if (!isAccepted) return tell('');
  return tell(
    lianlian_submit_note ||
      '连连已受理变更申请，需等待对方审核/处理；最终以连连结果为准。可在管理端「连连资料变更」查询进度。',
  );
}

/** When no answer comes, the account tells whether it has the new card, but not what the provider has said to it. */
export function changeSettlementCard<Told>(
  change: Change,
  showResult: ShowResult<unknown, Told>,
  origin: DialogOrigin,
): Promise<Told> {
  const { sms_code, ...card } = bodyOf(change);
  return sendExactlyOnce(
    {
      kind: 'settlement card',
      content: card,
      unsavedData: { sms_code },
      clue: card.account_number.slice(-4),
      called: `尾号 ${card.account_number.slice(-4)} 的结算银行卡`,
      whereToCheck: '结算账户',
      followUp: 'version',
      loadServerState: async ({ clue }) => {
        const { data, ...reply } = await apiService.getBuzSettlementAccount();
        const shown = readText(data?.card_display);
        return { ...reply, data: shown.endsWith(clue) ? shown : undefined };
      },
      send: async ({ content, unsavedData }) => {
        const { data, ...answer } = await apiService.updateBuzSettlementAccount({ ...content, ...unsavedData });
        return answer.success ? { ...answer, ...outcomeOf(data?.lianlian_sync, answer.message) } : answer;
      },
      failureMessage: '保存失败',
    },
    (result, origin) =>
      showResult(result.outcome === 'done' ? { ...result, message: result.message ?? UNHEARD } : result, origin),
    origin,
  );
}
