import type { CategoryQualification } from '../../../api/mall/categories';
import { isEmailAddress } from '../../../services/formats/contactFormats';
import { isCnapsPairComplete } from '../../../services/wallet/branchCodes';
import type { RegionIds } from '../common/openRegions';
import { isValidChineseIdCardNumberForApply, normalizeNameForCompare } from '../common/papers/idNumbers';
import { capitalOf, qualificationPhoto, type Holder } from './applicationBody';
import type { MerchantApplyFormData } from './merchantForm';

/** Whether an agent looks after the chosen district; "idle" while none is chosen. */
export type RegionAgentStatus = 'idle' | 'loading' | 'yes' | 'no' | 'error';

/** What the platform has told so far; nothing stands for an answer that has yet to come. */
export interface Known extends RegionIds {
  regionAgentStatus: RegionAgentStatus;
  hasReferrer?: boolean;
  holder?: Holder;
  isCatering?: boolean;
  qualifications?: CategoryQualification[];
}

type Check = [isWrong: boolean, message: string];

const isBlank = (text: string | null | undefined) => !text?.trim();

/** The chosen categories decide what has to be shown of the shop, so nothing goes on without knowing it. */
const categoryChecks = ({ isCatering, qualifications }: Known): Check[] => [
  [isCatering === undefined, '正在加载店铺分类，请稍候重试'],
  [qualifications === undefined, '正在加载资质要求，请稍候重试'],
];

const regionChecks = (form: MerchantApplyFormData, known: Known): Check[] => [
  [isBlank(form.shopCity), '请选择开店区域（城市/区域）'],
  [!known.cityId || !known.districtId, '请选择完整的开店区域（城市与区县）'],
  [!form.staticPlateType, '请选择收款码牌类型'],
  [known.regionAgentStatus === 'loading', '正在查询该区域代理信息，请稍候'],
  [known.regionAgentStatus === 'error', '无法获取该区域代理信息，请稍后重试或重新选择区域'],
  [isAgentCodeOpen(form, known), '已填写代理商识别码，请先点「验证」确认，或清空后再继续'],
  [!known.hasReferrer && Boolean(form.employeeId) && !form.businessName, '请先查询并确认达人信息'],
];

const isAgentCodeOpen = ({ agentInviteCode, boundAgentUuid }: MerchantApplyFormData, known: Known) =>
  known.regionAgentStatus === 'no' && !isBlank(agentInviteCode) && isBlank(boundAgentUuid);

const shopChecks = (form: MerchantApplyFormData, known: Known): Check[] => {
  const { primaryId, ids } = form.shopCategories;
  return [
    [isBlank(form.shopName) || isBlank(form.shopAddress), '请填写店铺名称和地址'],
    [ids.length === 0, '请至少选择一个店铺分类'],
    [ids.length > 5, '最多选择5个店铺分类'],
    [primaryId === null || !ids.includes(primaryId), '请指定一个主营分类'],
    [form.storefrontPhotos.length < 1, '请至少上传1张门头照'],
    [form.cashierPhotos.length < 1, '请至少上传1张收银台照片'],
    [form.interiorPhotos.length < 2, '请至少上传2张店内照片'],
    [!form.legalRepresentativeStorePhoto, '请上传法人代表与门店的合照（拍照时门头LOGO和法人脸需清晰）'],
    ...categoryChecks(known),
    [known.isCatering === true && !form.foodLicense, '餐饮行业需要上传食品经营许可证'],
  ];
};

/** Whoever applies for somebody else shows a letter that allows it. */
export function needsAuthorizationLetter(
  { businessLicenseLegalRepresentative, ocrLegalPersonName }: MerchantApplyFormData,
  holder: Holder | undefined,
): boolean {
  const onLicence = normalizeNameForCompare(businessLicenseLegalRepresentative || ocrLegalPersonName);
  const applicant = normalizeNameForCompare(holder?.realName);
  return onLicence !== '' && applicant !== '' && onLicence !== applicant;
}

