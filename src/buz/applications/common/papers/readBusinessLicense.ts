import { apiService } from '../../../../api/ApiService';
import { readNumber, readRows, readText } from '../../../../api/core/fields';
import { asRegistered } from '../../../../services/formats/registeredName';
import { retryAfterSignIn } from '../../../../services/session/retryAfterSignIn';
import type { CompanyPapers } from './companyPapers';
import { endIn, firstDayIn, FOREVER } from './days';
import { subjectTypeIn } from './subjectTypes';

/** What a photograph tells, or why it tells nothing. */
export type Reading<Fields> = { fields: Fields; problem?: undefined } | { fields?: undefined; problem: string };

/** What is written, or recognised, in a place where a licence says nothing. */
const NOTHING = /^(无|\*+)$/;

const UNREADABLE = '营业执照识别失败，请手动填写';

/** Reads a licence from its photograph. Both forms name the fields so; what it doesn't say is empty. */
export async function readBusinessLicense(address: string) {
  const { success, message, data } = await retryAfterSignIn(() => apiService.verifyBusinessLicenseOcr(address));
  if (!success || !data) return { problem: message || UNREADABLE };
  if (readNumber(data.error_code)) return { problem: data.reason || UNREADABLE };
  const words = new Map(
    readRows(data.result?.res).map(({ name, value }) => [name, readText(value).replace(NOTHING, '')]),
  );
  if (![...words.values()].some(Boolean)) return { problem: UNREADABLE };

  const say = (...names: string[]) => names.map((name) => words.get(name)).find(Boolean) ?? '';
  const term = say('有效期', '有效期至');
  return {
    fields: {
      licenseNumber: say('社会信用代码'),
      subjectName: say('单位名称'),
      subjectType: subjectTypeIn(say('类型', '主体类型')),
      businessLicenseValidFrom: firstDayIn(say('成立日期')),
      // A licence without a term has no end.
      businessLicenseValidTo: term ? endIn(term) : FOREVER,
      businessLicenseRegisteredAddress: say('地址'),
      businessLicenseBusinessScope: say('经营范围'),
      businessLicenseLegalRepresentative: asRegistered(say('法人')),
    } satisfies Partial<CompanyPapers> & { licenseNumber: string },
  };
}
