import { parseIfJson, readId, readNumber, readText, type Id } from '../../../api/core/fields';
import {
  account,
  accountHolder,
  branchCode,
  day,
  demanded,
  document,
  lastDay,
  number,
  onPapers,
  own,
  ownFlag,
  ownText,
  photos,
  text,
  type Field,
} from '../common/fields';
import { LICENCE_FIELDS } from '../common/papers/companyPapers';
import { normalizeLegalIdValidToFromDb } from '../common/papers/days';
import { capitalOf } from './capital';

/** The payment provider's name for a kind of business. */
export interface MccSelection {
  id: number;
  mcc_code: string;
  level1: string;
  level2: string;
  level3: string;
  /** The proof that it needs. */
  special_qualification: string | null;
}

export interface ShopCategories {
  primaryId: number | null;
  /** One of the first level, and any that lie under it. */
  ids: number[];
}

/** How the shop's payment codes are made. */
export const STATIC_PLATE_TYPE_OPTIONS = [
  { key: 'cloud_speaker', label: '云音响版（付费）' },
  { key: 'paper_print', label: '自行打印版' },
];

export const getStaticPlateTypeLabel = (type: unknown): string =>
  STATIC_PLATE_TYPE_OPTIONS.find(({ key }) => key === type)?.label ?? '未选择';

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const readPlateType = (kept: unknown) =>
  STATIC_PLATE_TYPE_OPTIONS.some(({ key }) => key === kept) ? readText(kept) : '';

function readCategories(kept: unknown): ShopCategories {
  const value = parseIfJson(kept);
  const { primaryId, ids } = isRecord(value) ? value : {};
  if (!Array.isArray(ids)) return { primaryId: null, ids: [] };
  return { primaryId: readNumber(primaryId), ids: ids.map(readNumber).filter((id) => id !== null) };
}

/** A business without a special proof says so by nothing. */
function readMcc(kept: unknown): MccSelection | null {
  if (!isRecord(kept) || !readNumber(kept.id)) return null;
  return {
    id: Number(kept.id),
    mcc_code: readText(kept.mcc_code),
    level1: readText(kept.level1),
    level2: readText(kept.level2),
    level3: readText(kept.level3),
    special_qualification: readText(kept.special_qualification) || null,
  };
}

const readTextsByName = (kept: unknown): Record<string, string> =>
  Object.fromEntries(
    Object.entries(isRecord(kept) ? kept : {})
      .map(([name, text]) => [name, readText(text)] as const)
      .filter(([, text]) => text),
  );

const categories: Field<ShopCategories, 'shop_type', string> = {
  at: 'shop_type',
  label: '店铺分类：',
  look: 'words',
  empty: { primaryId: null, ids: [] },
  read: readCategories,
  send: (value) => JSON.stringify(value),
};

