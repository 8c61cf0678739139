/*
 * Builds one list of display sections for two sources: the form being filled in and an application
 * stored on the server. `buildSections` knows neither source; it asks for each value by its form
 * field name through `getValue`, and the two exported functions supply that reader. Labels and the
 * kind of formatting come from `FIELDS`, so both views stay alike. The applicant's name, phone
 * number and ID number are passed separately.
 */
import type { AgentApplicationRecord } from '../../../api/account/agentApplication';
import { readText } from '../../../api/core/fields';
import { formatDateValue } from '../common/dateValues';
import { NO_EXPIRY } from '../common/documents/days';
import { getSubjectTypeName } from '../common/documents/subjectTypes';
import type { Section } from '../common/Facts';
import { createFactBuilders, formatStoredBranch } from '../common/summary';
import type { AgentApplyForm } from './agentForm';
import type { Applicant } from './checks';
import { FIELDS } from './fields';

/**
 * Anything but 'corporate' counts as personal, including a type that hasn't been chosen.
 */
const getAccountTypeName = (type: unknown) => (type === 'corporate' ? '对公账户' : '法人代表个人账户');

/**
 * Returns the sections of an agent's application for display. `getValue` reads from a form or from an application on
 * the server.
 */
function buildSections(
  getValue: (name: keyof typeof FIELDS) => unknown,
  { name, phone, idCard }: Partial<Record<keyof Applicant, unknown>>,
): Section[] {
  // The callback supplies the display value for facts made by these builders. Values that need
  // more than date formatting, such as the region, subject type and branch, call `getValue`
  // directly below.
  const { fact, factIfFilled } = createFactBuilders(FIELDS, (name) => {
    const value = getValue(name);
    const { display } = FIELDS[name];
    // An empty last day means no expiry. A 'day' field has no such meaning when empty, so it goes
    // to `formatDateValue` as it is.
    if (display === 'lastDay') return readText(value) ? formatDateValue(value) : NO_EXPIRY;
    return display === 'day' ? formatDateValue(value) : value;
  });
  // Needed before the list is built, because it decides both whether section 六 is the letter and
  // whether the bank card is numbered 六 or 七.
  const authorizationLetter = factIfFilled('authorizationLetterUrl');
  return [
    {
      title: '一、基本信息',
      facts: [
        { label: '姓名：', value: name, isProminent: true },
        { label: '手机号：', value: phone },
        { label: '身份证号：', value: idCard },
        fact('contactEmail'),
      ],
    },
    {
      title: '二、代理区域',
      facts: [
        {
          label: '省/市/区：',
          value: (['regionProvince', 'regionCity', 'regionDistrict'] as const)
            .map((name) => readText(getValue(name)))
            .filter(Boolean)
            .join(' / '),
        },
      ],
    },
    {
      title: '三、主体与营业执照',
      facts: [
        fact('subjectName', { isProminent: true }),
        { label: FIELDS.subjectType.label, value: getSubjectTypeName(readText(getValue('subjectType'))) },
        fact('businessLicenseNo'),
        factIfFilled('businessLicenseUrl'),
        fact('businessLicenseValidFrom'),
        fact('businessLicenseValidTo'),
        fact('businessLicenseRegisteredAddress', { lines: 5 }),
        fact('businessLicenseBusinessScope', { lines: 8 }),
        fact('businessLicenseLegalRepresentative'),
      ],
    },
    {
      title: '四、法人身份证',
      facts: [
        fact('legalPersonName'),
        fact('legalPersonIdCard'),
        factIfFilled('legalIdFrontUrl'),
        factIfFilled('legalIdBackUrl'),
        fact('legalIdValidFrom'),
        fact('legalIdValidTo'),
      ],
    },
    { title: '五、代理商资质', facts: [fact('agentCertificateNo'), factIfFilled('agentCertificateUrl')] },
    ...(authorizationLetter ? [{ title: '六、授权书', facts: [authorizationLetter] }] : []),
    {
      title: `${authorizationLetter ? '七' : '六'}、结算银行卡`,
      facts: [
        {
          label: FIELDS.settlementAccountType.label,
          value: getAccountTypeName(getValue('settlementAccountType')),
          isProminent: true,
        },
        fact('bankName'),
        fact('bankAccount'),
        { label: '开户支行（联行号）：', value: formatStoredBranch(getValue('cnapsName'), getValue('cnapsCode')) },
      ],
    },
  ];
}

/**
 * The default covers an applicant that hasn't loaded: the three identity facts then have undefined
 * values, and the other sections are still built.
 */
export const getFormSections = (form: AgentApplyForm, applicant: Partial<Applicant> = {}) =>
  buildSections((name) => form[name], applicant);

/**
 * Translates each form field name into the record's own name through `serverName`. A field without
 * a `serverName` gives that empty value instead of looking up a wrong key. `name` and `phone` are
 * called the same in the record and come from the spread, while `id_card` has to be renamed.
 */
export const getRecordSections = (record: AgentApplicationRecord) =>
  buildSections((name) => FIELDS[name].serverName && record[FIELDS[name].serverName], {
    ...record,
    idCard: record.id_card,
  });