const paperChecks = (form: MerchantApplyFormData, known: Known): Check[] => {
  const { holder, qualifications = [] } = known;
  const requirement = form.mcc?.special_qualification;
  const missing = qualifications.find((each) => each.is_required === 1 && !qualificationPhoto(form, each));
  return [
    [isBlank(form.subjectName), '请填写主体名称'],
    [!form.subjectType, '请选择主体类型'],
    [!form.businessLicense || !form.businessLicenseUrl, '请填写营业执照号并上传营业执照'],
    [!form.businessLicenseValidFrom, '请选择营业执照注册日期'],
    [!form.businessLicenseValidTo, '请选择营业执照到期日期或选择「长期」'],
    [isBlank(form.businessLicenseRegisteredAddress), '请填写营业执照注册地址'],
    [isBlank(form.businessLicenseBusinessScope), '请填写营业范围'],
    [isBlank(form.businessLicenseLegalRepresentative), '请填写营业执照法人代表'],
    ...holderChecks(holder),
    [
      !form.legalIdFrontUrl || !form.legalIdBackUrl || !form.legalIdHandheldUrl,
      '请上传法人身份证正面、反面及手持身份证照',
    ],
    [!form.legalIdValidFrom || !form.legalIdValidTo, '请填写证件有效期'],
    [isBlank(form.legalRepresentativeIdCard), '请填写法人身份证号（必填）'],
    [
      !isValidChineseIdCardNumberForApply(form.legalRepresentativeIdCard),
      '法人身份证号格式不正确（18 位末位可为数字或 X，或 15 位老证号）',
    ],
    letterCheck(form, known),
    [!form.mcc, '请选择经营类目（一级、二级、三级）'],
    [Boolean(requirement) && form.mccQualificationUploads.length === 0, `所选经营类目需上传资质证明：${requirement}`],
    ...categoryChecks(known),
    [missing !== undefined, `请上传${missing?.license_name}`],
    [isBlank(form.adminName), '请填写管理员姓名'],
    [!/^1\d{10}$/.test(form.adminPhone), '请填写正确的管理员手机号'],
    [form.adminPhoneCode.trim().length !== 6, '请填写6位管理员手机号验证码'],
    [isBlank(form.contactEmail), '请填写管理员邮箱'],
    [!isEmailAddress(form.contactEmail), '请输入正确的邮箱格式'],
    [form.contactEmailCode.trim().length !== 6, '请填写6位邮箱验证码'],
  ];
};

const letterCheck = (form: MerchantApplyFormData, { holder }: Known): Check => [
  needsAuthorizationLetter(form, holder) && !form.authorizationLetterUrl,
  '营业执照法人代表与当前账号姓名不一致，请上传授权书（必填）',
];

const holderChecks = (holder: Holder | undefined): Check[] => [
  [!holder, '正在获取实名认证信息，请稍候...'],
  [!holder?.realName || !holder.idCard, '法人信息获取失败，请先完成实名认证'],
];

