import { timestamp } from '../core/fields';
import type { Request } from '../core/request';

/** The text that was recognised in a photo of a document. `error_code` is 0 if the document was readable. */
interface Recognition<T> {
  error_code: number;
  reason?: string;
  result?: T;
}

/**
 * The fields from both sides of an identity card. Dates have eight digits, and `end` may also be "长期" (no end date).
 */
export interface IdCardFields {
  realname?: string;
  idcard?: string;
  sex?: string;
  nation?: string;
  born?: string;
  address?: string;
  begin?: string;
  end?: string;
  department?: string;
  orderid?: string;
}

export interface BusinessLicenseFields {
  res: { name: string; value: string }[];
}

export const documentRecognitionApi = (request: Request) => ({
  verifyIdCardOcr: (image: string, side: 'front' | 'back') =>
    request<Recognition<IdCardFields>>('/frontend/account/verify.idcard.ocr', {
      method: 'POST',
      data: { t: timestamp(), image, side },
    }),

  verifyBusinessLicenseOcr: (image: string) =>
    request<Recognition<BusinessLicenseFields>>('/frontend/account/verify.business.license.ocr', {
      method: 'POST',
      data: { image },
    }),
});
