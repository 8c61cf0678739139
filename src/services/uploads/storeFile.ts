import type { ChatMediaUploadCredentials } from '../../api/account/uploads';
import { runForSameUser } from '../../api/core/shownUser';
import { COS_SECRET_ID, COS_SECRET_KEY } from '../../config/settings';
import { log } from '../../platform/log';
import type { Upload } from '../../platform/objectStorage/objectStorage';
import type { StorageKeys } from '../../platform/objectStorage/signature';
import { getTransferManager } from './initCosSDK';

const RETRIES = 3;

/** How to follow an upload, and to end it. */
export type UploadWatch = Pick<Upload, 'onProgress' | 'signal'>;

/** Uploads in parts that broke off, by their place: under the same credentials they go on where they were. */
const unfinished = new Map<string, string>();

/**
 * Brings a local file to where its credentials say: the one way into object storage. Tries again at once when the
 * network breaks, and fails with words for the user.
 */
export const storeFile = (path: string, credentials: ChatMediaUploadCredentials, watch?: UploadWatch): Promise<void> =>
  runForSameUser(() => store(path, credentials, watch));

async function store(path: string, credentials: ChatMediaUploadCredentials, watch: UploadWatch = {}): Promise<void> {
  const { bucket, region, key } = credentials;
  if (!bucket || !region || !key) throw new Error('COS 上传参数缺失（bucket / region / key）');
  const place = [bucket, region, key].join('/');
  for (let retries = 0; ; retries += 1) {
    try {
      await getTransferManager().upload({
        ...watch,
        bucket,
        region,
        key,
        path,
        keys: keysIn(credentials),
        uploadId: unfinished.get(place),
        onUploadId: (uploadId) => unfinished.set(place, uploadId),
      });
      unfinished.delete(place);
      log.info('[COS] ✅ 上传成功');
      return;
    } catch (error) {
      if (watch.signal?.aborted) throw error;
      if (retries === RETRIES) {
        log.warn('[COS] 上传失败，重试次数用尽:', error);
        throw error;
      }
      log.warn('[COS] 上传失败，重试中...', error);
    }
  }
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
