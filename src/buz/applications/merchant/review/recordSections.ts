/*
 * Turns a merchant application record into four titled sections of labelled facts, ready for
 * display. Small helpers build one fact each from a raw value, or return false when there is
 * nothing to show, and recordSections leaves those false entries in its lists. Facts written as
 * plain objects stay in the list even when their value is empty. Nothing here fetches or changes
 * data, so the same record gives the same sections.
 */
import type { MerchantApplicationRecord } from '../../../../api/account/merchantApplication';
import { readText } from '../../../../api/core/fields';
import { formatDisplayDate } from '../../../../services/formats/displayDate';
import { isBranchPrcptcdCode } from '../../../../services/wallet/branchCodes';
import type { Fact, Section } from '../../common/Facts';
import { subjectTypeName } from '../../common/papers/subjectTypes';
import { parseJsonUrls, specialLicenses, subjectTypeOf } from '../applicationRecord';
import { getStaticPlateTypeLabel } from '../merchantForm';

/** The ids as they are kept: the mall's names may have changed since. */
export function formatShopTypeSummary(shopType: unknown): string {
  // May come as JSON text or as an object already parsed; only text goes through JSON.parse.
  let categories = shopType;
  try {
    if (typeof shopType === 'string') categories = JSON.parse(shopType);
  } catch {
    // Broken JSON gives an empty summary. The caller passes it through given, so the category row
    // disappears and the rest of the record still shows.
    return '';
  }
  // The text "null" parses without an error, so null has to be caught here before destructuring,
  // which would throw on it.
  const { primaryId, ids } = (categories ?? {}) as { primaryId?: unknown; ids?: unknown };
  const chosen = (Array.isArray(ids) ? ids : []).map(readText).filter(Boolean);
  // Either half can stand alone. With primaryId "3" and ids ["3", "8"] the result is 主营分类
  // ID：3；已选分类 ID：3、8; with no ids the second half and the separator are dropped, and with neither
  // the result is ''.
  return [
    readText(primaryId) && `主营分类 ID：${readText(primaryId)}`,
    chosen.length > 0 && `已选分类 ID：${chosen.join('、')}`,
  ]
    .filter(Boolean)
    .join('；');
}

/**
 * Tests the value as text but passes on the original. Meant for optional answers, whose label
 * should vanish along with the value.
 */
const given = (label: string, value: unknown): Fact | false => readText(value) !== '' && { label, value };

/**
 * The note counts the photos that could be read from the value: three addresses give 共 3 张, none
 * drops the fact altogether.
 */
const photos = (label: string, value: unknown): Fact | false => {
  const uris = parseJsonUrls(value);
  return uris.length > 0 && { label, photos: uris.map((uri) => ({ uri })), note: `共 ${uris.length} 张` };
};

/**
 * Without a file the note goes too, so 已上传 can't appear beside a missing document.
 */
const document = (label: string, value: unknown, note?: string): Fact | false => {
  const uri = readText(value);
  return uri !== '' && { documents: [{ label, uri }], note };
};

/**
 * Groups related files, such as the two sides of a card, in one fact. Blank ones are filtered out
 * first, so a single uploaded side still shows, and the fact is dropped only when none is left.
 */
const documents = (labelled: [label: string, value: unknown][]): Fact | false => {
  const there = labelled.map(([label, value]) => ({ label, uri: readText(value) })).filter(({ uri }) => uri);
  return there.length > 0 && { documents: there };
};

/**
 * The code decides: if it fails the check, the result is '' even when a bank name is present.
 */
const branch = (name: unknown, code: unknown) =>
  isBranchPrcptcdCode(code) ? `${readText(name)}（${readText(code)}）` : '';

