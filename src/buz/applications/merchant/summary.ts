import type { MerchantApplicationRecord } from '../../../api/account/merchantApplication';
import { parseIfJson, readText } from '../../../api/core/fields';
import type { Section } from '../common/Facts';
import { dayOf } from '../common/moments';
import { subjectTypeName } from '../common/papers/subjectTypes';
import { branchName, keptBranch, summaryOf, UPLOADED } from '../common/summary';
import { qualificationPhoto } from './applicationBody';
import { bankOf, specialLicenses, subjectTypeOf } from './applicationRecord';
import { getCategoryById } from './categoryChoice';
import { isIndividual } from './checks';
import { FIELDS, getStaticPlateTypeLabel } from './fields';
import type { MerchantApplyFormData } from './merchantForm';
import type { KnownFacts } from './useKnown';

const methodName = (method: unknown) => (method === 'corporate' ? '对公账户结算' : '法人代表个人银行卡结算');

const regionName = (city: unknown, district: unknown) =>
  [city, district].map(readText).filter(Boolean).join(' / ') || '未选择';

const categoryNames = ({ shopCategories: { primaryId, ids }, shopType }: MerchantApplyFormData, known: KnownFacts) =>
  ids
    .map((id) => {
      const name = getCategoryById(known.answers.categories.data, id)?.cate_name ?? id;
      return id === primaryId ? `${name}（主营）` : name;
    })
    .join('、') ||
  shopType ||
  '未选择';

/** What is about to be sent, in the order of the form. */
export function formSections(form: MerchantApplyFormData, known: KnownFacts): Section[] {
  const { fact, given, documents } = summaryOf(FIELDS, (name) => form[name]);
  const { holder, isCatering, qualifications = [] } = known;
  const photos = (name: 'storefrontPhotos' | 'cashierPhotos' | 'interiorPhotos') =>
    fact(name, { note: `已上传 ${form[name].length} 张`, isUploaded: form[name].length > 0 });
  const licenses = qualifications
    .map((each) => ({ label: each.license_name, uri: qualificationPhoto(form, each) }))
    .filter(({ uri }) => uri);
  return [
    {
      title: '一、选择达人',
      facts: [
        { label: FIELDS.businessName.label, value: known.hasReferrer ? '' : form.businessName },
        { label: FIELDS.staticPlateType.label, value: getStaticPlateTypeLabel(form.staticPlateType) },
        given('certifiedPromoterDeclarationUrl', UPLOADED),
      ],
    },
    {
      title: '二、店铺信息',
      facts: [
        fact('shopName', { isName: true }),
        { label: FIELDS.shopCategories.label, value: categoryNames(form, known) },
        fact('shopAddress'),
        { label: '开店区域：', value: regionName(form.shopCity, form.shopDistrict) },
        photos('storefrontPhotos'),
        photos('cashierPhotos'),
        photos('interiorPhotos'),
        given('legalRepresentativeStorePhoto', UPLOADED),
        isCatering && given('foodLicense', UPLOADED),
        qualifications.length > 0 &&
          (licenses.length > 0
            ? { label: '特殊行业资质：', photos: licenses }
            : { label: '特殊行业资质：', value: '' }),
      ],
    },
    {
      title: '三、证照资料',
      facts: [
        fact('subjectName'),
        { label: FIELDS.subjectType.label, value: subjectTypeName(form.subjectType) },
        fact('businessLicense'),
        fact('businessLicenseUrl', UPLOADED),
        fact('businessLicenseValidFrom'),
        fact('businessLicenseValidTo'),
        fact('businessLicenseRegisteredAddress'),
        fact('businessLicenseBusinessScope', { lines: 3 }),
        fact('businessLicenseLegalRepresentative'),
        fact('legalRepresentativeIdCard'),
        documents(['legalIdFrontUrl', 'legalIdBackUrl']),
        {
          label: '证件有效期：',
          value: form.legalIdValidFrom && form.legalIdValidTo && `${form.legalIdValidFrom} 至 ${form.legalIdValidTo}`,
        },
        fact('legalIdHandheldUrl'),
        { label: '当前账号姓名：', value: holder?.realName },
        { label: '当前账号身份证号：', value: holder?.idCard },
        given('authorizationLetterUrl', UPLOADED),
        fact('adminName'),
        fact('adminPhone'),
        fact('contactEmail'),
      ],
    },
    {
      title: '四、结算信息',
      facts: [
        { label: FIELDS.settlementMethod.label, value: methodName(form.settlementMethod), isName: true },
        fact('subjectName', { label: '公账名称：' }),
        fact('businessLicenseLegalRepresentative', { label: '法人代表姓名：' }),
        ...(form.settlementMethod === 'corporate'
          ? [
              fact('bankCard', { isName: true }),
              fact('corporateSettlementBankName'),
              { label: '对公支行（联行号）：', value: branchName(form.corporateCnapsName, form.corporateCnapsCode) },
              given('corporateOpenPermitUrl', UPLOADED),
            ]
          : [
              fact('legalRepresentativeBankCard', { isName: true }),
              { label: '法人银行卡支行（联行号）：', value: branchName(form.cnapsName, form.cnapsCode) },
              documents(['settlementBankCardFrontUrl', 'settlementBankCardBackUrl'], UPLOADED),
            ]),
        {
          label: FIELDS.registeredCapital.label,
          value: form.registeredCapital.trim() || (isIndividual(form) ? '0（个体户默认）' : ''),
        },
        given('realPayCapital'),
      ],
    },
  ];
}

