import { timestamp } from '../core/fields';
import type { Request } from '../core/request';

/** What was read from the photograph of a document; `error_code` 0 means that it could be read. */
interface Recognition<T> {
  error_code: number;
  reason?: string;
  result?: T;
}

/** The fields of both sides; dates have eight digits, the end may say "长期". */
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
