/*
 * Turns a merchant application into titled sections of label and value pairs for reading.
 * `getFormSections` works from the form values before submission, `getRecordSections` from the
 * server's record afterwards. Both hand `createFactBuilders` the shared `FIELDS` table and a
 * function that reads one field, so labels stay the same while the source differs. Facts that need
 * several values, a fallback or a condition are written out by hand, and an entry that does not
 * apply becomes `false` in the list.
 */
import type { MerchantApplicationRecord } from '../../../api/account/merchantApplication';
import { parseIfText, readText } from '../../../api/core/fields';
import { formatDateValue } from '../common/dateValues';
import { getSubjectTypeName } from '../common/documents/subjectTypes';
import type { Section } from '../common/Facts';
import { createFactBuilders, formatBranchIfComplete, formatStoredBranch, UPLOADED } from '../common/summary';
import { getQualificationPhotoUrl } from './applicationBody';
import { getBankFields, getSubjectType, parseSpecialLicenses } from './applicationRecord';
import { getCategoryById } from './categoryChoice';
import { isIndividualBusiness } from './checks';
import { FIELDS, getStaticPlateTypeLabel } from './fields';
import type { MerchantApplyFormData } from './merchantForm';
import type { MerchantApplyData } from './useMerchantApplyData';

/**
 * Any value other than `corporate`, a missing one included, gets the personal card's name. The
 * settlement sections below branch on the same comparison, so the name and the rows under it
 * agree.
 */
const getSettlementMethodName = (method: unknown) =>
  method === 'corporate' ? '对公账户结算' : '法人代表个人银行卡结算';

/**
 * Shows whichever part is known: a city without a district gives just the city, with no trailing
 * slash.
 */
const formatRegion = (city: unknown, district: unknown) =>
  [city, district].map(readText).filter(Boolean).join(' / ') || '未选择';

/**
 * Tries three sources in turn: the chosen ids, then the `shopType` text, then the words for "not
 * chosen". An empty id list joins to an empty string, which is what lets the next source take
 * over. With ids 3 and 31, main category 31 and names A and B, the result is "A、B（主营）".
 */
const formatCategories = (
  { shopCategories: { primaryId, ids }, shopType }: MerchantApplyFormData,
  loaded: MerchantApplyData,
) =>
  ids
    .map((id) => {
      // Shows the id itself while the tree has not loaded or does not hold it, so a chosen
      // category never vanishes from the list.
      const name = getCategoryById(loaded.queries.categories.data, id)?.cate_name ?? id;
      return id === primaryId ? `${name}（主营）` : name;
    })
    .join('、') ||
  shopType ||
  '未选择';

