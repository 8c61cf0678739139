import type { MerchantApplicationRecord, SpecialLicense } from '../../../api/account/merchantApplication';
import { parseIfJson, readRows, readText } from '../../../api/core/fields';
import { fromRecord } from '../common/fields';
import { FIELDS } from './fields';
import { EMPTY, settledBy, type MerchantApplyFormData } from './merchantForm';

/** Under this name the food licence goes among the special ones. */
export const FOOD_LICENSE = '食品经营许可证';

/** The special licences with their photographs, under whichever names they came. */
export const specialLicenses = (value: unknown): { name: string; uri: string }[] =>
  readRows(parseIfJson(value) as SpecialLicense[]).map((each) => ({
    name: readText(each.执照名称) || readText(each.license_name),
    uri: readText(each.图片) || readText(each.image) || readText(each.url),
  }));

const OLD_TYPES: Record<string, string> = {
  individual: 'SUBJECT_TYPE_INDIVIDUAL',
  enterprise: 'SUBJECT_TYPE_ENTERPRISE',
  other: 'SUBJECT_TYPE_OTHERS',
};

export function subjectTypeOf({ subject_type, company_type }: MerchantApplicationRecord): string {
  const old = readText(company_type);
  return readText(subject_type) || (OLD_TYPES[old] ?? old);
}

/** The code of a whole bank. That of a branch has 12 digits. */
export const HEAD_OFFICE = /^\d{8}$/;

/** Old records have a bank's head office in the place of the branch. */
export function bankOf(record: MerchantApplicationRecord) {
  const code = readText(record.cnaps_code);
  const name = readText(record.cnaps_name);
  const bankCode = readText(record.settlement_bank_code);
  return HEAD_OFFICE.test(code)
    ? { settlementBankName: name, settlementBankCode: bankCode || code, cnapsCode: '', cnapsName: '' }
    : { settlementBankName: readText(record.settlement_bank_name) || readText(record.bank_name) };
}

const isAddress = (text: string) => /^https?:/i.test(text);

/**
 * The proof that a kind of business needs, and its photographs. Some records have one of these in the place of its name,
 * which then stands among the licences.
 */
function proofOf(told: string, licenses: { name: string; uri: string }[]): { name: string; uris: string[] } {
  const isNamed = !isAddress(told);
  const named = licenses.find(({ name, uri }) => uri === told && name && !isAddress(name));
  const name = isNamed ? told : (named?.name ?? '资质证明');
  const uris = licenses.filter((each) => each.name && [name, told].includes(each.name)).map(({ uri }) => uri);
  return { name, uris: isNamed || uris.length > 0 ? uris : [told] };
}

/** A refused application, ready to be mended. Codes and the agreement are asked for again. */
export function formOf(record: MerchantApplicationRecord): MerchantApplyFormData {
  const sent = fromRecord(FIELDS, record);
  const licenses = specialLicenses(record.special_licenses).filter(({ uri }) => uri);
  const mcc = FIELDS.mcc.read(record.mcc_info);
  const proof = proofOf(mcc?.special_qualification ?? '', licenses);
  const sentLicenses = Object.fromEntries(licenses.map(({ name, uri }) => [name, uri]));
  return {
    ...EMPTY,
    ...sent,
    step: 1,
    businessName: readText(record.business_name),
    agentCodeNote: sent.boundAgentUuid && '已保留上次申请中的代理商绑定',
    // The map hands over addresses with their province; a point for any other was only looked up.
    pickedAddress: sent.shopLatitude !== null && sent.shopAddress.startsWith(sent.shopProvince) ? sent.shopAddress : '',
    foodLicense: sentLicenses[FOOD_LICENSE] ?? '',
    mcc: mcc && { ...mcc, special_qualification: proof.name || null },
    mccQualificationUploads: proof.uris,
    sentLicenses,
    subjectType: subjectTypeOf(record),
    ...bankOf(record),
    ...settledBy(sent.settlementMethod),
    rejectedSourceApplicationId: FIELDS.rejectedSourceApplicationId.read(record.id),
  };
}
