import type { IdCardFields } from '../../api/base/documentRecognition';
import { readText, trimmed } from '../../api/core/fields';
import type { Day } from '../../services/formats/calendar';

export type IdCardSide = 'front' | 'back';

/**
 * Values of the form. Dates have eight digits, such as 20240229, as the server reads them from the ID card. An ID card
 * without an expiry date has the text 长期.
 */
export interface RealNameAuthForm {
  realName: string;
  idCard: string;
  sex: string;
  nation: string;
  born: string;
  address: string;
  idCardFront?: string;
  idCardFrontUrl?: string;
  idCardFrontOrderId?: string;
  idCardBack?: string;
  idCardBackUrl?: string;
  idCardBackOrderId?: string;
  idCardIssueDepartment: string;
  idCardIssueDate: string;
  idCardExpireDate: string;
  selfie?: string;
}

/** Text that the server reads from the photo of each side. It is cleared together with the photo. */
const EMPTY_FRONT_FIELDS = { realName: '', idCard: '', sex: '', nation: '', born: '', address: '' };
const EMPTY_BACK_FIELDS = { idCardIssueDepartment: '', idCardIssueDate: '', idCardExpireDate: '' };

export const EMPTY_FORM: RealNameAuthForm = { ...EMPTY_FRONT_FIELDS, ...EMPTY_BACK_FIELDS };

/** Values that clear one side of the ID card: the photo and all text that was read from it. */
export const EMPTY_SIDE_FIELDS: Record<IdCardSide, Partial<RealNameAuthForm>> = {
  front: { ...EMPTY_FRONT_FIELDS, idCardFront: undefined, idCardFrontUrl: undefined, idCardFrontOrderId: undefined },
  back: { ...EMPTY_BACK_FIELDS, idCardBack: undefined, idCardBackUrl: undefined, idCardBackOrderId: undefined },
};

const RECOGNIZED_FIELDS: Record<IdCardSide, [keyof IdCardFields, keyof RealNameAuthForm][]> = {
  front: [
    ['realname', 'realName'],
    ['idcard', 'idCard'],
    ['sex', 'sex'],
    ['nation', 'nation'],
    ['born', 'born'],
    ['address', 'address'],
    ['orderid', 'idCardFrontOrderId'],
  ],
  back: [
    ['begin', 'idCardIssueDate'],
    ['department', 'idCardIssueDepartment'],
    ['end', 'idCardExpireDate'],
    ['orderid', 'idCardBackOrderId'],
  ],
};

/**
 * Returns the fields that the server has read from a photo. Unreadable fields are left out, so that the user's own text
 * stays.
 */
export const getRecognizedFields = (side: IdCardSide, result: IdCardFields): Partial<RealNameAuthForm> =>
  Object.fromEntries(
    RECOGNIZED_FIELDS[side].flatMap(([from, to]) => {
      const value = readText(result[from]);
      return value ? [[to, value]] : [];
    }),
  );

/**
 * Removes everything except digits and X, such as the words in "身份证号：110105 19491231 002x". The number isn't shortened,
 * so that the user notices a digit too many.
 */
export const cleanIdNumber = (text: string): string =>
  text
    .normalize('NFKC')
    .toUpperCase()
    .replace(/[^\dX]/g, '');

const ID_NUMBER = /^(?:\d{15}|\d{17}[\dXx])$/;

const REQUIRED_FIELDS: [keyof RealNameAuthForm, string][] = [
  ['idCardFront', '请上传身份证正面照片'],
  ['idCardFrontUrl', '请上传身份证正面照片'],
  ['idCardBack', '请上传身份证反面照片'],
  ['idCardBackUrl', '请上传身份证反面照片'],
  ['selfie', '请使用相机拍摄本人自拍照'],
  ['sex', '请填写性别'],
  ['nation', '请填写民族'],
  ['born', '请选择出生日期'],
  ['address', '请填写住址'],
  ['idCardIssueDepartment', '请填写签发机关'],
  ['idCardIssueDate', '请选择签发日期'],
  ['idCardExpireDate', '请选择失效日期'],
];

/** Returns the error message for the first missing or invalid field, or undefined if there is none. */
export function findFormError(form: RealNameAuthForm): string | undefined {
  if (!trimmed(form.realName)) return '请输入真实姓名';
  if (!trimmed(form.idCard)) return '请输入身份证号';
  if (!ID_NUMBER.test(form.idCard)) return '请输入正确的身份证号';
  return REQUIRED_FIELDS.find(([field]) => !trimmed(form[field]))?.[1];
}

export const hasAllRequiredFields = (form: RealNameAuthForm): boolean =>
  Boolean(trimmed(form.realName) && trimmed(form.idCard)) && REQUIRED_FIELDS.every(([field]) => trimmed(form[field]));

/**
 * Converts eight digits such as 20240229 to "2024-02-29". Returns undefined for other texts, and for days that don't
 * exist.
 */
export function yyyyMMddToDate(text: string): Day | undefined {
  const [, year, month, day] = /^(\d{4})(\d\d)(\d\d)$/.exec(text) ?? [];
  if (!year || !month || !day) return undefined;
  const date = new Date(Number(year), Number(month) - 1, Number(day));
  return date.getMonth() === Number(month) - 1 && date.getDate() === Number(day)
    ? `${year}-${month}-${day}`
    : undefined;
}

export const dateToYyyyMMdd = (day: Day): string => day.replaceAll('-', '');
