import type { UserUploadCredentials } from '../../api/account/uploads';
import type { LocalUploadFile } from './localUploadFile';
import { uploadToStorage, type UploadControls } from './uploadToStorage';

/** Uploads one image. Afterwards, the `fileUrl` of its credentials can be used. */
export const uploadAvatarToCos = (
  { uri, originalPath }: LocalUploadFile,
  credentials: Omit<UserUploadCredentials, 'fileUrl'>,
  controls?: UploadControls,
): Promise<void> => uploadToStorage(originalPath || uri, credentials, controls);
