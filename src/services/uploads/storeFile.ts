import type { ChatMediaUploadCredentials } from '../../api/account/uploads';
import { COS_SECRET_ID, COS_SECRET_KEY } from '../../config/settings';
import type { StorageKeys } from '../../platform/objectStorage/signature';
import { getTransferManager } from './initCosSDK';

export const INCOMPLETE_CREDENTIALS = 'COS 上传参数缺失（bucket / region / key）';
export const UPLOAD_FAILED = 'COS SDK 上传失败';

/** An upload in parts that broke off goes on under its id. */
export interface Progress {
  uploadId?: string;
}

/** Brings a local file to where its credentials say: the one way into object storage. */
export async function storeFile(
  path: string,
  credentials: ChatMediaUploadCredentials,
  progress: Progress = {},
): Promise<void> {
  const { bucket, region, key } = credentials;
  if (!bucket || !region || !key) throw new Error(INCOMPLETE_CREDENTIALS);
  await getTransferManager().upload({
    bucket,
    region,
    key,
    path,
    keys: keysIn(credentials),
    uploadId: progress.uploadId,
    onUploadId: (uploadId) => (progress.uploadId = uploadId),
  });
}

function keysIn({
  tmpSecretId,
  tmpSecretKey,
  sessionToken,
  startTime,
  expiredTime,
}: ChatMediaUploadCredentials): StorageKeys {
  if (tmpSecretId && tmpSecretKey)
    return { secretId: tmpSecretId, secretKey: tmpSecretKey, sessionToken, startTime, expiredTime };
  return { secretId: COS_SECRET_ID, secretKey: COS_SECRET_KEY };
}
