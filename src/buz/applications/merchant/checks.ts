/*
 * Builds the lists of checks for the steps of the merchant form. A check pairs a message, or a
 * falsy value if all is well, with the form field to mark; it has no field if the problem lies in
 * loaded data or in another step. The functions only read the form and the loaded data, so they
 * can run again after every change. While required data is still missing, separate checks ask the
 * user to wait, and the checks that depend on it mostly stay quiet.
 */
import { readFlag } from '../../../api/core/fields';
import type { CategoryQualification } from '../../../api/mall/categories';
import type { Check as CheckOf } from '../../../hooks/useFieldErrors';
import { isEmailAddress } from '../../../services/formats/contactFormats';
import { isCnapsPairComplete } from '../../../services/wallet/branchCodes';
import { isValidChineseIdCardNumberForApply, normalizeNameForCompare } from '../common/documents/idNumbers';
import type { RegionIds } from '../common/serviceRegions';
import { getQualificationPhotoUrl, type Holder } from './applicationBody';
import { parseCapitalInWan } from './capital';
import type { MerchantApplyFormData } from './merchantForm';

/** Whether an agent is responsible for the selected district; "idle" means that no district is selected. */
export type RegionAgentStatus = 'idle' | 'loading' | 'yes' | 'no' | 'error';

/** Data from the server that the checks need. Optional values are undefined until they are loaded. */
export interface LoadedData extends RegionIds {
  regionAgentStatus: RegionAgentStatus;
  /**
   * While this is undefined, `regionChecks` treats the user as one without a referrer.
   * `lastStepChecks` blocks until it is known, because the request body needs a definite answer.
   */
  hasReferrer?: boolean;
  holder?: Holder;
  isCatering?: boolean;
  qualifications?: CategoryQualification[];
}

type Check = CheckOf<MerchantApplyFormData>;

/**
 * Text that consists only of spaces counts as blank, like null and undefined.
 */
const isBlank = (text: string | null | undefined) => !text?.trim();

/**
 * Don't let the user continue until this data about the shop's categories is loaded, because it decides which licences
 * are required.
 */
const categoryChecks = ({ isCatering, qualifications }: LoadedData): Check[] => [
  [isCatering === undefined && '正在加载店铺分类，请稍候重试'],
  [qualifications === undefined && '正在加载资质要求，请稍候重试'],
];

/**
 * The form holds the city's name while the IDs come from the loaded data, so a name can be present
 * without its IDs; both problems are marked at `shopCity`. An employee ID counts as confirmed once
 * `businessName` is filled. An empty ID passes, and users with a referrer skip that check.
 */
export const regionChecks = (form: MerchantApplyFormData, loaded: LoadedData): Check[] => [
  [isBlank(form.shopCity) && '请选择开店区域（城市/区域）', 'shopCity'],
  [(!loaded.cityId || !loaded.districtId) && '请选择完整的开店区域（城市与区县）', 'shopCity'],
  [!form.staticPlateType && '请选择收款码牌类型', 'staticPlateType'],
  [loaded.regionAgentStatus === 'loading' && '正在查询该区域代理信息，请稍候'],
  [loaded.regionAgentStatus === 'error' && '无法获取该区域代理信息，请稍后重试或重新选择区域'],
  [isAgentCodeUnverified(form, loaded) && '已填写代理商识别码，请先点「验证」确认，或清空后再继续', 'agentInviteCode'],
  [!loaded.hasReferrer && form.employeeId !== '' && !form.businessName && '请先查询并确认达人信息', 'employeeId'],
];

/**
 * A code matters only if the district has no agent. Then a typed code needs a `boundAgentUuid`,
 * while an empty one passes because the code is optional.
 */
const isAgentCodeUnverified = ({ agentInviteCode, boundAgentUuid }: MerchantApplyFormData, loaded: LoadedData) =>
  loaded.regionAgentStatus === 'no' && !isBlank(agentInviteCode) && isBlank(boundAgentUuid);

const NAME_OR_ADDRESS_MISSING = '请填写店铺名称和地址';

/**
 * While `isCatering` is undefined, only the waiting message from `categoryChecks` appears; the
 * food licence is demanded once the value is known to be true.
 */
