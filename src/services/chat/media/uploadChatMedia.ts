import type { ChatMediaUploadCredentials } from '../../../api/account/uploads';
import { objectAddress } from '../../../platform/objectStorage/objectStorage';
import { copyToCache, deleteLocalFile } from '../../../platform/storage/localFiles';
import { storeFile, type UploadWatch } from '../../uploads/storeFile';

export interface ChatUploadFile {
  uri: string;
  path: string;
  /** Goes before `path`: a file, or what another app lent ("content://…"). */
  originalPath?: string;
  mimeType?: string;
  fileName?: string;
}

const isVideo = ({ mimeType, fileName = '' }: ChatUploadFile) =>
  mimeType ? mimeType.startsWith('video/') : /\.(mp4|mov|m4v|3gp)$/i.test(fileName);

/** Stores a picture or a video for chat and yields its address, for everybody to see. */
export async function uploadChatMediaToCos(
  file: ChatUploadFile,
  credentials: ChatMediaUploadCredentials,
  watch?: UploadWatch,
): Promise<string> {
  const source = file.originalPath || file.path;
  if (!source?.trim()) throw new Error('upload file does not exist: path is empty');
  const copy = source.startsWith('content://')
    ? await copyToCache(source, `chat_upload_${Date.now()}.${isVideo(file) ? 'mp4' : 'jpg'}`)
    : undefined;
  try {
    await storeFile(copy ?? source, credentials, watch);
  } finally {
    if (copy) void deleteLocalFile(copy).catch(() => {});
  }
  return credentials.fileUrl || objectAddress(credentials);
}