/** Everything that the form holds, in the order of its steps. A draft has it under the same names. */
export const FIELDS = {
  // The talent and the region
  employeeId: text('employee_id', '达人推荐码：'),
  /** Says that the code above belongs to a talent. */
  businessName: ownText('达人：'),
  recommenderUuid: text('recommender_uuid'),
  staticPlateType: { ...text('static_plate_type', '码牌类型：'), read: readPlateType },
  agentInviteCode: ownText(),
  boundAgentUuid: text('bound_agent_uuid', '绑定代理商：'),
  /** Where the bound agent comes from. */
  agentCodeNote: ownText(),
  certifiedPromoterDeclarationUrl: document('certified_promoter_declaration_url', '认证达人申明：'),

  // The shop
  shopName: demanded('shop_name', '店铺名称：'),
  /** In the words of old drafts. */
  shopType: ownText(),
  shopCategories: categories,
  shopAddress: demanded('shop_address', '店铺地址：'),
  /** The address that the point below was picked for; people add the floor to it. */
  pickedAddress: ownText(),
  shopProvince: text('shop_province'),
  shopCity: text('shop_city'),
  shopDistrict: text('shop_district'),
  shopCityId: number('shop_city_id'),
  shopDistrictId: number('shop_district_id'),
  shopLatitude: number('shop_latitude'),
  shopLongitude: number('shop_longitude'),
  storefrontPhotos: photos('storefront_photos', '门头照：'),
  cashierPhotos: photos('cashier_photos', '收银台照：'),
  interiorPhotos: photos('interior_photos', '店内照：'),
  legalRepresentativeStorePhoto: document('legal_representative_store_photo', '法人代表与门店合照：'),
  foodLicense: { ...onPapers(ownText('食品经营许可证：')), look: 'document' as const },

  // Its papers
  ...LICENCE_FIELDS,
  businessLicense: onPapers(demanded('business_license_no', '营业执照号：')),
  legalRepresentativeIdCard: {
    ...onPapers(text('legal_representative_id_card', '法人身份证号：')),
    send: (idCard: string) => idCard.replace(/\s/g, '').toUpperCase(),
  },
  subjectType: text('subject_type', '主体类型：'),
  legalIdFrontUrl: document('legal_id_front_url', '法人身份证人像面：'),
  legalIdBackUrl: document('legal_id_back_url', '法人身份证国徽面：'),
  legalIdValidFrom: day('legal_id_valid_from'),
  legalIdValidTo: lastDay('legal_id_valid_to', '', normalizeLegalIdValidToFromDb),
  legalIdHandheldUrl: document('legal_id_handheld_url', '手持身份证照：'),
  authorizationLetterUrl: document('authorization_letter_url', '授权书：'),
  mcc: own<MccSelection | null>(null, readMcc),
  mccQualificationUploads: onPapers(own<string[]>([], photos('').read)),
  /** By the id of what the shop's categories ask for. */
  qualificationUploads: onPapers(own<Record<string, string>>({}, readTextsByName)),
  /** By its name: of an application that was sent before. */
  sentLicenses: onPapers(own<Record<string, string>>({}, readTextsByName)),
  adminName: text('admin_name', '管理员姓名：'),
  adminPhone: { ...text('admin_phone', '管理员手机号：'), send: (phone: string) => phone.replace(/\D/g, '') || null },
  adminPhoneCode: ownText(),
  adminPhoneVerified: ownFlag(),
  contactEmail: text('contact_email', '管理员邮箱：'),
  contactEmailCode: ownText(),
  contactEmailVerified: ownFlag(),

  // Where its money goes: to a card of the legal representative, or to the company's account
  bankCard: account('bank_card', '对公银行卡号：'),
  legalRepresentativeBankCard: {
    ...onPapers(text('legal_representative_bank_card', '法人代表银行卡号：')),
    send: (card: string) => card.replace(/\D/g, '') || null,
  },
  settlementMethod: accountHolder('settlement_method', '结算方式：'),
  settlementBankCode: text('settlement_bank_code'),
  settlementBankName: text('settlement_bank_name', '法人银行卡开户银行：'),
  cnapsCode: branchCode('cnaps_code'),
  cnapsName: text('cnaps_name'),
  corporateSettlementBankName: text('corporate_settlement_bank_name', '对公开户银行（总行）：'),
  corporateSettlementBankCode: text('corporate_settlement_bank_code'),
  corporateCnapsCode: branchCode('corporate_cnaps_code'),
  corporateCnapsName: text('corporate_cnaps_name'),
  corporateOpenPermitUrl: document('corporate_open_permit_url', '开户许可证：'),
  settlementBankCardFrontUrl: document('settlement_bank_card_front_url', '结算银行卡正面：'),
  settlementBankCardBackUrl: document('settlement_bank_card_back_url', '结算银行卡反面：'),
  /** In 10,000 yuan, as typed */
  registeredCapital: {
    ...text('registered_capital', '注册资本（万元）：'),
    send: (typed: string) => capitalOf(typed) ?? 0,
  },
  realPayCapital: {
    ...text('real_pay_capital', '实缴资本（万元）：'),
    send: (typed: string) => capitalOf(typed) || null,
  },

  /** The refused application that is being mended. */
  rejectedSourceApplicationId: own<Id | undefined>(undefined, (kept) => readId(kept) || undefined),
};
