/*
 * Turns a photograph of one side of an ID card into values for a form. Both exported readers go
 * through read, which asks the service for the given side; they differ in how they map what it
 * told. The outcome is either fields or a problem to show, in the shape that licences use too.
 */
import { apiService } from '../../../../api/ApiService';
import type { IdCardFields } from '../../../../api/base/documentRecognition';
import { readNumber, readText } from '../../../../api/core/fields';
import { retryAfterSignIn } from '../../../../services/session/retryAfterSignIn';
import type { CompanyPapers } from './companyPapers';
import { endIn, firstDayIn } from './days';
import { sanitizeMainlandIdCardKeyboardInput } from './idNumbers';
import type { Reading } from './readBusinessLicense';

const UNREADABLE = '身份证识别失败，请手动填写';

async function read<Fields extends Record<string, string>>(
  address: string,
  side: 'front' | 'back',
  fieldsOf: (told: IdCardFields) => Fields,
): Promise<Reading<Fields>> {
  const { success, data } = await retryAfterSignIn(() => apiService.verifyIdCardOcr(address, side));
  // Without data the optional chain yields no result, so fieldsOf is never called with undefined.
  const fields = success && readNumber(data?.error_code) === 0 && data?.result ? fieldsOf(data.result) : undefined;
  // One filled field is enough: a begin that holds a day beside an empty end gives legalIdValidTo
  // as ''. When all are empty, it counts as unreadable.
  return fields && Object.values(fields).some(Boolean) ? { fields } : { problem: UNREADABLE };
}

/** The side with the portrait says who it is. */
export const readIdCardFront = (address: string) =>
  read(address, 'front', ({ realname, idcard }) => ({
    name: readText(realname),
    idCard: sanitizeMainlandIdCardKeyboardInput(readText(idcard)),
  }));

/** The side with the emblem says how long it is valid. */
export const readIdCardBack = (address: string) =>
  read(
    address,
    'back',
    ({ begin, end }) =>
      ({
        legalIdValidFrom: firstDayIn(readText(begin)),
        legalIdValidTo: endIn(readText(end)),
      }) satisfies Partial<CompanyPapers>,
  );