/** Returns the sections of the form, which the user checks before the submission. */
export function getFormSections(form: MerchantApplyFormData, loaded: MerchantApplyData): Section[] {
  const { fact, factIfFilled, documentsFact } = createFactBuilders(FIELDS, (name) => form[name]);
  // Until the qualifications are known they count as an empty list, which leaves their row out
  // instead of showing it as unfilled.
  const { holder, isCatering, qualifications = [] } = loaded;
  // The row is present even with no photos: it then reads "已上传 0 张" and `isUploaded` is false, so
  // the user can notice the gap before submitting.
  const photos = (name: 'storefrontPhotos' | 'cashierPhotos' | 'interiorPhotos') =>
    fact(name, { note: `已上传 ${form[name].length} 张`, isUploaded: form[name].length > 0 });
  // Keeps only qualifications that have a photo. With two required and one uploaded, the section
  // shows that one; with none uploaded, it falls back to a row with an empty value.
  const licenses = qualifications
    .map((each) => ({ label: each.license_name, uri: getQualificationPhotoUrl(form, each) }))
    .filter(({ uri }) => uri);
  // Rows of the third and fourth sections follow the form's own state. The ID card's validity
  // needs both dates, since a single one yields an empty value. Only the account of the chosen
  // settlement method is listed, so values left in the other one do not appear. Blank registered
  // capital is shown as the default of 0 for an individual business and as empty for other
  // subjects.
  return [
    {
      title: '一、选择达人',
      facts: [
        { label: FIELDS.businessName.label, value: loaded.hasReferrer ? '' : form.businessName },
        { label: FIELDS.staticPlateType.label, value: getStaticPlateTypeLabel(form.staticPlateType) },
        factIfFilled('certifiedPromoterDeclarationUrl', UPLOADED),
      ],
    },
    {
      title: '二、店铺信息',
      facts: [
        fact('shopName', { isProminent: true }),
        { label: FIELDS.shopCategories.label, value: formatCategories(form, loaded) },
        fact('shopAddress'),
        { label: '开店区域：', value: formatRegion(form.shopCity, form.shopDistrict) },
        photos('storefrontPhotos'),
        photos('cashierPhotos'),
        photos('interiorPhotos'),
        factIfFilled('legalRepresentativeStorePhoto', UPLOADED),
        isCatering && factIfFilled('foodLicense', UPLOADED),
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
        { label: FIELDS.subjectType.label, value: getSubjectTypeName(form.subjectType) },
        fact('businessLicense'),
        fact('businessLicenseUrl', UPLOADED),
        fact('businessLicenseValidFrom'),
        fact('businessLicenseValidTo'),
        fact('businessLicenseRegisteredAddress'),
        fact('businessLicenseBusinessScope', { lines: 3 }),
        fact('businessLicenseLegalRepresentative'),
        fact('legalRepresentativeIdCard'),
        documentsFact(['legalIdFrontUrl', 'legalIdBackUrl']),
        {
          label: '证件有效期：',
          value: form.legalIdValidFrom && form.legalIdValidTo && `${form.legalIdValidFrom} 至 ${form.legalIdValidTo}`,
        },
        fact('legalIdHandheldUrl'),
        { label: '当前账号姓名：', value: holder?.realName },
        { label: '当前账号身份证号：', value: holder?.idCard },
        factIfFilled('authorizationLetterUrl', UPLOADED),
        fact('adminName'),
        fact('adminPhone'),
        fact('contactEmail'),
      ],
    },
    {
      title: '四、结算信息',
      facts: [
        {
          label: FIELDS.settlementMethod.label,
          value: getSettlementMethodName(form.settlementMethod),
          isProminent: true,
        },
        fact('subjectName', { label: '公账名称：' }),
        fact('businessLicenseLegalRepresentative', { label: '法人代表姓名：' }),
        ...(form.settlementMethod === 'corporate'
          ? [
              fact('bankCard', { isProminent: true }),
              fact('corporateSettlementBankName'),
              {
                label: '对公支行（联行号）：',
                value: formatBranchIfComplete(form.corporateCnapsName, form.corporateCnapsCode),
              },
              factIfFilled('corporateOpenPermitUrl', UPLOADED),
            ]
          : [
              fact('legalRepresentativeBankCard', { isProminent: true }),
              { label: '法人银行卡支行（联行号）：', value: formatBranchIfComplete(form.cnapsName, form.cnapsCode) },
              documentsFact(['settlementBankCardFrontUrl', 'settlementBankCardBackUrl'], UPLOADED),
            ]),
        {
          label: FIELDS.registeredCapital.label,
          value: form.registeredCapital.trim() || (isIndividualBusiness(form) ? '0（个体户默认）' : ''),
        },
        factIfFilled('realPayCapital'),
      ],
    },
  ];
}

/**
 * Lists the ids of the shop's categories, not their names: the names may have changed since the application was
 * submitted.
 */
export function formatShopTypeSummary(shopType: unknown): string {
  // The stored value has no guaranteed shape. A null result from parsing becomes an empty object,
  // so reading the two members cannot throw.
  const { primaryId, ids } = (parseIfText(shopType) ?? {}) as { primaryId?: unknown; ids?: unknown };
  // Anything but an array counts as no ids, and entries without text are dropped. A parsed value
  // with main id "31" and ids "3" and "31" gives "主营分类 ID：31；已选分类 ID：3、31". With neither part the
  // result is an empty string, which `getRecordSections` takes as the sign to leave the row out.
  const selectedIds = (Array.isArray(ids) ? ids : []).map(readText).filter(Boolean);
  return [
    readText(primaryId) && `主营分类 ID：${readText(primaryId)}`,
    selectedIds.length > 0 && `已选分类 ID：${selectedIds.join('、')}`,
  ]
    .filter(Boolean)
    .join('；');
}

