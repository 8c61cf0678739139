import { parseIfText, readId, readNumber, readText, type Id } from '../../../api/core/fields';
import { LICENCE_FIELDS } from '../common/documents/companyDocuments';
import { normalizeLegalIdValidToFromDb } from '../common/documents/days';
import {
  accountHolderField,
  accountNumberField,
  asPrivate,
  branchCodeField,
  dayField,
  documentPhotoField,
  expiryDayField,
  localField,
  localFlagField,
  localTextField,
  nonNullTextField,
  numberField,
  photosField,
  textField,
  type Field,
} from '../common/fields';
import { parseCapitalInWan } from './capital';

/** A business category of the payment provider. */
export interface MccSelection {
  id: number;
  mcc_code: string;
  level1: string;
  level2: string;
  level3: string;
  /** The licence that this category requires, or null. */
  special_qualification: string | null;
}

export interface ShopCategories {
  primaryId: number | null;
  /** Ids of one category of the first level, and of any of its subcategories. */
  ids: number[];
}

/** The type of payment code for the shop's counter: with a loudspeaker, or printed by the merchant. */
export const STATIC_PLATE_TYPE_OPTIONS = [
  { key: 'cloud_speaker', label: '云音响版（付费）' },
  { key: 'paper_print', label: '自行打印版' },
];

export const getStaticPlateTypeLabel = (type: unknown): string =>
  STATIC_PLATE_TYPE_OPTIONS.find(({ key }) => key === type)?.label ?? '未选择';

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const parsePlateType = (stored: unknown) =>
  STATIC_PLATE_TYPE_OPTIONS.some(({ key }) => key === stored) ? readText(stored) : '';

function parseCategories(stored: unknown): ShopCategories {
  const value = parseIfText(stored);
  const { primaryId, ids } = isRecord(value) ? value : {};
  if (!Array.isArray(ids)) return { primaryId: null, ids: [] };
  return { primaryId: readNumber(primaryId), ids: ids.map(readNumber).filter((id) => id !== null) };
}

/**
 * Returns null if the value isn't a category. If the category requires no special licence, `special_qualification` is
 * null.
 */
function parseMcc(stored: unknown): MccSelection | null {
  if (!isRecord(stored) || !readNumber(stored.id)) return null;
  return {
    id: Number(stored.id),
    mcc_code: readText(stored.mcc_code),
    level1: readText(stored.level1),
    level2: readText(stored.level2),
    level3: readText(stored.level3),
    special_qualification: readText(stored.special_qualification) || null,
  };
}

const parseTextRecord = (stored: unknown): Record<string, string> =>
  Object.fromEntries(
    Object.entries(isRecord(stored) ? stored : {})
      .map(([name, text]) => [name, readText(text)] as const)
      .filter(([, text]) => text),
  );

const categoriesField: Field<ShopCategories, 'shop_type', string> = {
  serverName: 'shop_type',
  label: '店铺分类：',
  display: 'words',
  empty: { primaryId: null, ids: [] },
  parse: parseCategories,
  serialize: (value) => JSON.stringify(value),
};

