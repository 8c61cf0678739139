import { log } from '../../platform/log';
import { createTransferManager, type TransferManager } from '../../platform/objectStorage/objectStorage';

const MIB = 1024 * 1024;

let transferManager: TransferManager | undefined;

/** Prepares uploads when the app starts. If this fails, the first upload tries it again. */
export async function initCosSDK(): Promise<void> {
  getTransferManager();
}

/** Returns the transfer manager that all uploads share. Creates it if necessary. */
export function getTransferManager(): TransferManager {
  if (!transferManager) {
    transferManager = createTransferManager({ multipartFrom: 5 * MIB, partSize: MIB });
    log.info('[COS] SDK 初始化完成');
  }
  return transferManager;
}