/** What stands in an application, in the order of its form. */
export function recordSections(record: MerchantApplicationRecord): Section[] {
  const { mcc_info: mcc } = record;
  // Any settlement method other than 'corporate', a missing one included, is shown as settlement
  // to the legal representative's own card.
  const isCorporate = record.settlement_method === 'corporate';
  // Can hold either a link or plain text. Further down, a value that starts with "http" becomes a
  // document and any other is shown as written; a missing category gives '' and so no fact.
  const special = readText(mcc?.special_qualification);
  const licenses = specialLicenses(record.special_licenses);
  // Blank parts go before joining, so a city without a district shows no stray slash. With both
  // blank the row falls back to 未选择.
  const region = [record.shop_city, record.shop_district].map(readText).filter(Boolean).join(' / ');
  // Latitude comes first. The row needs both halves, since one coordinate alone marks no place.
  const point = [record.shop_latitude, record.shop_longitude].map(readText);
  // One known day is enough to show the range; with both blank the value is false, so that 至
  // doesn't stand between two empty dates.
  const validity = [record.legal_id_valid_from, record.legal_id_valid_to];
  // Wrapping an entry in given or a file helper makes it optional; a plain object keeps its row.
  // The order of the entries is the order in which they are handed on for display.
  return [
    {
      title: '一、选择达人',
      facts: [
        {
          label: '推荐人：',
          value: readText(record.recommender_nickname) || (record.recommender_uuid ? '已关联' : '未填写'),
        },
        given('达人推荐码：', record.employee_id),
        given('商务名称：', record.business_name),
        { label: '码牌类型：', value: getStaticPlateTypeLabel(record.static_plate_type) },
        given('绑定代理商：', record.bound_agent_uuid),
        document('认证达人申明：', record.certified_promoter_declaration_url),
      ],
    },
    {
      title: '二、店铺信息',
      facts: [
        { label: '店铺名称：', value: record.shop_name, isName: true },
        given('店铺分类：', formatShopTypeSummary(record.shop_type)),
        { label: '店铺地址：', value: record.shop_address },
        { label: '开店区域：', value: region || '未选择' },
        point.every(Boolean) && { label: '门店坐标：', value: point.join('，') },
        photos('门头照：', record.storefront_photos),
        photos('收银台照：', record.cashier_photos),
        photos('店内照：', record.interior_photos),
        document('法人代表与门店合照：', record.legal_representative_store_photo, '已上传'),
      ],
    },
    {
      title: '三、证照资料',
      facts: [
        { label: '主体名称：', value: record.subject_name },
        { label: '公司类型：', value: subjectTypeName(subjectTypeOf(record)) },
        Boolean(mcc) && {
          label: '经营类目：',
          value: [mcc?.level1, mcc?.level2, mcc?.level3].filter(Boolean).join(' / '),
        },
        given('MCC 编号：', mcc?.mcc_code),
        special.startsWith('http') ? document('类目特殊资质：', special) : given('类目特殊资质：', special),
        { label: '营业执照号：', value: record.business_license_no },
        document('营业执照：', record.business_license_url),
        { label: '注册日期：', value: formatDisplayDate(record.business_license_valid_from) },
        { label: '到期日期：', value: formatDisplayDate(record.business_license_valid_to) },
        { label: '注册地址：', value: record.business_license_registered_address, lines: 3 },
        { label: '营业范围：', value: record.business_license_business_scope, lines: 5 },
        {
          label: '法人代表：',
          value: readText(record.business_license_legal_representative) || record.legal_person_name,
        },
        {
          label: '法人身份证号：',
          value: readText(record.legal_representative_id_card) || record.legal_person_id_card,
        },
        { label: '当前账号姓名：', value: record.legal_person_name },
        { label: '当前账号身份证号：', value: record.legal_person_id_card },
        documents([
          ['法人身份证人像面：', record.legal_id_front_url],
          ['法人身份证国徽面：', record.legal_id_back_url],
        ]),
        {
          label: '身份证有效期：',
          value: validity.some((day) => readText(day)) && validity.map(formatDisplayDate).join(' 至 '),
        },
        document('手持身份证照：', record.legal_id_handheld_url),
        document('授权书：', record.authorization_letter_url),
        licenses.length > 0 && {
          label: '特殊行业资质：',
          photos: licenses.map(({ name, uri }) => ({ uri, label: name || '资质' })),
        },
        given('管理员邮箱：', record.contact_email),
        given('管理员姓名：', record.admin_name),
        given('管理员手机号：', record.admin_phone),
      ],
    },
    {
      title: '四、结算信息',
      facts: [
        { label: '结算方式：', value: isCorporate ? '对公账户结算' : '法人代表个人银行卡结算', isName: true },
        ...(isCorporate
          ? [
              { label: '对公银行卡号：', value: record.bank_card },
              { label: '对公开户银行（总行）：', value: record.corporate_settlement_bank_name },
              { label: '对公联行号：', value: branch(record.corporate_cnaps_name, record.corporate_cnaps_code) },
              document('开户许可证：', record.corporate_open_permit_url, '已上传'),
            ]
          : [
              { label: '法人代表银行卡号：', value: record.legal_representative_bank_card },
              { label: '法人银行卡联行号：', value: branch(record.cnaps_name, record.cnaps_code) },
              documents([
                ['结算银行卡正面：', record.settlement_bank_card_front_url],
                ['结算银行卡反面：', record.settlement_bank_card_back_url],
              ]),
            ]),
        given('注册资本（万元）：', record.registered_capital),
        given('实缴资本（万元）：', record.real_pay_capital),
      ],
    },
  ];
}
