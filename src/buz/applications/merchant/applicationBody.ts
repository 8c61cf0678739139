import type { MerchantApplication, SpecialLicense } from '../../../api/account/merchantApplication';
import type { CategoryQualification } from '../../../api/mall/categories';
import { bodyOf } from '../common/fields';
import type { RegionIds } from '../common/openRegions';
import { FOOD_LICENSE } from './applicationRecord';
import { FIELDS } from './fields';
import { settledBy, type MerchantApplyFormData } from './merchantForm';

/** Who applies: as the platform has verified the account, and never as a photograph or a draft says. */
export interface Holder {
  realName: string;
  idCard: string;
}

interface Facts extends RegionIds {
  holder: Holder;
  hasReferrer: boolean;
  isCatering: boolean;
  qualifications: CategoryQualification[];
}

/** The proof that a category asks for: uploaded now, or sent with an earlier application. */
export function qualificationPhoto(
  { qualificationUploads, sentLicenses, foodLicense }: MerchantApplyFormData,
  { id, license_name }: Pick<CategoryQualification, 'id' | 'license_name'>,
): string {
  const sent = sentLicenses[license_name] ?? '';
  // The shop's own step may have another photograph of it since.
  return qualificationUploads[id] || (sent && license_name === FOOD_LICENSE && foodLicense) || sent;
}

function licensesOf(form: MerchantApplyFormData, { qualifications, isCatering }: Facts): SpecialLicense[] {
  const requirement = form.mcc?.special_qualification;
  const licenses = [
    ...qualifications
      .toSorted((one, other) => one.id - other.id)
      .map((each) => ({ name: each.license_name, uri: qualificationPhoto(form, each) })),
    ...(requirement ? form.mccQualificationUploads.map((uri) => ({ name: requirement, uri })) : []),
    ...(isCatering ? [{ name: FOOD_LICENSE, uri: form.foodLicense }] : []),
  ];
  // The provider and the mall may ask for the same permit.
  return licenses
    .filter(
      ({ name, uri }, index) => uri && licenses.findIndex((each) => each.name === name && each.uri === uri) === index,
    )
    .map(({ name, uri }) => ({ 执照名称: name, 图片: uri }));
}

/** What the platform gets of the form. */
export function applicationOf(form: MerchantApplyFormData, facts: Facts): MerchantApplication {
  const { holder, hasReferrer, cityId, districtId } = facts;
  return {
    ...bodyOf(FIELDS, { ...form, ...settledBy(form.settlementMethod) }),
    // People who were brought by somebody are asked for no talent.
    ...(hasReferrer && { employee_id: null, recommender_uuid: null }),
    shop_city_id: cityId,
    shop_district_id: districtId,
    legal_person_name: holder.realName,
    legal_person_id_card: holder.idCard,
    special_licenses: JSON.stringify(licensesOf(form, facts)),
    mcc_id: form.mcc?.id ?? null,
    wechat_chnl_no: null,
    wechat_chnl_name: null,
    alipay_chnl_no: null,
    alipay_chnl_name: null,
  };
}
