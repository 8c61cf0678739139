import type { UserUploadCredentials } from '../../api/account/uploads';
import type { LocalUploadFile } from './localUploadFile';
import { storeFile, type UploadWatch } from './storeFile';

/** Stores one picture; the `fileUrl` of its credentials is good afterwards. */
export const uploadAvatarToCos = (
  { uri, originalPath }: LocalUploadFile,
  credentials: Omit<UserUploadCredentials, 'fileUrl'>,
  watch?: UploadWatch,
): Promise<void> => storeFile(originalPath || uri, credentials, watch);
