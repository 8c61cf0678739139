import type { MerchantApplicationRecord, SpecialLicense } from '../../../api/account/merchantApplication';
import { parseIfText, readRows, readText } from '../../../api/core/fields';
import { valuesFromRecord } from '../common/fields';
import { FIELDS } from './fields';
import { EMPTY, getSettlementMethodChanges, type MerchantApplyFormData } from './merchantForm';

/** The name of the food licence in the list of special licences. */
export const FOOD_LICENSE = '食品经营许可证';

/** Returns the names and photo URLs of the special licences. The server uses several names for these fields. */
export const parseSpecialLicenses = (value: unknown): { name: string; uri: string }[] =>
  readRows(parseIfText(value) as SpecialLicense[]).map((each) => ({
    name: readText(each.执照名称) || readText(each.license_name),
    uri: readText(each.图片) || readText(each.image) || readText(each.url),
  }));

const SUBJECT_TYPES_BY_OLD_NAME: Record<string, string> = {
  individual: 'SUBJECT_TYPE_INDIVIDUAL',
  enterprise: 'SUBJECT_TYPE_ENTERPRISE',
  other: 'SUBJECT_TYPE_OTHERS',
};

/** Returns the type of legal entity. Old applications contain it in `company_type`, under other names. */
export function getSubjectType({ subject_type, company_type }: MerchantApplicationRecord): string {
  const old = readText(company_type);
  return readText(subject_type) || (SUBJECT_TYPES_BY_OLD_NAME[old] ?? old);
}

/** Matches the code of a bank's head office. The code of a branch has 12 digits. */
export const HEAD_OFFICE_CODE = /^\d{8}$/;

/**
 * Returns the form's values for the bank. Old applications contain the bank's head office in the fields for the branch:
 * this moves it to the fields for the bank.
 */
export function getBankFields(record: MerchantApplicationRecord) {
  const code = readText(record.cnaps_code);
  const name = readText(record.cnaps_name);
  const bankCode = readText(record.settlement_bank_code);
  return HEAD_OFFICE_CODE.test(code)
    ? { settlementBankName: name, settlementBankCode: bankCode || code, cnapsCode: '', cnapsName: '' }
    : { settlementBankName: readText(record.settlement_bank_name) || readText(record.bank_name) };
}

const isUrl = (text: string) => /^https?:/i.test(text);

/**
 * Returns the licence that the business category requires, with its photos.
 *
 * Usually, `proofNameOrUrl` is the licence's name. In some applications, it is the URL of a photo: the name then comes
 * from the list of licences.
 */
function findMccProof(
  proofNameOrUrl: string,
  licenses: { name: string; uri: string }[],
): { name: string; uris: string[] } {
  const hasName = !isUrl(proofNameOrUrl);
  const namedLicense = licenses.find(({ name, uri }) => uri === proofNameOrUrl && name && !isUrl(name));
  const name = hasName ? proofNameOrUrl : (namedLicense?.name ?? '资质证明');
  const uris = licenses.filter((each) => each.name && [name, proofNameOrUrl].includes(each.name)).map(({ uri }) => uri);
  return { name, uris: hasName || uris.length > 0 ? uris : [proofNameOrUrl] };
}

/**
 * Turns a rejected application back into a form, so that the user can correct it. They have to enter new verification
 * codes and accept the terms again.
 */
export function formFromRecord(record: MerchantApplicationRecord): MerchantApplyFormData {
  const values = valuesFromRecord(FIELDS, record);
  const licenses = parseSpecialLicenses(record.special_licenses).filter(({ uri }) => uri);
  const mcc = FIELDS.mcc.parse(record.mcc_info);
  const proof = findMccProof(mcc?.special_qualification ?? '', licenses);
  const sentLicenses = Object.fromEntries(licenses.map(({ name, uri }) => [name, uri]));
  return {
    ...EMPTY,
    ...values,
    step: 1,
    businessName: readText(record.business_name),
    agentCodeNote: values.boundAgentUuid && '已保留上次申请中的代理商绑定',
    // Only a place that was picked on the map has an address that starts with the province. Other coordinates were
    // looked up, and have to change with the address.
    pickedAddress:
      values.shopLatitude !== null && values.shopAddress.startsWith(values.shopProvince) ? values.shopAddress : '',
    foodLicense: sentLicenses[FOOD_LICENSE] ?? '',
    mcc: mcc && { ...mcc, special_qualification: proof.name || null },
    mccQualificationUploads: proof.uris,
    sentLicenses,
    subjectType: getSubjectType(record),
    ...getBankFields(record),
    ...getSettlementMethodChanges(values.settlementMethod),
    rejectedSourceApplicationId: FIELDS.rejectedSourceApplicationId.parse(record.id),
  };
}