export const shopChecks = (form: MerchantApplyFormData, loaded: LoadedData): Check[] => {
  // The limit of 5 below must match `MAX_CATEGORIES` in `categoryChoice.ts`. The main category
  // also has to be one of the selected ones: with `primaryId` 7 and `ids` [3, 4], the check fails.
  const { primaryId, ids } = form.shopCategories;
  return [
    [isBlank(form.shopName) && NAME_OR_ADDRESS_MISSING, 'shopName'],
    [isBlank(form.shopAddress) && NAME_OR_ADDRESS_MISSING, 'shopAddress'],
    [ids.length === 0 && '请至少选择一个店铺分类', 'shopCategories'],
    [ids.length > 5 && '最多选择5个店铺分类', 'shopCategories'],
    [(primaryId === null || !ids.includes(primaryId)) && '请指定一个主营分类', 'shopCategories'],
    [form.storefrontPhotos.length < 1 && '请至少上传1张门头照', 'storefrontPhotos'],
    [form.cashierPhotos.length < 1 && '请至少上传1张收银台照片', 'cashierPhotos'],
    [form.interiorPhotos.length < 2 && '请至少上传2张店内照片', 'interiorPhotos'],
    [
      !form.legalRepresentativeStorePhoto && '请上传法人代表与门店的合照（拍照时门头LOGO和法人脸需清晰）',
      'legalRepresentativeStorePhoto',
    ],
    ...categoryChecks(loaded),
    [loaded.isCatering === true && !form.foodLicense && '餐饮行业需要上传食品经营许可证', 'foodLicense'],
  ];
};

/**
 * Whether the user needs a letter of authorization, because the licence names another person as the legal
 * representative.
 */
export function needsAuthorizationLetter(
  { businessLicenseLegalRepresentative, ocrLegalPersonName }: MerchantApplyFormData,
  holder: Holder | undefined,
): boolean {
  // The name read from the photo only counts if the form has no name for the licence's
  // representative, so a correction by the user wins.
  const representative = normalizeNameForCompare(businessLicenseLegalRepresentative || ocrLegalPersonName);
  // If either name is empty, no letter is required yet. An absent holder is reported by
  // `holderChecks` instead.
  const applicant = normalizeNameForCompare(holder?.realName);
  return representative !== '' && applicant !== '' && representative !== applicant;
}

/**
 * Shared by several fields, so the user reads the same complete request whichever part is absent.
 */
const LICENCE_MISSING = '请填写营业执照号并上传营业执照';
const ID_PHOTOS_MISSING = '请上传法人身份证正面、反面及手持身份证照';
const ID_VALIDITY_MISSING = '请填写证件有效期';

/**
 * Returns the first required licence without a photo. All these licences share the form field `qualificationUploads`,
 * so it shows one error at a time.
 */
export const findMissingQualification = (form: MerchantApplyFormData, { qualifications = [] }: LoadedData) =>
  qualifications.find((each) => readFlag(each.is_required) && !getQualificationPhotoUrl(form, each));

/**
 * Some fields have two checks, first for blank and then for format. A blank value fails both, so
 * the order puts the more helpful message first. The phone number must be exactly 11 digits
 * starting with 1, without spaces. The codes are trimmed and only their length is checked.
 */