/** All fields of the form, in the order of its steps. Stored drafts use the same names, so never rename them. */
export const FIELDS = {
  // Step 1: referral code and region
  employeeId: textField('employee_id', '达人推荐码：'),
  /** Shown once the server has accepted the referral code above. Empty before that. */
  businessName: localTextField('达人：'),
  recommenderUuid: textField('recommender_uuid'),
  staticPlateType: { ...textField('static_plate_type', '码牌类型：'), parse: parsePlateType },
  agentInviteCode: localTextField(),
  boundAgentUuid: textField('bound_agent_uuid', '绑定代理商：'),
  /** Tells the user where the bound agent comes from, such as 已从草稿恢复代理商绑定 (restored from the draft). */
  agentCodeNote: localTextField(),
  certifiedPromoterDeclarationUrl: documentPhotoField('certified_promoter_declaration_url', '认证达人申明：'),

  // Step 2: the shop
  shopName: nonNullTextField('shop_name', '店铺名称：'),
  /** The category as text. Only old drafts contain it. */
  shopType: localTextField(),
  shopCategories: categoriesField,
  shopAddress: nonNullTextField('shop_address', '店铺地址：'),
  /**
   * The address that the user picked on the map. The coordinates below stay valid while the user only adds details to
   * this address, such as the floor.
   */
  pickedAddress: localTextField(),
  shopProvince: textField('shop_province'),
  shopCity: textField('shop_city'),
  shopDistrict: textField('shop_district'),
  shopCityId: numberField('shop_city_id'),
  shopDistrictId: numberField('shop_district_id'),
  shopLatitude: numberField('shop_latitude'),
  shopLongitude: numberField('shop_longitude'),
  storefrontPhotos: photosField('storefront_photos', '门头照：'),
  cashierPhotos: photosField('cashier_photos', '收银台照：'),
  interiorPhotos: photosField('interior_photos', '店内照：'),
  legalRepresentativeStorePhoto: documentPhotoField('legal_representative_store_photo', '法人代表与门店合照：'),
  foodLicense: { ...asPrivate(localTextField('食品经营许可证：')), display: 'document' as const },

  // Step 3: documents
  ...LICENCE_FIELDS,
  businessLicense: asPrivate(nonNullTextField('business_license_no', '营业执照号：')),
  legalRepresentativeIdCard: {
    ...asPrivate(textField('legal_representative_id_card', '法人身份证号：')),
    serialize: (idCard: string) => idCard.replace(/\s/g, '').toUpperCase(),
  },
  subjectType: textField('subject_type', '主体类型：'),
  legalIdFrontUrl: documentPhotoField('legal_id_front_url', '法人身份证人像面：'),
  legalIdBackUrl: documentPhotoField('legal_id_back_url', '法人身份证国徽面：'),
  legalIdValidFrom: dayField('legal_id_valid_from'),
  legalIdValidTo: expiryDayField('legal_id_valid_to', '', normalizeLegalIdValidToFromDb),
  legalIdHandheldUrl: documentPhotoField('legal_id_handheld_url', '手持身份证照：'),
  authorizationLetterUrl: documentPhotoField('authorization_letter_url', '授权书：'),
  mcc: localField<MccSelection | null>(null, parseMcc),
  mccQualificationUploads: asPrivate(localField<string[]>([], photosField('').parse)),
  /** URLs of the photos for licences that the shop's categories require. The keys are the ids of these licences. */
  qualificationUploads: asPrivate(localField<Record<string, string>>({}, parseTextRecord)),
  /** URLs of the photos from an earlier application. The keys are the names of the licences. */
  sentLicenses: asPrivate(localField<Record<string, string>>({}, parseTextRecord)),
  adminName: textField('admin_name', '管理员姓名：'),
  adminPhone: {
    ...textField('admin_phone', '管理员手机号：'),
    serialize: (phone: string) => phone.replace(/\D/g, '') || null,
  },
  adminPhoneCode: localTextField(),
  adminPhoneVerified: localFlagField(),
  contactEmail: textField('contact_email', '管理员邮箱：'),
  contactEmailCode: localTextField(),
  contactEmailVerified: localFlagField(),

  // Step 4: the bank account that receives the shop's income
  bankCard: accountNumberField('bank_card', '对公银行卡号：'),
  legalRepresentativeBankCard: {
    ...asPrivate(textField('legal_representative_bank_card', '法人代表银行卡号：')),
    serialize: (card: string) => card.replace(/\D/g, '') || null,
  },
  settlementMethod: accountHolderField('settlement_method', '结算方式：'),
  settlementBankCode: textField('settlement_bank_code'),
  settlementBankName: textField('settlement_bank_name', '法人银行卡开户银行：'),
  cnapsCode: branchCodeField('cnaps_code'),
  cnapsName: textField('cnaps_name'),
  corporateSettlementBankName: textField('corporate_settlement_bank_name', '对公开户银行（总行）：'),
  corporateSettlementBankCode: textField('corporate_settlement_bank_code'),
  corporateCnapsCode: branchCodeField('corporate_cnaps_code'),
  corporateCnapsName: textField('corporate_cnaps_name'),
  corporateOpenPermitUrl: documentPhotoField('corporate_open_permit_url', '开户许可证：'),
  settlementBankCardFrontUrl: documentPhotoField('settlement_bank_card_front_url', '结算银行卡正面：'),
  settlementBankCardBackUrl: documentPhotoField('settlement_bank_card_back_url', '结算银行卡反面：'),
  /** In 万元 (10,000 yuan), as the user has typed it. */
  registeredCapital: {
    ...textField('registered_capital', '注册资本（万元）：'),
    serialize: (typed: string) => parseCapitalInWan(typed) ?? 0,
  },
  realPayCapital: {
    ...textField('real_pay_capital', '实缴资本（万元）：'),
    serialize: (typed: string) => parseCapitalInWan(typed) || null,
  },

  /** Id of the rejected application that the user is correcting. */
  rejectedSourceApplicationId: localField<Id | undefined>(undefined, (stored) => readId(stored) || undefined),
};
