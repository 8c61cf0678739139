/*
 * Has the text on one side of an ID card recognized and turns the answer into form values. The two
 * exported functions differ in the side they name and the converter they pass, while the shared
 * helper makes the call, judges the answer and runs the converter. Callers must check which half
 * of the result is set: the fields or the problem.
 */
import { apiService } from '../../../../api/ApiService';
import type { IdCardFields } from '../../../../api/base/documentRecognition';
import { readNumber, readText } from '../../../../api/core/fields';
import { retryAfterSignIn } from '../../../../services/session/retryAfterSignIn';
import type { CompanyDocuments } from './companyDocuments';
import { findExpiryDay, findFirstDay } from './days';
import { sanitizeMainlandIdCardKeyboardInput } from './idNumbers';
import type { RecognitionResult } from './recognizeBusinessLicense';

const FAILURE_MESSAGE = '身份证识别失败，请手动填写';

async function recognize<Fields extends Record<string, string>>(
  photoUrl: string,
  side: 'front' | 'back',
  toFields: (recognized: IdCardFields) => Fields,
): Promise<RecognitionResult<Fields>> {
  const { success, data } = await retryAfterSignIn(() => apiService.verifyIdCardOcr(photoUrl, side));
  // The converter runs only if the code reads as exactly 0 and there is a result, so it can
  // destructure its argument without a check.
  const fields = success && readNumber(data?.error_code) === 0 && data?.result ? toFields(data.result) : undefined;
  // One filled value is enough: a front with a name but an empty idCard still succeeds, and the
  // empty text is passed on.
  return fields && Object.values(fields).some(Boolean) ? { fields } : { problem: FAILURE_MESSAGE };
}

/** Recognizes the name and ID number on the side with the portrait. */
export const recognizeIdCardFront = (photoUrl: string) =>
  recognize(photoUrl, 'front', ({ realname, idcard }) => ({
    name: readText(realname),
    idCard: sanitizeMainlandIdCardKeyboardInput(readText(idcard)),
  }));

/** Recognizes the dates of validity on the side with the national emblem. */
export const recognizeIdCardBack = (photoUrl: string) =>
  recognize(
    photoUrl,
    'back',
    ({ begin, end }) =>
      ({
        legalIdValidFrom: findFirstDay(readText(begin)),
        legalIdValidTo: findExpiryDay(readText(end)),
      }) satisfies Partial<CompanyDocuments>,
  );
