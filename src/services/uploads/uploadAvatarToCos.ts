import type { UserUploadCredentials } from '../../api/account/uploads';
import type { LocalUploadFile } from './localUploadFile';
import { uploadToStorage, type UploadControls } from './uploadToStorage';

/**
 * Uploads one image. After that, the image is available at the `fileUrl` that the server has sent with the credentials.
 */
export const uploadAvatarToCos = (
  { uri, originalPath }: LocalUploadFile,
  credentials: Omit<UserUploadCredentials, 'fileUrl'>,
  controls?: UploadControls,
): Promise<void> => uploadToStorage(originalPath || uri, credentials, controls);
