/*
 * Fills the application list with past requests of the demo users and one that still waits for
 * review. Each past request is added first and then reviewed with a date in the past, which also
 * gives approved users their merchant or agent role. Two helpers build full forms for a hotel and
 * for an agency, while the simpler applications have an empty form. The demo users must exist
 * before this runs, because they are looked up by uuid.
 */
import { daysAgo } from '../core/dates';
import type { LocalServer } from '../core/LocalServer';
import { findCityByName } from '../location/divisions';
import { documentPhotoUrl, shopPhotoUrl } from '../pictures/urls';
import { Applications, type ApplicantRole } from './Applications';

/** Adds approved, rejected and pending applications of the demo users. */
export function addDemoData(server: LocalServer): void {
  const applications = server.getState(Applications);
  // `days` is how long ago the review took place, and the application is dated two days before it.
  // With 540, the user applied 542 days ago and got the answer 540 days ago. Without a `reason`,
  // the application is approved.
  const addApplication = (
    uuid: string,
    role: ApplicantRole,
    name: string,
    days: number,
    reason?: string,
    form = {},
  ) => {
    const user = server.users.findByUuid(uuid)!;
    // `add` always starts with the status `pending`, which `review` requires: it ignores
    // applications in any other state.
    const application = applications.add({ role, user, name, form, at: daysAgo(days + 2, '10:12:00') });
    // The date must be passed on, since `review` would otherwise record the current time. An
    // approval also sets `isMerchant` or `isAgent` on the user.
    applications.review(application, reason, daysAgo(days, '15:40:00'));
  };
  addApplication('person-chen', 'merchant', '老黔贵酸汤鱼馆', 540);
  addApplication('person-lin', 'merchant', '晓雨的面馆', 3, '营业执照照片不清晰，请重新上传');
  // The explicit `undefined` stands in the place of the reason, so this one is approved. It makes
  // the user an agent, and the agent status endpoint then returns this company name.
  addApplication(
    'person-zhou',
    'agent',
    AGENCY,
    690,
    undefined,
    agencyApplication('周敏', '520103198807142621', '观山湖区'),
  );
  // The complete form stays on the application after the rejection.
  addApplication('person-azhe', 'merchant', HOTEL, 6, '门头照与店铺名称不符，请重新拍摄后提交', hotelApplication());
  // The same user also has a rejected request for the other role. `findByUser` filters by role, so
  // the two don't affect each other.
  addApplication(
    'person-azhe',
    'agent',
    AGENCY,
    2,
    '授权书未盖章，请重新上传',
    agencyApplication('许佳宁', '52011519940307252X', '花溪区'),
  );

  // This user isn't one of those looked up by uuid, so it is created here. The application is
  // added directly, because `addApplication` would review it at once. With an empty form, the
  // agent's shop list falls back to the agent's own district as the region.
  const user = server.users.add({ profile: { phone: '13608510020', nickname: '吴桂兰' } });
  applications.add({ role: 'merchant', user, name: '花果园丝娃娃', form: {}, at: daysAgo(1, '16:05:00') });
}

/**
 * Used for the application, the form and the photos, so that the names agree.
 */
const HOTEL = '阿哲的山居民宿';

