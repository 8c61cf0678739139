import { readNumber, readText, readTexts } from '../../../api/core/fields';
import type { StoredDraft } from '../../../services/applications/applicationDrafts';
import { normalizeDateToYYYYMMDD, normalizeEnd, normalizeLegalIdValidToFromDb } from '../common/papers/days';
import {
  EMPTY,
  needsCorporateTransferStep,
  settledBy,
  STATIC_PLATE_TYPE_OPTIONS,
  type MccSelection,
  type MerchantApplyFormData,
} from './merchantForm';

const HEAD_OFFICE = /^\d{8}$/;
const LAST_STEP = 6;

type Texts = {
  [Name in keyof MerchantApplyFormData]-?: MerchantApplyFormData[Name] extends string ? Name : never;
}[keyof MerchantApplyFormData];

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const numberOf = (value: unknown) => (typeof value === 'number' ? readNumber(value) : null);

const textsByName = (value: unknown): Record<string, string> =>
  isRecord(value)
    ? Object.fromEntries(
        Object.entries(value)
          .map(([name, text]) => [name, readText(text)] as const)
          .filter(([, text]) => text),
      )
    : {};

export const plateTypeOf = (value: unknown): string =>
  STATIC_PLATE_TYPE_OPTIONS.some(({ key }) => key === value) ? readText(value) : '';

/** A business without a special proof says so by nothing. */
export function mccOf(value: unknown): MccSelection | null {
  if (!isRecord(value) || !readNumber(value.id)) return null;
  return {
    id: Number(value.id),
    mcc_code: readText(value.mcc_code),
    level1: readText(value.level1),
    level2: readText(value.level2),
    level3: readText(value.level3),
    special_qualification: readText(value.special_qualification) || null,
  };
}

/** Earlier versions of the form kept a bank's head office in the place of the branch. */
function bankOf(draft: StoredDraft) {
  const [settlementBankName, settlementBankCode, cnapsCode, cnapsName] = [
    'settlementBankName',
    'settlementBankCode',
    'cnapsCode',
    'cnapsName',
  ].map((name) => readText(draft[name])) as [string, string, string, string];
  const isBranchMissing = HEAD_OFFICE.test(cnapsCode) || (!settlementBankName && !cnapsCode);
  return isBranchMissing
    ? { settlementBankName: settlementBankName || cnapsName, settlementBankCode, cnapsCode: '', cnapsName: '' }
    : { settlementBankName, settlementBankCode, cnapsCode, cnapsName };
}

function stepOf(draft: StoredDraft, isProvenByTransfer: boolean): number {
  if (draft.step === undefined) return EMPTY.step;
  const step = Number(draft.step);
  if (!Number.isFinite(step) || step < 0) return 1;
  return Math.min(Math.trunc(step), isProvenByTransfer ? LAST_STEP : LAST_STEP - 1);
}

/** The form that a draft makes, whatever version of the app has stored it. */
export function restoreDraft(draft: StoredDraft): MerchantApplyFormData {
  const texts = Object.fromEntries(
    (Object.keys(EMPTY) as (keyof MerchantApplyFormData)[])
      .filter((name): name is Texts => typeof EMPTY[name] === 'string')
      .map((name) => [name, typeof draft[name] === 'string' ? draft[name] : '']),
  ) as Record<Texts, string>;
  const categories = isRecord(draft.shopCategories) ? draft.shopCategories : {};
  const settlementMethod = draft.settlementMethod === 'corporate' ? 'corporate' : 'legal_person';
  const shopLatitude = numberOf(draft.shopLatitude);
  const rejected = readNumber(draft.rejectedSourceApplicationId) ?? 0;
  const form: MerchantApplyFormData = {
    ...EMPTY,
    ...texts,
    ...bankOf(draft),
    agreed: draft.agreed === true,
    staticPlateType: plateTypeOf(draft.staticPlateType),
    agentCodeNote: texts.boundAgentUuid && '已从草稿恢复代理商绑定',
    shopCityId: numberOf(draft.shopCityId),
    shopDistrictId: numberOf(draft.shopDistrictId),
    shopCategories: Array.isArray(categories.ids)
      ? { primaryId: numberOf(categories.primaryId), ids: categories.ids.filter((id) => typeof id === 'number') }
      : EMPTY.shopCategories,
    // The point belongs to the address as it stands there.
    pickedAddress: texts.pickedAddress || (shopLatitude === null ? '' : texts.shopAddress),
    shopLatitude,
    shopLongitude: numberOf(draft.shopLongitude),
    storefrontPhotos: readTexts(draft.storefrontPhotos),
    cashierPhotos: readTexts(draft.cashierPhotos),
    interiorPhotos: readTexts(draft.interiorPhotos),
    mcc: mccOf(draft.mcc),
    mccQualificationUploads: readTexts(draft.mccQualificationUploads),
    qualificationUploads: textsByName(draft.qualificationUploads),
    sentLicenses: textsByName(draft.sentLicenses),
    businessLicenseValidFrom: normalizeDateToYYYYMMDD(draft.businessLicenseValidFrom),
    businessLicenseValidTo: normalizeEnd(draft.businessLicenseValidTo),
    legalIdValidFrom: normalizeDateToYYYYMMDD(draft.legalIdValidFrom),
    legalIdValidTo: normalizeLegalIdValidToFromDb(draft.legalIdValidTo),
    adminPhoneVerified: draft.adminPhoneVerified === true,
    contactEmailVerified: draft.contactEmailVerified === true,
    isSettlementBankRead: draft.isSettlementBankRead === true,
    isCorporateBankRead: draft.isCorporateBankRead === true,
    ...settledBy(settlementMethod),
    ...(rejected > 0 && { rejectedSourceApplicationId: rejected }),
  };
  return { ...form, step: stepOf(draft, needsCorporateTransferStep(form)) };
}
