import { apiService } from '../../../../api/ApiService';
import { readNumber, readRows, readText } from '../../../../api/core/fields';
import { normalizeLegalName } from '../../../../services/formats/normalizeLegalName';
import { retryAfterSignIn } from '../../../../services/session/retryAfterSignIn';
import type { CompanyDocuments } from './companyDocuments';
import { findExpiryDay, findFirstDay, NO_EXPIRY } from './days';
import { detectSubjectType } from './subjectTypes';

/** The data from a photo, or the reason why it couldn't be read. */
export type RecognitionResult<Fields> =
  { fields: Fields; problem?: undefined } | { fields?: undefined; problem: string };

/** Matches values that mean "none": 无, or a row of asterisks. */
const NO_VALUE = /^(无|\*+)$/;

const FAILURE_MESSAGE = '营业执照识别失败，请手动填写';

/**
 * Recognizes the text on a photo of a business licence. Returns values for the form, or the reason for a failure.
 * Values that the licence doesn't contain are empty.
 */
export async function recognizeBusinessLicense(photoUrl: string) {
  const { success, message, data } = await retryAfterSignIn(() => apiService.verifyBusinessLicenseOcr(photoUrl));
  if (!success || !data) return { problem: message || FAILURE_MESSAGE };
  if (readNumber(data.error_code)) return { problem: data.reason || FAILURE_MESSAGE };
  const texts = new Map(
    readRows(data.result?.res).map(({ name, value }) => [name, readText(value).replace(NO_VALUE, '')]),
  );
  if (![...texts.values()].some(Boolean)) return { problem: FAILURE_MESSAGE };

  const findText = (...names: string[]) => names.map((name) => texts.get(name)).find(Boolean) ?? '';
  const term = findText('有效期', '有效期至');
  const firstDay = findFirstDay(findText('成立日期'));
  // A licence without a date of expiry never expires.
  const lastDay = term ? findExpiryDay(term) : NO_EXPIRY;
  return {
    fields: {
      licenseNumber: findText('社会信用代码'),
      subjectName: findText('单位名称'),
      subjectType: detectSubjectType(findText('类型', '主体类型')),
      businessLicenseValidFrom: firstDay,
      // A text such as 自2019年03月07日 only contains the day of registration.
      businessLicenseValidTo: lastDay === firstDay ? '' : lastDay,
      businessLicenseRegisteredAddress: findText('地址'),
      businessLicenseBusinessScope: findText('经营范围'),
      businessLicenseLegalRepresentative: normalizeLegalName(findText('法人')),
    } satisfies Partial<CompanyDocuments> & { licenseNumber: string },
  };
}