const accountChecks = (form: MerchantApplyFormData): Check[] =>
  form.settlementMethod === 'corporate'
    ? [
        [form.bankCard.replace(/\s/g, '').length < 8, '选择「对公账户结算」时，请填写对公银行卡号'],
        [isBlank(form.corporateSettlementBankName), '请填写或选择对公开户银行（总行）'],
        [isBlank(form.corporateSettlementBankCode), '请通过搜索选择对公开户银行（总行），不可仅手填银行名称'],
        [
          !isCnapsPairComplete(form.corporateCnapsCode, form.corporateCnapsName),
          '请搜索选择对公开户支行，或手填联行号与支行名称',
        ],
        [!form.corporateOpenPermitUrl, '选择对公账户结算时，请上传开户许可证或基本存款账户信息照片'],
      ]
    : [
        [!/^\d{16,19}$/.test(form.legalRepresentativeBankCard.replace(/\D/g, '')), '请填写法人代表银行卡号（16-19位）'],
        [isBlank(form.settlementBankName), '请填写或选择法人银行卡开户银行（总行）'],
        [isBlank(form.settlementBankCode), '请通过搜索选择法人银行卡开户银行（总行），不可仅手填银行名称'],
        [!isCnapsPairComplete(form.cnapsCode, form.cnapsName), '请搜索选择法人卡开户支行，或手填联行号与支行名称'],
        [
          !form.settlementBankCardFrontUrl || !form.settlementBankCardBackUrl,
          '选择法人代表个人银行卡结算时，请上传结算银行卡正面与反面照片（连连进件 settle_materials 必填）',
        ],
        [
          isBlank(form.businessLicenseLegalRepresentative) || isBlank(form.legalRepresentativeIdCard),
          '请先完善第三步证照资料中的法人代表姓名与身份证号',
        ],
      ];

export const isIndividual = ({ subjectType }: MerchantApplyFormData) => subjectType === 'SUBJECT_TYPE_INDIVIDUAL';

/** Of small businesses no licence names a capital. */
export const capitalChecks = (form: MerchantApplyFormData): Check[] => {
  const capital = capitalOf(form.registeredCapital);
  return isIndividual(form)
    ? [
        [
          !isBlank(form.registeredCapital) && !(capital !== undefined && capital >= 0),
          '注册资本须为不小于 0 的数字（单位：万元）；个体户可不填，将按 0 提交',
        ],
      ]
    : [
        [isBlank(form.registeredCapital), '请填写注册资本（单位：万元，与营业执照一致，连连进件必填）'],
        [!(capital && capital > 0), '注册资本须为大于 0 的数字（单位：万元）'],
      ];
};

/** A draft may open at the end, past all earlier steps. */
const submissionChecks = (form: MerchantApplyFormData, known: Known): Check[] => {
  const capital = capitalOf(form.registeredCapital);
  const isCorporate = form.settlementMethod === 'corporate';
  return [
    [isAgentCodeOpen(form, known), '已填写代理商识别码但未验证，请先点「验证」或清空后提交'],
    [known.hasReferrer === undefined, '正在获取您的推荐人信息，请稍候重试'],
    ...holderChecks(known.holder),
    letterCheck(form, known),
    ...categoryChecks(known),
    [
      capital === undefined && !(isIndividual(form) && isBlank(form.registeredCapital)),
      '请返回「结算信息」步骤填写注册资本（万元）',
    ],
    [isIndividual(form) && capital !== undefined && capital < 0, '注册资本不能为负数'],
    [
      !isIndividual(form) && capital !== undefined && capital <= 0,
      '请返回「结算信息」步骤填写大于 0 的注册资本（万元）',
    ],
    [isCorporate && !form.corporateOpenPermitUrl, '请返回「结算信息」步骤上传对公开户许可证或基本存款账户信息照片'],
    [
      !isCorporate && (!form.settlementBankCardFrontUrl || !form.settlementBankCardBackUrl),
      '请返回「结算信息」步骤上传结算银行卡正面与反面照片',
    ],
  ];
};

const STEPS: Record<number, (form: MerchantApplyFormData, known: Known) => Check[]> = {
  1: regionChecks,
  2: shopChecks,
  3: paperChecks,
  4: accountChecks,
};

const firstWrong = (checks: Check[]) => checks.find(([isWrong]) => isWrong)?.[1];

/** The first thing that keeps people from the next step. */
export const stepProblem = (form: MerchantApplyFormData, known: Known): string | undefined =>
  firstWrong(STEPS[form.step]?.(form, known) ?? []);

export const capitalProblem = (form: MerchantApplyFormData) => firstWrong(capitalChecks(form));

export const submissionProblem = (form: MerchantApplyFormData, known: Known) =>
  firstWrong(submissionChecks(form, known));
