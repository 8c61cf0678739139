import type { MerchantApplication, SpecialLicense } from '../../../api/account/merchantApplication';
import type { CategoryQualification } from '../../../api/mall/categories';
import { isBranchPrcptcdCode } from '../../../services/wallet/branchCodes';
import type { RegionIds } from '../common/openRegions';
import { FOOD_LICENSE } from './applicationRecord';
import type { MerchantApplyFormData } from './merchantForm';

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

/** "1,000", "１００万" and "123.4567" as numbers; nothing where none stands at the beginning. */
export function capitalOf(text: string): number | undefined {
  const plain = text.normalize('NFKC').replace(/[\s,]/g, '');
  const number = Number.parseFloat(plain);
  return Number.isFinite(number) ? number : undefined;
}

/** The proof that a category asks for: uploaded now, or sent with an earlier application. */
export const qualificationPhoto = (
  { qualificationUploads, sentLicenses }: Pick<MerchantApplyFormData, 'qualificationUploads' | 'sentLicenses'>,
  { id, license_name }: Pick<CategoryQualification, 'id' | 'license_name'>,
): string => qualificationUploads[id] || sentLicenses[license_name] || '';

const given = (text: string) => text.trim() || null;
const withoutBlanks = (text: string) => text.replace(/\s/g, '');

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
  const isCorporate = form.settlementMethod === 'corporate';
  const personal = (text: string) => (isCorporate ? null : given(text));
  const corporate = (text: string) => (isCorporate ? given(text) : null);
  const branchCode = (code: string) => (isBranchPrcptcdCode(code) ? code : '');
  return {
    // People who were brought by somebody are asked for no talent.
    employee_id: hasReferrer ? null : given(form.employeeId),
    recommender_uuid: hasReferrer ? null : given(form.recommenderUuid),
    static_plate_type: given(form.staticPlateType),
    bound_agent_uuid: given(form.boundAgentUuid),
    certified_promoter_declaration_url: given(form.certifiedPromoterDeclarationUrl),
    shop_name: form.shopName,
    shop_type: JSON.stringify(form.shopCategories),
    shop_address: form.shopAddress,
    shop_province: given(form.shopProvince),
    shop_city: given(form.shopCity),
    shop_district: given(form.shopDistrict),
    shop_city_id: cityId,
    shop_district_id: districtId,
    shop_latitude: form.shopLatitude || null,
    shop_longitude: form.shopLongitude || null,
    storefront_photos: JSON.stringify(form.storefrontPhotos),
    cashier_photos: JSON.stringify(form.cashierPhotos),
    interior_photos: JSON.stringify(form.interiorPhotos),
    legal_representative_store_photo: given(form.legalRepresentativeStorePhoto),
    subject_name: given(form.subjectName),
    business_license_no: form.businessLicense,
    business_license_url: form.businessLicenseUrl,
    business_license_valid_from: given(form.businessLicenseValidFrom),
    business_license_valid_to: given(form.businessLicenseValidTo),
    business_license_registered_address: given(form.businessLicenseRegisteredAddress),
    business_license_business_scope: given(form.businessLicenseBusinessScope),
    business_license_legal_representative: given(form.businessLicenseLegalRepresentative),
    legal_representative_id_card: withoutBlanks(form.legalRepresentativeIdCard).toUpperCase(),
    subject_type: given(form.subjectType),
    legal_id_front_url: given(form.legalIdFrontUrl),
    legal_id_back_url: given(form.legalIdBackUrl),
    legal_id_valid_from: given(form.legalIdValidFrom),
    legal_id_valid_to: given(form.legalIdValidTo),
    legal_id_handheld_url: given(form.legalIdHandheldUrl),
    authorization_letter_url: given(form.authorizationLetterUrl),
    legal_person_name: holder.realName,
    legal_person_id_card: holder.idCard,
    special_licenses: JSON.stringify(licensesOf(form, facts)),
    mcc_id: form.mcc?.id ?? null,
    admin_name: given(form.adminName),
    admin_phone: given(form.adminPhone.replace(/\D/g, '')),
    contact_email: given(form.contactEmail),
    bank_card: corporate(withoutBlanks(form.bankCard)),
    legal_representative_bank_card: personal(form.legalRepresentativeBankCard.replace(/\D/g, '')),
    wechat_chnl_no: null,
    wechat_chnl_name: null,
    alipay_chnl_no: null,
    alipay_chnl_name: null,
    settlement_method: form.settlementMethod,
    settlement_bank_code: personal(form.settlementBankCode),
    settlement_bank_name: personal(form.settlementBankName),
    cnaps_code: personal(branchCode(form.cnapsCode)),
    cnaps_name: personal(form.cnapsName),
    corporate_settlement_bank_name: corporate(form.corporateSettlementBankName),
    corporate_settlement_bank_code: corporate(form.corporateSettlementBankCode),
    corporate_cnaps_code: corporate(branchCode(form.corporateCnapsCode)),
    corporate_cnaps_name: corporate(form.corporateCnapsName),
    corporate_open_permit_url: corporate(form.corporateOpenPermitUrl),
    settlement_bank_card_front_url: personal(form.settlementBankCardFrontUrl),
    settlement_bank_card_back_url: personal(form.settlementBankCardBackUrl),
    registered_capital: capitalOf(form.registeredCapital) ?? 0,
    real_pay_capital: capitalOf(form.realPayCapital) || null,
  };
}
