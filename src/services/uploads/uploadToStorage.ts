import type { ChatMediaUploadCredentials } from '../../api/account/uploads';
import { runForSameUser } from '../../api/core/runForSameUser';
import { COS_SECRET_ID, COS_SECRET_KEY } from '../../config/settings';
import { log } from '../../platform/log';
import type { Upload } from '../../platform/objectStorage/objectStorage';
import type { StorageKeys } from '../../platform/objectStorage/signature';
import { getUploadManager } from './initCosSDK';

const MAX_RETRIES = 3;

export type UploadControls = Pick<Upload, 'onProgress' | 'signal'>;

/**
 * Ids of interrupted uploads, by their location in the storage. Large files are uploaded in parts, so the next attempt
 * can continue with the missing parts.
 */
const unfinishedUploadIds = new Map<string, string>();

/**
 * Uploads a local file to the location in its credentials. Everything that the app uploads goes through this function.
 *
 * If the network fails, it tries again at once. After the last attempt, it throws an error with a message for the user.
 */
export const uploadToStorage = (
  path: string,
  credentials: ChatMediaUploadCredentials,
  controls?: UploadControls,
): Promise<void> => runForSameUser(() => uploadWithRetries(path, credentials, controls));

async function uploadWithRetries(
  path: string,
  credentials: ChatMediaUploadCredentials,
  controls: UploadControls = {},
): Promise<void> {
  const { bucket, region, key } = credentials;
  if (!bucket || !region || !key) throw new Error('COS 上传参数缺失（bucket / region / key）');
  const target = [bucket, region, key].join('/');
  for (let retries = 0; ; retries += 1) {
    try {
      await getUploadManager().upload({
        ...controls,
        bucket,
        region,
        key,
        path,
        keys: getStorageKeys(credentials),
        uploadId: unfinishedUploadIds.get(target),
        onUploadId: (uploadId) => unfinishedUploadIds.set(target, uploadId),
      });
      unfinishedUploadIds.delete(target);
      log.info('[COS] ✅ 上传成功');
      return;
    } catch (error) {
      if (controls.signal?.aborted) throw error;
      if (retries === MAX_RETRIES) {
        log.warn('[COS] 上传失败，重试次数用尽:', error);
        throw error;
      }
      log.warn('[COS] 上传失败，重试中...', error);
    }
  }
}

function getStorageKeys({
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
