import { applicationDrafts } from '../../../services/applications/applicationDrafts';
import type { ApplicationForm, ApplicationValues } from '../common/useApplicationForm';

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

export type SettlementMethod = 'legal_person' | 'corporate';

/** Everything that the form holds. A draft has it under the same names. */
export interface MerchantApplyFormData extends ApplicationValues {
  // The talent and the region
  employeeId: string;
  /** Says that the code above belongs to a talent. */
  businessName: string;
  recommenderUuid: string;
  staticPlateType: string;
  agentInviteCode: string;
  boundAgentUuid: string;
  /** Where the bound agent comes from. */
  agentCodeNote: string;
  certifiedPromoterDeclarationUrl: string;
  shopCity: string;
  shopDistrict: string;
  shopCityId: number | null;
  shopDistrictId: number | null;

  // The shop
  shopName: string;
  /** In the words of old drafts. */
  shopType: string;
  shopCategories: ShopCategories;
  shopAddress: string;
  /** The address that the point below was picked for; people add the floor to it. */
  pickedAddress: string;
  shopProvince: string;
  shopLatitude: number | null;
  shopLongitude: number | null;
  storefrontPhotos: string[];
  cashierPhotos: string[];
  interiorPhotos: string[];
  legalRepresentativeStorePhoto: string;
  foodLicense: string;

  // Its papers
  mcc: MccSelection | null;
  mccQualificationUploads: string[];
  /** By the id of what the shop's categories ask for. */
  qualificationUploads: Record<string, string>;
  /** By its name: of an application that was sent before. */
  sentLicenses: Record<string, string>;
  subjectName: string;
  subjectType: string;
  businessLicense: string;
  businessLicenseUrl: string;
  businessLicenseValidFrom: string;
  businessLicenseValidTo: string;
  businessLicenseRegisteredAddress: string;
  businessLicenseBusinessScope: string;
  businessLicenseLegalRepresentative: string;
  legalRepresentativeIdCard: string;
  legalIdFrontUrl: string;
  legalIdBackUrl: string;
  legalIdValidFrom: string;
  legalIdValidTo: string;
  legalIdHandheldUrl: string;
  authorizationLetterUrl: string;
  adminName: string;
  adminPhone: string;
  adminPhoneCode: string;
  adminPhoneVerified: boolean;
  contactEmail: string;
  contactEmailCode: string;
  contactEmailVerified: boolean;

  // Where its money goes: to a card of the legal representative, or to the company's account
  settlementMethod: SettlementMethod;
  legalRepresentativeBankCard: string;
  settlementBankName: string;
  settlementBankCode: string;
  isSettlementBankRead: boolean;
  cnapsCode: string;
  cnapsName: string;
  settlementBankCardFrontUrl: string;
  settlementBankCardBackUrl: string;
  bankCard: string;
  corporateSettlementBankName: string;
  corporateSettlementBankCode: string;
  isCorporateBankRead: boolean;
  corporateCnapsCode: string;
  corporateCnapsName: string;
  corporateOpenPermitUrl: string;
  /** In 10,000 yuan, as typed */
  registeredCapital: string;
  realPayCapital: string;

  /** The refused application that is being mended. */
  rejectedSourceApplicationId?: number;
}

export type MerchantForm = ApplicationForm<MerchantApplyFormData>;

const NO_PERSONAL_CARD = {
  legalRepresentativeBankCard: '',
  settlementBankName: '',
  settlementBankCode: '',
  isSettlementBankRead: false,
  cnapsCode: '',
  cnapsName: '',
  settlementBankCardFrontUrl: '',
  settlementBankCardBackUrl: '',
};
const NO_COMPANY_ACCOUNT = {
  bankCard: '',
  corporateSettlementBankName: '',
  corporateSettlementBankCode: '',
  isCorporateBankRead: false,
  corporateCnapsCode: '',
  corporateCnapsName: '',
  corporateOpenPermitUrl: '',
};

/** The other way of settling is emptied: money goes one way. */
export const settledBy = (settlementMethod: SettlementMethod) => ({
  settlementMethod,
  ...(settlementMethod === 'corporate' ? NO_PERSONAL_CARD : NO_COMPANY_ACCOUNT),
});

