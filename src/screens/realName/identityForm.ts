import type { IdCardFields } from '../../api/base/documentRecognition';
import { readText, trimmed } from '../../api/core/fields';
import type { Day } from '../../services/formats/calendar';

export type Side = 'front' | 'back';

/** What the form holds. Dates have eight digits, as the card's recognition gives them. */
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

/** What the photograph of each side says, and goes with it. */
const FRONT = { realName: '', idCard: '', sex: '', nation: '', born: '', address: '' };
const BACK = { idCardIssueDepartment: '', idCardIssueDate: '', idCardExpireDate: '' };

export const EMPTY_FORM: RealNameAuthForm = { ...FRONT, ...BACK };

/** Without its photograph, a side is as it was at first. */
export const withoutSide: Record<Side, Partial<RealNameAuthForm>> = {
  front: { ...FRONT, idCardFront: undefined, idCardFrontUrl: undefined, idCardFrontOrderId: undefined },
  back: { ...BACK, idCardBack: undefined, idCardBackUrl: undefined, idCardBackOrderId: undefined },
};

const READ: Record<Side, [keyof IdCardFields, keyof RealNameAuthForm][]> = {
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

/** The fields that were read from a side; what could not be read stays as it was typed. */
export const recognized = (side: Side, result: IdCardFields): Partial<RealNameAuthForm> =>
  Object.fromEntries(
    READ[side].flatMap(([from, to]) => {
      const value = readText(result[from]);
      return value ? [[to, value]] : [];
    }),
  );

/** Out of whatever is typed or pasted, such as "身份证号：110105 19491231 002x". A digit too many stays to be seen. */
export const idNumberIn = (text: string): string =>
  text
    .normalize('NFKC')
    .toUpperCase()
    .replace(/[^\dX]/g, '');

const ID_NUMBER = /^(?:\d{15}|\d{17}[\dXx])$/;

const WANTED: [keyof RealNameAuthForm, string][] = [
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

/** The first thing that is missing or wrong, in the words that tell the user. */
export function findMistake(form: RealNameAuthForm): string | undefined {
  if (!trimmed(form.realName)) return '请输入真实姓名';
  if (!trimmed(form.idCard)) return '请输入身份证号';
  if (!ID_NUMBER.test(form.idCard)) return '请输入正确的身份证号';
  return WANTED.find(([field]) => !trimmed(form[field]))?.[1];
}

export const isComplete = (form: RealNameAuthForm): boolean =>
  Boolean(trimmed(form.realName) && trimmed(form.idCard)) && WANTED.every(([field]) => trimmed(form[field]));

/** The calendar's day of an eight-digit date; nothing for any other text, or for a day that doesn't exist. */
export function yyyyMMddToDate(text: string): Day | undefined {
  const [, year, month, day] = /^(\d{4})(\d\d)(\d\d)$/.exec(text) ?? [];
  if (!year || !month || !day) return undefined;
  const date = new Date(Number(year), Number(month) - 1, Number(day));
  return date.getMonth() === Number(month) - 1 && date.getDate() === Number(day)
    ? `${year}-${month}-${day}`
    : undefined;
}

export const dateToYyyyMMdd = (day: Day): string => day.replaceAll('-', '');
