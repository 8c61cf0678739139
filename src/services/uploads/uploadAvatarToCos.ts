import type { UserUploadCredentials } from '../../api/account/uploads';
import { log } from '../../platform/log';
import type { LocalUploadFile } from './localUploadFile';
import { INCOMPLETE_CREDENTIALS, storeFile, UPLOAD_FAILED, type Progress } from './storeFile';

const RETRIES = 3;

type Place = Omit<UserUploadCredentials, 'fileUrl'>;

/** Stores one picture, trying again at once when the network breaks; its `fileUrl` is good afterwards. */
export async function uploadAvatarToCos({ uri, originalPath }: LocalUploadFile, credentials: Place): Promise<void> {
  const { bucket, region, key } = credentials;
  if (!bucket || !region || !key) throw new Error(INCOMPLETE_CREDENTIALS);
  const progress: Progress = {};
  for (let retries = 0; ; retries += 1) {
    try {
      await storeFile(originalPath || uri, credentials, progress);
      log.info('[COS] ✅ 上传成功');
      return;
    } catch (error) {
      if (retries === RETRIES) {
        log.warn('[COS] 上传失败，重试次数用尽:', error);
        throw new Error((error instanceof Error && error.message) || UPLOAD_FAILED, { cause: error });
      }
      log.warn('[COS] 上传失败，重试中...', error);
    }
  }
}