export const documentStepChecks = (form: MerchantApplyFormData, loaded: LoadedData): Check[] => {
  // Null or undefined if no category is selected or if it requires no proof; the check for its
  // photos then passes.
  const requirement = form.mcc?.special_qualification;
  // Also undefined while the qualifications are loading, so `categoryChecks` has to stay in this
  // list to block the step until then.
  const missing = findMissingQualification(form, loaded);
  return [
    [isBlank(form.subjectName) && '请填写主体名称', 'subjectName'],
    [!form.subjectType && '请选择主体类型', 'subjectType'],
    [!form.businessLicense && LICENCE_MISSING, 'businessLicense'],
    [!form.businessLicenseUrl && LICENCE_MISSING, 'businessLicenseUrl'],
    [!form.businessLicenseValidFrom && '请选择营业执照注册日期', 'businessLicenseValidFrom'],
    [!form.businessLicenseValidTo && '请选择营业执照到期日期或选择「长期」', 'businessLicenseValidTo'],
    [isBlank(form.businessLicenseRegisteredAddress) && '请填写营业执照注册地址', 'businessLicenseRegisteredAddress'],
    [isBlank(form.businessLicenseBusinessScope) && '请填写营业范围', 'businessLicenseBusinessScope'],
    [
      isBlank(form.businessLicenseLegalRepresentative) && '请填写营业执照法人代表',
      'businessLicenseLegalRepresentative',
    ],
    ...holderChecks(loaded.holder),
    [!form.legalIdFrontUrl && ID_PHOTOS_MISSING, 'legalIdFrontUrl'],
    [!form.legalIdBackUrl && ID_PHOTOS_MISSING, 'legalIdBackUrl'],
    [!form.legalIdHandheldUrl && ID_PHOTOS_MISSING, 'legalIdHandheldUrl'],
    [(!form.legalIdValidFrom || !form.legalIdValidTo) && ID_VALIDITY_MISSING, 'legalIdValidFrom'],
    [isBlank(form.legalRepresentativeIdCard) && '请填写法人身份证号（必填）', 'legalRepresentativeIdCard'],
    [
      !isValidChineseIdCardNumberForApply(form.legalRepresentativeIdCard) &&
        '法人身份证号格式不正确（18 位末位可为数字或 X，或 15 位老证号）',
      'legalRepresentativeIdCard',
    ],
    letterCheck(form, loaded),
    [!form.mcc && '请选择经营类目（一级、二级、三级）', 'mcc'],
    [
      Boolean(requirement) && form.mccQualificationUploads.length === 0 && `所选经营类目需上传资质证明：${requirement}`,
      'mccQualificationUploads',
    ],
    ...categoryChecks(loaded),
    [missing && `请上传${missing.license_name}`, 'qualificationUploads'],
    [isBlank(form.adminName) && '请填写管理员姓名', 'adminName'],
    [!/^1\d{10}$/.test(form.adminPhone) && '请填写正确的管理员手机号', 'adminPhone'],
    [form.adminPhoneCode.trim().length !== 6 && '请填写6位管理员手机号验证码', 'adminPhoneCode'],
    [isBlank(form.contactEmail) && '请填写管理员邮箱', 'contactEmail'],
    [!isEmailAddress(form.contactEmail) && '请输入正确的邮箱格式', 'contactEmail'],
    [form.contactEmailCode.trim().length !== 6 && '请填写6位邮箱验证码', 'contactEmailCode'],
  ];
};

/**
 * Used in the step for documents and again in the last one, because the result depends on the
 * holder's name, which may load or change after the form was filled in.
 */
const letterCheck = (form: MerchantApplyFormData, { holder }: LoadedData): Check => [
  needsAuthorizationLetter(form, holder) &&
    !form.authorizationLetterUrl &&
    '营业执照法人代表与当前账号姓名不一致，请上传授权书（必填）',
  'authorizationLetterUrl',
];

/**
 * Without a holder both checks fail, and the request to wait comes first. If the holder is loaded
 * but a value is empty, only the second one fails.
 */
const holderChecks = (holder: Holder | undefined): Check[] => [
  [!holder && '正在获取实名认证信息，请稍候...'],
  [(!holder?.realName || !holder.idCard) && '法人信息获取失败，请先完成实名认证'],
];

const CARD_PHOTOS_MISSING =
  '选择法人代表个人银行卡结算时，请上传结算银行卡正面与反面照片（连连进件 settle_materials 必填）';

/**
 * Any method other than `corporate` is checked as a personal card. The corporate number only loses
 * its spaces and needs at least 8 characters. The personal one loses everything but digits and
 * needs 16 to 19, so four groups of four digits with spaces between them pass. A missing bank code
 * is marked at the bank's name, because choosing the bank by search is what fills it.
 */
