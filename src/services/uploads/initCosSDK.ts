import { log } from '../../platform/log';
import { createUploadManager, type UploadManager } from '../../platform/objectStorage/objectStorage';

const MIB = 1024 * 1024;

let uploadManager: UploadManager | undefined;

/** Prepares uploads when the app starts. If this fails, the first upload tries it again. */
export async function initCosSDK(): Promise<void> {
  getUploadManager();
}

/** Returns the upload manager that all uploads share. Creates it if necessary. */
export function getUploadManager(): UploadManager {
  if (!uploadManager) {
    uploadManager = createUploadManager({ multipartFrom: 5 * MIB, partSize: MIB });
    log.info('[COS] SDK 初始化完成');
  }
  return uploadManager;
}
