import type { ChatMediaUploadCredentials } from '../../../api/account/uploads';
import { getObjectUrl } from '../../../platform/objectStorage/objectStorage';
import { copyToCache, deleteLocalFile } from '../../../platform/storage/localFiles';
import { uploadToStorage, type UploadControls } from '../../uploads/uploadToStorage';

export interface ChatUploadFile {
  uri: string;
  path: string;
  /** Uploaded instead of `path` if set. A file path, or a `content://` address from another app. */
  originalPath?: string;
  mimeType?: string;
  fileName?: string;
}

const isVideo = ({ mimeType, fileName = '' }: ChatUploadFile) =>
  mimeType ? mimeType.startsWith('video/') : /\.(mp4|mov|m4v|3gp)$/i.test(fileName);

/** Uploads a photo or video for chat and returns its public URL. */
export async function uploadChatMediaToCos(
  file: ChatUploadFile,
  credentials: ChatMediaUploadCredentials,
  watch?: UploadControls,
): Promise<string> {
  const source = file.originalPath || file.path;
  if (!source?.trim()) throw new Error('upload file does not exist: path is empty');
  const copy = source.startsWith('content://')
    ? await copyToCache(source, `chat_upload_${Date.now()}.${isVideo(file) ? 'mp4' : 'jpg'}`)
    : undefined;
  try {
    await uploadToStorage(copy ?? source, credentials, watch);
  } finally {
    if (copy) void deleteLocalFile(copy).catch(() => {});
  }
  return credentials.fileUrl || getObjectUrl(credentials);
}