/** Returns the sections of an application that is stored on the server. */
export function getRecordSections(record: MerchantApplicationRecord): Section[] {
  // Reads a field by its form name and looks up the server's name for it in `FIELDS`. A field
  // without a server name yields no value. Both kinds of day field are formatted here, so the rows
  // built with `fact` get readable dates without doing it themselves.
  const { fact, factIfFilled, documentsFact } = createFactBuilders(FIELDS, (name) => {
    const { serverName, display } = FIELDS[name];
    const value = serverName && record[serverName];
    return display === 'day' || display === 'lastDay' ? formatDateValue(value) : value;
  });
  // The category details can be absent, so each use below either checks `mcc` first or reads
  // through `?.`.
  const { mcc_info: mcc } = record;
  // The photo list is stored in the server's own form, so the field's `parse` has to turn it into
  // an array before it can be counted. Unlike in the form's summary, the row depends on the field
  // being filled.
  const photos = (name: 'storefrontPhotos' | 'cashierPhotos' | 'interiorPhotos') =>
    factIfFilled(name, { note: `共 ${FIELDS[name].parse(record[FIELDS[name].serverName]).length} 张` });
  // This one field carries either a link to a document or plain words. Text that starts with
  // "http" becomes a document to open; other text is shown as it is, and an empty one gives no
  // row.
  const mccQualification = readText(mcc?.special_qualification);
  const licenses = parseSpecialLicenses(record.special_licenses);
  const categories = formatShopTypeSummary(record.shop_type);
  // Both coordinates must have text, otherwise the row is left out. The test runs on the texts and
  // not on numbers, so a coordinate of "0" still counts.
  const point = [record.shop_latitude, record.shop_longitude].map(readText);
  // Kept unformatted, so that the row below can test whether either day was stored at all before
  // it formats both. One stored day is enough for the row to appear, whereas the form's summary
  // needs both.
  const idCardValidity = [record.legal_id_valid_from, record.legal_id_valid_to];
  // Several rows fall back to a second source. The recommender shows the nickname, else that one
  // is linked, else that none was given. The legal representative's name and ID number fall back
  // to those of the legal person, and the settlement bank's name to the one from `getBankFields`.
  // The order matters: the more specific field is read first.
  return [
    {
      title: '一、选择达人',
      facts: [
        {
          label: '推荐人：',
          value: readText(record.recommender_nickname) || (record.recommender_uuid ? '已关联' : '未填写'),
        },
        factIfFilled('employeeId'),
        Boolean(readText(record.business_name)) && { label: '商务名称：', value: record.business_name },
        { label: FIELDS.staticPlateType.label, value: getStaticPlateTypeLabel(record.static_plate_type) },
        factIfFilled('boundAgentUuid'),
        factIfFilled('certifiedPromoterDeclarationUrl'),
      ],
    },
    {
      title: '二、店铺信息',
      facts: [
        fact('shopName', { isProminent: true }),
        categories !== '' && { label: FIELDS.shopCategories.label, value: categories },
        fact('shopAddress'),
        { label: '开店区域：', value: formatRegion(record.shop_city, record.shop_district) },
        point.every(Boolean) && { label: '门店坐标：', value: point.join('，') },
        photos('storefrontPhotos'),
        photos('cashierPhotos'),
        photos('interiorPhotos'),
        factIfFilled('legalRepresentativeStorePhoto', { note: '已上传' }),
      ],
    },
    {
      title: '三、证照资料',
      facts: [
        fact('subjectName'),
        { label: '公司类型：', value: getSubjectTypeName(getSubjectType(record)) },
        Boolean(mcc) && {
          label: '经营类目：',
          value: [mcc?.level1, mcc?.level2, mcc?.level3].filter(Boolean).join(' / '),
        },
        Boolean(mcc?.mcc_code) && { label: 'MCC 编号：', value: mcc?.mcc_code },
        mccQualification !== '' &&
          (mccQualification.startsWith('http')
            ? { documents: [{ label: '类目特殊资质：', uri: mccQualification }] }
            : { label: '类目特殊资质：', value: mccQualification }),
        fact('businessLicense'),
        factIfFilled('businessLicenseUrl'),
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
        documentsFact(['legalIdFrontUrl', 'legalIdBackUrl']),
        {
          label: '身份证有效期：',
          value: idCardValidity.some((day) => readText(day)) && idCardValidity.map(formatDateValue).join(' 至 '),
        },
        factIfFilled('legalIdHandheldUrl'),
        factIfFilled('authorizationLetterUrl'),
        licenses.length > 0 && {
          label: '特殊行业资质：',
          photos: licenses.map(({ name, uri }) => ({ uri, label: name || '资质' })),
        },
        factIfFilled('contactEmail'),
        factIfFilled('adminName'),
        factIfFilled('adminPhone'),
      ],
    },
    {
      title: '四、结算信息',
      facts: [
        {
          label: FIELDS.settlementMethod.label,
          value: getSettlementMethodName(record.settlement_method),
          isProminent: true,
        },
        ...(record.settlement_method === 'corporate'
          ? [
              fact('bankCard'),
              fact('corporateSettlementBankName'),
              {
                label: '对公联行号：',
                value: formatStoredBranch(record.corporate_cnaps_name, record.corporate_cnaps_code),
              },
              factIfFilled('corporateOpenPermitUrl', { note: '已上传' }),
            ]
          : [
              // Old applications don't tell which of the two accounts was selected, so show both.
              !readText(record.settlement_method) && factIfFilled('bankCard'),
              fact('legalRepresentativeBankCard'),
              {
                label: FIELDS.settlementBankName.label,
                value: readText(record.settlement_bank_name) || getBankFields(record).settlementBankName,
              },
              { label: '法人银行卡联行号：', value: formatStoredBranch(record.cnaps_name, record.cnaps_code) },
              documentsFact(['settlementBankCardFrontUrl', 'settlementBankCardBackUrl'], { note: '已上传' }),
            ]),
        factIfFilled('registeredCapital'),
        factIfFilled('realPayCapital'),
      ],
    },
  ];
}
