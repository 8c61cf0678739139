import type { MerchantApplicationRecord, SpecialLicense } from '../../../api/account/merchantApplication';
import { readNumber, readRows, readText, readTexts } from '../../../api/core/fields';
import { normalizeDateToYYYYMMDD, normalizeEnd, normalizeLegalIdValidToFromDb } from '../common/papers/days';
import { EMPTY, settledBy, type MerchantApplyFormData, type ShopCategories } from './merchantForm';
import { mccOf, plateTypeOf } from './restoreDraft';

/** Under this name the food licence goes among the special ones. */
export const FOOD_LICENSE = '食品经营许可证';

/** A record or list that may have been sent as its own text. */
function parsed(value: unknown): unknown {
  if (typeof value !== 'string') return value;
  try {
    return JSON.parse(value);
  } catch {
    return undefined;
  }
}

/** The photographs of a list; one that stands alone is its own address. */
export function parseJsonUrls(value: unknown): string[] {
  const list = parsed(value);
  if (Array.isArray(list)) return readTexts(list);
  const address = readText(value);
  return address.startsWith('http') ? [address] : [];
}

export function parseShopCategories(value: unknown): ShopCategories {
  const { primaryId, ids } = (parsed(value) ?? {}) as { primaryId?: unknown; ids?: unknown };
  if (!Array.isArray(ids)) return EMPTY.shopCategories;
  const isNumber = (id: unknown) => typeof id === 'number';
  return { primaryId: isNumber(primaryId) ? primaryId : null, ids: ids.filter(isNumber) };
}

/** The special licences with their photographs, under whichever names they came. */
export const specialLicenses = (value: unknown): { name: string; uri: string }[] =>
  readRows(parsed(value) as SpecialLicense[]).map((each) => ({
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

const HEAD_OFFICE = /^\d{8}$/;

/** Old records have a bank's head office in the place of the branch. */
function bankOf(record: MerchantApplicationRecord) {
  const code = readText(record.cnaps_code);
  const name = readText(record.cnaps_name);
  const bankCode = readText(record.settlement_bank_code);
  return HEAD_OFFICE.test(code)
    ? { settlementBankName: name, settlementBankCode: bankCode || code }
    : {
        settlementBankName: readText(record.settlement_bank_name) || readText(record.bank_name),
        settlementBankCode: bankCode,
        cnapsCode: code,
        cnapsName: name,
      };
}

/** A refused application, ready to be mended. Codes and the agreement are asked for again. */
export function formOf(record: MerchantApplicationRecord): MerchantApplyFormData {
  const text = (name: keyof MerchantApplicationRecord) => readText(record[name]);
  const number = (name: keyof MerchantApplicationRecord) => readNumber(record[name]);
  const mcc = mccOf(record.mcc_info);
  const licenses = specialLicenses(record.special_licenses).filter(({ uri }) => uri);
  const isForMcc = ({ name }: { name: string }) => Boolean(name) && name === mcc?.special_qualification;
  const sentLicenses = Object.fromEntries(licenses.map(({ name, uri }) => [name, uri]));
  const shopLatitude = number('shop_latitude');
  const settlement = settledBy(record.settlement_method === 'corporate' ? 'corporate' : 'legal_person');
  const boundAgentUuid = text('bound_agent_uuid');
  return {
    ...EMPTY,
    step: 1,
    employeeId: text('employee_id'),
    businessName: text('business_name'),
    recommenderUuid: text('recommender_uuid'),
    staticPlateType: plateTypeOf(record.static_plate_type),
    boundAgentUuid,
    agentCodeNote: boundAgentUuid && '已保留上次申请中的代理商绑定',
    certifiedPromoterDeclarationUrl: text('certified_promoter_declaration_url'),
    shopCity: text('shop_city'),
    shopDistrict: text('shop_district'),
    shopCityId: number('shop_city_id'),
    shopDistrictId: number('shop_district_id'),
    shopName: text('shop_name'),
    shopCategories: parseShopCategories(record.shop_type),
    shopAddress: text('shop_address'),
    pickedAddress: shopLatitude === null ? '' : text('shop_address'),
    shopProvince: text('shop_province'),
    shopLatitude,
    shopLongitude: number('shop_longitude'),
    storefrontPhotos: parseJsonUrls(record.storefront_photos),
    cashierPhotos: parseJsonUrls(record.cashier_photos),
    interiorPhotos: parseJsonUrls(record.interior_photos),
    legalRepresentativeStorePhoto: text('legal_representative_store_photo'),
    foodLicense: sentLicenses[FOOD_LICENSE] ?? '',
    mcc,
    mccQualificationUploads: licenses.filter(isForMcc).map(({ uri }) => uri),
    sentLicenses,
    subjectName: text('subject_name'),
    subjectType: subjectTypeOf(record),
    businessLicense: text('business_license_no'),
    businessLicenseUrl: text('business_license_url'),
    businessLicenseValidFrom: normalizeDateToYYYYMMDD(record.business_license_valid_from),
    businessLicenseValidTo: normalizeEnd(record.business_license_valid_to),
    businessLicenseRegisteredAddress: text('business_license_registered_address'),
    businessLicenseBusinessScope: text('business_license_business_scope'),
    businessLicenseLegalRepresentative: text('business_license_legal_representative'),
    legalRepresentativeIdCard: text('legal_representative_id_card'),
    legalIdFrontUrl: text('legal_id_front_url'),
    legalIdBackUrl: text('legal_id_back_url'),
    legalIdValidFrom: normalizeDateToYYYYMMDD(record.legal_id_valid_from),
    legalIdValidTo: normalizeLegalIdValidToFromDb(record.legal_id_valid_to),
    legalIdHandheldUrl: text('legal_id_handheld_url'),
    authorizationLetterUrl: text('authorization_letter_url'),
    adminName: text('admin_name'),
    adminPhone: text('admin_phone'),
    contactEmail: text('contact_email'),
    legalRepresentativeBankCard: text('legal_representative_bank_card'),
    ...bankOf(record),
    // Nobody knows any more who has told it: with another card comes another bank.
    isSettlementBankRead: true,
    settlementBankCardFrontUrl: text('settlement_bank_card_front_url'),
    settlementBankCardBackUrl: text('settlement_bank_card_back_url'),
    bankCard: text('bank_card'),
    corporateSettlementBankName: text('corporate_settlement_bank_name'),
    corporateSettlementBankCode: text('corporate_settlement_bank_code'),
    corporateCnapsCode: text('corporate_cnaps_code'),
    corporateCnapsName: text('corporate_cnaps_name'),
    corporateOpenPermitUrl: text('corporate_open_permit_url'),
    ...settlement,
    registeredCapital: text('registered_capital'),
    realPayCapital: text('real_pay_capital'),
    rejectedSourceApplicationId: readNumber(record.id) ?? undefined,
  };
}