/** The ids as they are kept: the mall's names may have changed since. */
export function formatShopTypeSummary(shopType: unknown): string {
  const { primaryId, ids } = (parseIfJson(shopType) ?? {}) as { primaryId?: unknown; ids?: unknown };
  const chosen = (Array.isArray(ids) ? ids : []).map(readText).filter(Boolean);
  return [
    readText(primaryId) && `主营分类 ID：${readText(primaryId)}`,
    chosen.length > 0 && `已选分类 ID：${chosen.join('、')}`,
  ]
    .filter(Boolean)
    .join('；');
}

/** What the platform has kept of an application, in the order of its form. */
export function recordSections(record: MerchantApplicationRecord): Section[] {
  const { fact, given, documents } = summaryOf(FIELDS, (name) => {
    const { at, look } = FIELDS[name];
    const kept = at && record[at];
    return look === 'day' || look === 'lastDay' ? dayOf(kept) : kept;
  });
  const { mcc_info: mcc } = record;
  const photos = (name: 'storefrontPhotos' | 'cashierPhotos' | 'interiorPhotos') =>
    given(name, { note: `共 ${FIELDS[name].read(record[FIELDS[name].at]).length} 张` });
  const special = readText(mcc?.special_qualification);
  const licenses = specialLicenses(record.special_licenses);
  const categories = formatShopTypeSummary(record.shop_type);
  const point = [record.shop_latitude, record.shop_longitude].map(readText);
  const validity = [record.legal_id_valid_from, record.legal_id_valid_to];
  return [
    {
      title: '一、选择达人',
      facts: [
        {
          label: '推荐人：',
          value: readText(record.recommender_nickname) || (record.recommender_uuid ? '已关联' : '未填写'),
        },
        given('employeeId'),
        Boolean(readText(record.business_name)) && { label: '商务名称：', value: record.business_name },
        { label: FIELDS.staticPlateType.label, value: getStaticPlateTypeLabel(record.static_plate_type) },
        given('boundAgentUuid'),
        given('certifiedPromoterDeclarationUrl'),
      ],
    },
    {
      title: '二、店铺信息',
      facts: [
        fact('shopName', { isName: true }),
        categories !== '' && { label: FIELDS.shopCategories.label, value: categories },
        fact('shopAddress'),
        { label: '开店区域：', value: regionName(record.shop_city, record.shop_district) },
        point.every(Boolean) && { label: '门店坐标：', value: point.join('，') },
        photos('storefrontPhotos'),
        photos('cashierPhotos'),
        photos('interiorPhotos'),
        given('legalRepresentativeStorePhoto', { note: '已上传' }),
      ],
    },
    {
      title: '三、证照资料',
      facts: [
        fact('subjectName'),
        { label: '公司类型：', value: subjectTypeName(subjectTypeOf(record)) },
        Boolean(mcc) && {
          label: '经营类目：',
          value: [mcc?.level1, mcc?.level2, mcc?.level3].filter(Boolean).join(' / '),
        },
        Boolean(mcc?.mcc_code) && { label: 'MCC 编号：', value: mcc?.mcc_code },
        special !== '' &&
          (special.startsWith('http')
            ? { documents: [{ label: '类目特殊资质：', uri: special }] }
            : { label: '类目特殊资质：', value: special }),
        fact('businessLicense'),
        given('businessLicenseUrl'),
        fact('businessLicenseValidFrom'),
        fact('businessLicenseValidTo'),
        fact('businessLicenseRegisteredAddress', { lines: 3 }),
        fact('businessLicenseBusinessScope', { lines: 5 }),
        {
          label: FIELDS.businessLicenseLegalRepresentative.label,
          value: readText(record.business_license_legal_representative) || record.legal_person_name,
        },
        {
          label: FIELDS.legalRepresentativeIdCard.label,
          value: readText(record.legal_representative_id_card) || record.legal_person_id_card,
        },
        { label: '当前账号姓名：', value: record.legal_person_name },
        { label: '当前账号身份证号：', value: record.legal_person_id_card },
        documents(['legalIdFrontUrl', 'legalIdBackUrl']),
        {
          label: '身份证有效期：',
          value: validity.some((day) => readText(day)) && validity.map(dayOf).join(' 至 '),
        },
        given('legalIdHandheldUrl'),
        given('authorizationLetterUrl'),
        licenses.length > 0 && {
          label: '特殊行业资质：',
          photos: licenses.map(({ name, uri }) => ({ uri, label: name || '资质' })),
        },
        given('contactEmail'),
        given('adminName'),
        given('adminPhone'),
      ],
    },
    {
      title: '四、结算信息',
      facts: [
        { label: FIELDS.settlementMethod.label, value: methodName(record.settlement_method), isName: true },
        ...(record.settlement_method === 'corporate'
          ? [
              fact('bankCard'),
              fact('corporateSettlementBankName'),
              { label: '对公联行号：', value: keptBranch(record.corporate_cnaps_name, record.corporate_cnaps_code) },
              given('corporateOpenPermitUrl', { note: '已上传' }),
            ]
          : [
              // Old records don't say which of the two they name.
              !readText(record.settlement_method) && given('bankCard'),
              fact('legalRepresentativeBankCard'),
              {
                label: FIELDS.settlementBankName.label,
                value: readText(record.settlement_bank_name) || bankOf(record).settlementBankName,
              },
              { label: '法人银行卡联行号：', value: keptBranch(record.cnaps_name, record.cnaps_code) },
              documents(['settlementBankCardFrontUrl', 'settlementBankCardBackUrl'], { note: '已上传' }),
            ]),
        given('registeredCapital'),
        given('realPayCapital'),
      ],
    },
  ];
}
