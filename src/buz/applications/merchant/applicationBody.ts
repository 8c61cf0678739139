import type { MerchantApplication, SpecialLicense } from '../../../api/account/merchantApplication';
import type { CategoryQualification } from '../../../api/mall/categories';
import { toRequestBody } from '../common/fields';
import type { RegionIds } from '../common/serviceRegions';
import { FOOD_LICENSE } from './applicationRecord';
import { FIELDS } from './fields';
import { getSettlementMethodChanges, type MerchantApplyFormData } from './merchantForm';

/** The applicant, as verified by the account's real-name authentication. Never use names from photos or drafts here. */
export interface Holder {
  realName: string;
  idCard: string;
}

interface RequiredData extends RegionIds {
  holder: Holder;
  hasReferrer: boolean;
  isCatering: boolean;
  qualifications: CategoryQualification[];
}

/**
 * Returns the photo of a licence that the shop's categories require. It was uploaded now or sent with an earlier
 * application. Returns an empty string if there is none.
 */
export function getQualificationPhotoUrl(
  { qualificationUploads, sentLicenses, foodLicense }: MerchantApplyFormData,
  { id, license_name }: Pick<CategoryQualification, 'id' | 'license_name'>,
): string {
  const sentPhoto = sentLicenses[license_name] ?? '';
  // For the food licence, prefer the photo from the step for the shop: it may be newer than the one that was sent
  // earlier.
  return qualificationUploads[id] || (sentPhoto && license_name === FOOD_LICENSE && foodLicense) || sentPhoto;
}

function buildSpecialLicenses(
  form: MerchantApplyFormData,
  { qualifications, isCatering }: RequiredData,
): SpecialLicense[] {
  const requirement = form.mcc?.special_qualification;
  const licenses = [
    ...qualifications
      .toSorted((one, other) => one.id - other.id)
      .map((each) => ({ name: each.license_name, uri: getQualificationPhotoUrl(form, each) })),
    ...(requirement ? form.mccQualificationUploads.map((uri) => ({ name: requirement, uri })) : []),
    ...(isCatering ? [{ name: FOOD_LICENSE, uri: form.foodLicense }] : []),
  ];
  // The payment provider and the mall may require the same licence. Send each photo only once.
  return licenses
    .filter(
      ({ name, uri }, index) => uri && licenses.findIndex((each) => each.name === name && each.uri === uri) === index,
    )
    .map(({ name, uri }) => ({ 执照名称: name, 图片: uri }));
}

export function buildApplicationBody(form: MerchantApplyFormData, facts: RequiredData): MerchantApplication {
  const { holder, hasReferrer, cityId, districtId } = facts;
  return {
    ...toRequestBody(FIELDS, { ...form, ...getSettlementMethodChanges(form.settlementMethod) }),
    // Users with a referrer can't choose a 达人 (a user who recommends shops), so send none.
    ...(hasReferrer && { employee_id: null, recommender_uuid: null }),
    shop_city_id: cityId,
    shop_district_id: districtId,
    legal_person_name: holder.realName,
    legal_person_id_card: holder.idCard,
    special_licenses: JSON.stringify(buildSpecialLicenses(form, facts)),
    mcc_id: form.mcc?.id ?? null,
    wechat_chnl_no: null,
    wechat_chnl_name: null,
    alipay_chnl_no: null,
    alipay_chnl_name: null,
  };
}