/** Returns a complete merchant application, including the licences that a hotel needs. */
function hotelApplication() {
  // Both lookups must succeed, as the form copies ids and coordinates from their results.
  const city = findCityByName('贵阳市')!;
  const district = city.districts.find(({ name }) => name === '花溪区')!;
  // Returns the photo addresses as JSON text, not as an array. The first photo carries the plain
  // shop name and later ones add their index, so two interior photos get different names.
  const photos = (...rooms: Parameters<typeof shopPhotoUrl>[0][]) =>
    JSON.stringify(rooms.map((room, index) => shopPhotoUrl(room, index === 0 ? HOTEL : `${HOTEL}${index}`)));
  // The values have to fit together. Category 6 asks for the two licences listed in
  // `special_licenses`, and `mcc_id` 201 is the hotel entry of `mccTree`, which needs the first of
  // them. The settlement method isn't `corporate`, so `add` creates no bank transfer to verify.
  return {
    static_plate_type: 'cloud_speaker',
    shop_name: HOTEL,
    shop_type: JSON.stringify({ primaryId: 602, ids: [6, 602] }),
    shop_address: '贵州省贵阳市花溪区青岩镇南街18号',
    shop_province: city.province,
    shop_city: city.name,
    shop_district: district.name,
    shop_city_id: city.id,
    shop_district_id: district.id,
    shop_latitude: district.latitude,
    shop_longitude: district.longitude,
    storefront_photos: photos('storefront'),
    cashier_photos: photos('counter'),
    interior_photos: photos('interior', 'interior'),
    legal_representative_store_photo: shopPhotoUrl('storefront', HOTEL),
    subject_name: '贵阳青岩山居住宿服务有限公司',
    business_license_no: '91520111MA6J4K7P2X',
    business_license_url: documentPhotoUrl('licence'),
    business_license_valid_from: '2021-05-12',
    business_license_valid_to: '长期',
    business_license_registered_address: '贵州省贵阳市花溪区青岩镇南街18号',
    business_license_business_scope: '住宿服务；餐饮服务；旅游咨询。',
    business_license_legal_representative: '周哲',
    legal_representative_id_card: '520115199302071131',
    subject_type: 'SUBJECT_TYPE_ENTERPRISE',
    legal_id_front_url: documentPhotoUrl('id-front'),
    legal_id_back_url: documentPhotoUrl('id-back'),
    legal_id_valid_from: '2018-07-01',
    legal_id_valid_to: '2099-12-31',
    legal_id_handheld_url: documentPhotoUrl('id-front'),
    legal_person_name: '周哲',
    legal_person_id_card: '520115199302071131',
    special_licenses: JSON.stringify([
      { 执照名称: '特种行业许可证', 图片: documentPhotoUrl('permit') },
      { 执照名称: '消防安全检查合格证', 图片: documentPhotoUrl('licence') },
    ]),
    mcc_id: 201,
    admin_name: '周哲',
    admin_phone: '13800000004',
    contact_email: 'azhe@example.com',
    settlement_method: 'legal_person',
    legal_representative_bank_card: '6228480012345676021',
    settlement_bank_name: '山城银行',
    settlement_bank_code: '03120000',
    cnaps_code: '313701098010',
    cnaps_name: '山城银行贵阳花溪支行',
    settlement_bank_card_front_url: documentPhotoUrl('card-front'),
    settlement_bank_card_back_url: documentPhotoUrl('card-back'),
    registered_capital: 50,
    real_pay_capital: 20,
  };
}

/**
 * Both agent applications use this company, as the application's name and as the form's
 * `subject_name`.
 */
const AGENCY = '贵阳云栖商务服务有限公司';

/** Returns a complete agent application for one district, with this person as the company's legal representative. */
function agencyApplication(representative: string, idCard: string, districtName: string) {
  const city = findCityByName('贵阳市')!;
  // The name must match a district of the city exactly, since the form reads the result's id and
  // name without a check.
  const district = city.districts.find(({ name }) => name === districtName)!;
  // Agents send `settlement_account_type` where merchants send `settlement_method`. Here, too, the
  // value isn't `corporate`, so no transfer is needed.
  return {
    email: 'agency@example.com',
    region_city: city.name,
    region_district: district.name,
    region_city_id: city.id,
    region_district_id: district.id,
    subject_name: AGENCY,
    subject_type: 'SUBJECT_TYPE_ENTERPRISE',
    business_license_no: '91520115MA6GY3C81B',
    business_license_url: documentPhotoUrl('licence'),
    business_license_valid_from: '2018-04-16',
    business_license_valid_to: '长期',
    business_license_registered_address: '贵州省贵阳市观山湖区林城东路8号',
    business_license_business_scope: '商务信息咨询；市场营销策划；企业管理服务。',
    business_license_legal_representative: representative,
    legal_person_name: representative,
    legal_person_id_card: idCard,
    legal_id_front_url: documentPhotoUrl('id-front'),
    legal_id_back_url: documentPhotoUrl('id-back'),
    legal_id_valid_from: '2017-09-01',
    legal_id_valid_to: '2099-12-31',
    authorization_letter_url: documentPhotoUrl('permit'),
    settlement_account_type: 'legal_person',
    bank_account: '6228480012345676021',
    bank_name: '山城银行',
    cnaps_code: '313701098010',
    cnaps_name: '山城银行贵阳观山湖支行',
  };
}
