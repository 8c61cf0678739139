/*
 * Turns an agent's application record into titled sections of labelled facts, where a fact carries
 * either a text value or a link to a document. `recordSections` builds the whole list in one pass
 * from the record and keeps no state. Document facts can come out as `false` when nothing was
 * uploaded, so the `facts` arrays may hold gaps. The number in the last title depends on whether
 * there is an authorization letter.
 */
import type { AgentApplicationRecord } from '../../../../api/account/agentApplication';
import { readText } from '../../../../api/core/fields';
import { formatDisplayDate } from '../../../../services/formats/displayDate';
import { isBranchPrcptcdCode } from '../../../../services/wallet/branchCodes';
import type { Fact, Section } from '../../common/Facts';
import { FOREVER } from '../../common/papers/days';
import { subjectTypeName } from '../../common/papers/subjectTypes';

/**
 * Only the exact text 'corporate' gives the company label. A missing or unknown type is shown as
 * the personal account.
 */
export const accountTypeName = (type: unknown) => (type === 'corporate' ? '对公账户' : '法人代表个人账户');

/**
 * Returns `false` for an address that reads as empty, so that callers can put the result straight
 * into a `facts` array without a condition of their own.
 */
const document = (label: string, value: unknown): Fact | false => {
  const uri = readText(value);
  return uri !== '' && { documents: [{ label, uri }] };
};

/**
 * A missing last day means that the paper doesn't expire. First days go directly to
 * `formatDisplayDate` instead, because a missing first day must not be shown as `FOREVER`.
 */
const endOf = (day: unknown) => (readText(day) ? formatDisplayDate(day) : FOREVER);

/** What stands in an agent's application, in the order of its form. */
export function recordSections(record: AgentApplicationRecord): Section[] {
  // Built before the list because two places depend on it. With a letter, the sections end with
  // 六、授权书 and 七、结算银行卡. Without one, the letter's section is left out and the bank card becomes 六.
  const letter = document('授权书：', record.authorization_letter_url);
  const { cnaps_code: code, cnaps_name: branch } = record;
  // Empty region parts are dropped before joining: an empty province with city A and district B
  // gives "A / B", without a leading slash.
  return [
    {
      title: '一、基本信息',
      facts: [
        { label: '姓名：', value: record.name, isName: true },
        { label: '手机号：', value: record.phone },
        { label: '身份证号：', value: record.id_card },
        { label: '联系邮箱：', value: record.email },
      ],
    },
    {
      title: '二、代理区域',
      facts: [
        {
          label: '省/市/区：',
          value: [record.region_province, record.region_city, record.region_district]
            .map(readText)
            .filter(Boolean)
            .join(' / '),
        },
      ],
    },
    {
      title: '三、主体与营业执照',
      facts: [
        { label: '主体名称：', value: record.subject_name, isName: true },
        { label: '主体类型：', value: subjectTypeName(readText(record.subject_type)) },
        { label: '营业执照号：', value: record.business_license_no },
        document('营业执照：', record.business_license_url),
        { label: '注册日期：', value: formatDisplayDate(record.business_license_valid_from) },
        { label: '到期日期：', value: endOf(record.business_license_valid_to) },
        { label: '注册地址：', value: record.business_license_registered_address, lines: 5 },
        { label: '营业范围：', value: record.business_license_business_scope, lines: 8 },
        { label: '法人代表：', value: record.business_license_legal_representative },
      ],
    },
    {
      title: '四、法人身份证',
      facts: [
        { label: '姓名：', value: record.legal_person_name },
        { label: '身份证号：', value: record.legal_person_id_card },
        document('身份证人像面：', record.legal_id_front_url),
        document('身份证国徽面：', record.legal_id_back_url),
        { label: '有效起期：', value: formatDisplayDate(record.legal_id_valid_from) },
        { label: '有效止期：', value: endOf(record.legal_id_valid_to) },
      ],
    },
    {
      title: '五、代理商资质',
      facts: [
        { label: '证书编号：', value: record.agent_certificate_no },
        document('代理商证书：', record.agent_certificate_url),
      ],
    },
    ...(letter ? [{ title: '六、授权书', facts: [letter] }] : []),
    {
      title: `${letter ? '七' : '六'}、结算银行卡`,
      facts: [
        { label: '收款账户性质：', value: accountTypeName(record.settlement_account_type), isName: true },
        { label: '开户银行：', value: record.bank_name },
        { label: '银行卡号：', value: record.bank_account },
        {
          label: '开户支行（联行号）：',
          value: isBranchPrcptcdCode(code) && `${readText(branch)}（${readText(code)}）`,
        },
      ],
    },
  ];
}
