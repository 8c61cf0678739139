import { log } from '../../platform/log';
import { createTransferManager, type TransferManager } from '../../platform/objectStorage/objectStorage';

const MIB = 1024 * 1024;

let transferManager: TransferManager | undefined;

/** Sets up object storage, once. The start of the app calls it; uploads do so themselves when it could not. */
export async function initCosSDK(): Promise<void> {
  getTransferManager();
}

/** The one that every upload shares. */
export function getTransferManager(): TransferManager {
  if (!transferManager) {
    transferManager = createTransferManager({ multipartFrom: 5 * MIB, partSize: MIB });
    log.info('[COS] SDK 初始化完成');
  }
  return transferManager;
}