export const bankAccountChecks = (form: MerchantApplyFormData): Check[] =>
  form.settlementMethod === 'corporate'
    ? [
        [form.bankCard.replace(/\s/g, '').length < 8 && '选择「对公账户结算」时，请填写对公银行卡号', 'bankCard'],
        [
          isBlank(form.corporateSettlementBankName) && '请填写或选择对公开户银行（总行）',
          'corporateSettlementBankName',
        ],
        [
          isBlank(form.corporateSettlementBankCode) && '请通过搜索选择对公开户银行（总行），不可仅手填银行名称',
          'corporateSettlementBankName',
        ],
        [
          !isCnapsPairComplete(form.corporateCnapsCode, form.corporateCnapsName) &&
            '请搜索选择对公开户支行，或手填联行号与支行名称',
          'corporateCnapsCode',
        ],
        [
          !form.corporateOpenPermitUrl && '选择对公账户结算时，请上传开户许可证或基本存款账户信息照片',
          'corporateOpenPermitUrl',
        ],
      ]
    : [
        [
          !/^\d{16,19}$/.test(form.legalRepresentativeBankCard.replace(/\D/g, '')) &&
            '请填写法人代表银行卡号（16-19位）',
          'legalRepresentativeBankCard',
        ],
        [isBlank(form.settlementBankName) && '请填写或选择法人银行卡开户银行（总行）', 'settlementBankName'],
        [
          isBlank(form.settlementBankCode) && '请通过搜索选择法人银行卡开户银行（总行），不可仅手填银行名称',
          'settlementBankName',
        ],
        [
          !isCnapsPairComplete(form.cnapsCode, form.cnapsName) && '请搜索选择法人卡开户支行，或手填联行号与支行名称',
          'cnapsCode',
        ],
        [!form.settlementBankCardFrontUrl && CARD_PHOTOS_MISSING, 'settlementBankCardFrontUrl'],
        [!form.settlementBankCardBackUrl && CARD_PHOTOS_MISSING, 'settlementBankCardBackUrl'],
        [
          (isBlank(form.businessLicenseLegalRepresentative) || isBlank(form.legalRepresentativeIdCard)) &&
            '请先完善第三步证照资料中的法人代表姓名与身份证号',
        ],
      ];

/**
 * If no type is selected yet, this is false and the stricter rules for the capital apply.
 */
export const isIndividualBusiness = ({ subjectType }: MerchantApplyFormData) =>
  subjectType === 'SUBJECT_TYPE_INDIVIDUAL';

/** The capital is optional for individual businesses (个体户), because their licences often state none. */
export const capitalChecks = (form: MerchantApplyFormData): Check[] => {
  // In 万元, or undefined if the text doesn't start with a number: "1000000元" gives 100 and "1亿5千万"
  // gives 15000. An individual business may leave the field blank or enter 0, but "-1" and "abc"
  // fail. For all others, 0 fails too.
  const capital = parseCapitalInWan(form.registeredCapital);
  return isIndividualBusiness(form)
    ? [
        [
          !isBlank(form.registeredCapital) &&
            !(capital !== undefined && capital >= 0) &&
            '注册资本须为不小于 0 的数字（单位：万元）；个体户可不填，将按 0 提交',
          'registeredCapital',
        ],
      ]
    : [
        [
          isBlank(form.registeredCapital) && '请填写注册资本（单位：万元，与营业执照一致，连连进件必填）',
          'registeredCapital',
        ],
        [!(capital && capital > 0) && '注册资本须为大于 0 的数字（单位：万元）', 'registeredCapital'],
      ];
};

/** Repeats some checks of earlier steps, because a draft may open directly at the last step. */
export const lastStepChecks = (form: MerchantApplyFormData, loaded: LoadedData): Check[] => {
  // At most one of the three checks for the capital fails: the first handles unreadable text, the
  // second a negative amount of an individual business, and the third 0 or less for all others.
  // For example, "0" passes for an individual business and fails only the third check for a
  // company.
  const capital = parseCapitalInWan(form.registeredCapital);
  // Decides which photos are demanded again: the account permit for a corporate account, or both
  // sides of the card otherwise. The messages name the step to return to, since these fields
  // belong to another one.
  const isCorporate = form.settlementMethod === 'corporate';
  return [
    [isAgentCodeUnverified(form, loaded) && '已填写代理商识别码但未验证，请先点「验证」或清空后提交'],
    [loaded.hasReferrer === undefined && '正在获取您的推荐人信息，请稍候重试'],
    ...holderChecks(loaded.holder),
    letterCheck(form, loaded),
    ...categoryChecks(loaded),
    [
      capital === undefined &&
        !(isIndividualBusiness(form) && isBlank(form.registeredCapital)) &&
        '请返回「结算信息」步骤填写注册资本（万元）',
    ],
    [isIndividualBusiness(form) && capital !== undefined && capital < 0 && '注册资本不能为负数'],
    [
      !isIndividualBusiness(form) &&
        capital !== undefined &&
        capital <= 0 &&
        '请返回「结算信息」步骤填写大于 0 的注册资本（万元）',
    ],
    [isCorporate && !form.corporateOpenPermitUrl && '请返回「结算信息」步骤上传对公开户许可证或基本存款账户信息照片'],
    [
      !isCorporate &&
        (!form.settlementBankCardFrontUrl || !form.settlementBankCardBackUrl) &&
        '请返回「结算信息」步骤上传结算银行卡正面与反面照片',
    ],
  ];
};
