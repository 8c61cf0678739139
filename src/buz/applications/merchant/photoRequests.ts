/*
 * Defines the upload folder, dialog text and size limit for each photo of the merchant form. Fixed
 * photos are looked up by form field in two tables, while licences that depend on the shop's
 * category get their request from the two functions at the end. All of them go through
 * `photoRequest`, which adds the common folder prefix and the closing question.
 */
import type { PhotoRequest } from '../../../hooks/usePhotoUploads';
import type { MerchantApplyFormData } from './merchantForm';

/**
 * The limit is 2 MB unless `options` replaces it, as the business licence does with 5 MB.
 */
const MEGABYTE = 1024 * 1024;

/**
 * `photoRequest` appends this after a blank line. Requests that pass their own `text` in `options`
 * replace the whole text, so they must add it themselves.
 */
const CHOOSE_SOURCE = '请选择图片来源：';

/** Describes a photo for `uploads.upload`: its folder on the server, and the dialog that asks for camera or album. */
const photoRequest = (scope: string, title: string, text: string, options?: Partial<PhotoRequest>): PhotoRequest => ({
  scope: `merchant-apply-${scope}`,
  title,
  text: `${text}\n\n${CHOOSE_SOURCE}`,
  maxSizeBytes: 2 * MEGABYTE,
  ...options,
});

/**
 * `satisfies` checks that the keys are form fields but keeps their exact names, which
 * `ShopPhotosField` needs for the type of `name`.
 */
export const PHOTO_LIST_REQUESTS = {
  storefrontPhotos: photoRequest(
    'storefront',
    '上传门头照',
    '用途说明：门头照用于审核店铺门面，便于平台核实店铺真实存在。请上传能清晰展示店铺门头、招牌的照片。',
  ),
  cashierPhotos: photoRequest(
    'cashier',
    '上传收银台照片',
    '用途说明：收银台照片用于审核店铺经营环境，便于平台核实收银区域。请上传收银台清晰照片。',
  ),
  interiorPhotos: photoRequest(
    'interior',
    '上传店内照片',
    '用途说明：店内照片用于审核店铺内部环境，便于平台核实经营场景。请上传店内场景清晰照片（2-3张）。',
  ),
} satisfies Partial<Record<keyof MerchantApplyFormData, PhotoRequest>>;

/** Photos of single documents. The keys are the form fields that store their URLs. */
export const PHOTO_REQUESTS = {
  certifiedPromoterDeclarationUrl: photoRequest(
    'certified-declaration',
    '上传认证达人入驻店铺申明截图',
    '根据平台要求，认证达人入驻店铺需上传《认证达人入驻店铺申明》签字截图。请先查看范本再拍照或从相册选择上传。',
  ),
  legalRepresentativeStorePhoto: photoRequest(
    'legal-rep-store',
    '上传法人代表与门店合照',
    '请上传一张法人代表与门店的合照。拍照时门头LOGO和法人脸必须清晰可见。',
  ),
  foodLicense: photoRequest(
    'food-license',
    '上传食品经营许可证',
    '用途说明：食品经营许可证用于餐饮行业资质审核，仅限图片。请上传许可证清晰照片。',
  ),
  businessLicenseUrl: photoRequest(
    'business-license',
    '上传营业执照',
    '用途说明：营业执照用于审核店铺合法经营资质，仅限图片。请上传营业执照清晰照片。',
    { maxSizeBytes: 5 * MEGABYTE, maxSizeLabel: '营业执照' },
  ),
  legalIdFrontUrl: photoRequest('legal-id-front', '上传法人身份证正面', '用于连连进件审核，请上传证件人像面清晰照片。'),
  legalIdBackUrl: photoRequest('legal-id-back', '上传法人身份证反面', '用于连连进件审核，请上传证件国徽面清晰照片。'),
  legalIdHandheldUrl: photoRequest(
    'legal-id-handheld',
    '上传手持身份证照',
    '法人手持身份证正面照片，需清晰展示人脸与证件信息。',
  ),
  authorizationLetterUrl: photoRequest('authorization-letter', '上传授权书', '', {
    text: `营业执照法人代表与当前账号姓名不一致时，需上传法人代表授权书截图（必填）。${CHOOSE_SOURCE}`,
  }),
  settlementBankCardFrontUrl: photoRequest(
    'settlement-bank-card-front',
    '上传结算银行卡正面',
    '选择法人代表个人银行卡结算时，连连要求上传进件结算卡正面（卡号面）。',
  ),
  settlementBankCardBackUrl: photoRequest(
    'settlement-bank-card-back',
    '上传结算银行卡反面',
    '选择法人代表个人银行卡结算时，连连要求上传进件结算卡反面。',
  ),
  corporateOpenPermitUrl: photoRequest('corporate-open-permit', '上传开户许可证', '', {
    text: `选择对公账户结算时，须上传开户许可证或银行盖章的基本存款账户信息材料照片。${CHOOSE_SOURCE}`,
  }),
} satisfies Partial<Record<keyof MerchantApplyFormData, PhotoRequest>>;

/**
 * `count` only appears in the dialog's text; the caller has to enforce the limit.
 */
export const createMccPhotoRequest = (requirement: string, count: number): PhotoRequest =>
  photoRequest(
    'mcc-qualification',
    '上传资质证明',
    `资质要求：${requirement}\n\n请上传符合要求的资质证明图片，可多张（最多 ${count} 张）。`,
  );

/**
 * The id keeps each licence in its own folder, such as merchant-apply-qualification-62. A null or
 * empty `template` leaves out the whole paragraph about the sample.
 */
export const createQualificationPhotoRequest = (id: number, name: string, template?: string | null): PhotoRequest =>
  photoRequest(
    `qualification-${id}`,
    `上传${name}`,
    `用途说明：${name}用于特殊行业资质审核。${template ? `\n\n范本说明：${template}` : ''}`,
  );