export const EMPTY: MerchantApplyFormData = {
  agreed: false,
  step: 0,
  ocrLegalPersonName: '',
  employeeId: '',
  businessName: '',
  recommenderUuid: '',
  staticPlateType: '',
  agentInviteCode: '',
  boundAgentUuid: '',
  agentCodeNote: '',
  certifiedPromoterDeclarationUrl: '',
  shopCity: '',
  shopDistrict: '',
  shopCityId: null,
  shopDistrictId: null,
  shopName: '',
  shopType: '',
  shopCategories: { primaryId: null, ids: [] },
  shopAddress: '',
  pickedAddress: '',
  shopProvince: '',
  shopLatitude: null,
  shopLongitude: null,
  storefrontPhotos: [],
  cashierPhotos: [],
  interiorPhotos: [],
  legalRepresentativeStorePhoto: '',
  foodLicense: '',
  mcc: null,
  mccQualificationUploads: [],
  qualificationUploads: {},
  sentLicenses: {},
  subjectName: '',
  subjectType: '',
  businessLicense: '',
  businessLicenseUrl: '',
  businessLicenseValidFrom: '',
  businessLicenseValidTo: '',
  businessLicenseRegisteredAddress: '',
  businessLicenseBusinessScope: '',
  businessLicenseLegalRepresentative: '',
  legalRepresentativeIdCard: '',
  legalIdFrontUrl: '',
  legalIdBackUrl: '',
  legalIdValidFrom: '',
  legalIdValidTo: '',
  legalIdHandheldUrl: '',
  authorizationLetterUrl: '',
  adminName: '',
  adminPhone: '',
  adminPhoneCode: '',
  adminPhoneVerified: false,
  contactEmail: '',
  contactEmailCode: '',
  contactEmailVerified: false,
  settlementMethod: 'legal_person',
  ...NO_PERSONAL_CARD,
  ...NO_COMPANY_ACCOUNT,
  registeredCapital: '',
  realPayCapital: '',
};

/** Old drafts say by the account's ID number whose they are. */
export const merchantDrafts = applicationDrafts('merchant_apply_draft', 'legalPersonIdCard');

const WORTH_KEEPING = [
  'employeeId',
  'staticPlateType',
  'agentInviteCode',
  'boundAgentUuid',
  'certifiedPromoterDeclarationUrl',
  'shopName',
  'businessLicense',
  'businessLicenseUrl',
  'bankCard',
  'contactEmail',
  'storefrontPhotos',
  'cashierPhotos',
  'interiorPhotos',
  'legalRepresentativeStorePhoto',
  'mccQualificationUploads',
] as const;

export const hasContent = (form: MerchantApplyFormData): boolean =>
  WORTH_KEEPING.some((name) => form[name].length > 0) || Object.keys(form.qualificationUploads).length > 0;

/** Enough of a company's account to pay from it. */
const SHORTEST_ACCOUNT = 8;

/** A company proves its account by a transfer, which the form explains on a page of its own. */
export const needsCorporateTransferStep = ({
  settlementMethod,
  bankCard,
}: Pick<MerchantApplyFormData, 'settlementMethod' | 'bankCard'>): boolean =>
  settlementMethod === 'corporate' && bankCard.replace(/\s/g, '').length >= SHORTEST_ACCOUNT;

export const finalStep = (form: MerchantApplyFormData): number => (needsCorporateTransferStep(form) ? 6 : 5);

const STEPS = ['选择达人', '填写店铺信息', '填写证照资料', '绑定结算信息', '提交审核', '对公验证'];

export const stepLabels = (form: MerchantApplyFormData): string[] => STEPS.slice(0, finalStep(form));

/** How the shop's payment codes are made. */
export const STATIC_PLATE_TYPE_OPTIONS = [
  { key: 'cloud_speaker', label: '云音响版（付费）' },
  { key: 'paper_print', label: '自行打印版' },
];

export const getStaticPlateTypeLabel = (type: unknown): string =>
  STATIC_PLATE_TYPE_OPTIONS.find(({ key }) => key === type)?.label ?? '未选择';
