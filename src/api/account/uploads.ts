import type { Request } from '../core/request';

/**
 * Temporary keys for the upload of a single file. They are valid for a few minutes.
 *
 * If the server sends no keys, the app uses the permanent keys from its settings. A published app shouldn't contain
 * permanent keys.
 */
export interface TemporaryKeys {
  tmpSecretId?: string;
  tmpSecretKey?: string;
  sessionToken?: string;
  /** The period in which the keys are valid, in seconds and by the server's clock. */
  startTime?: number;
  expiredTime?: number;
}

/** The location in the storage to which a file has to be uploaded. */
export interface UserUploadCredentials extends TemporaryKeys {
  bucket: string;
  region: string;
  key: string;
  /** The URL of the file after the upload. */
  fileUrl: string;
}

export type ChatMediaUploadCredentials = Omit<UserUploadCredentials, 'fileUrl'> & { fileUrl?: string };

export type MediaType = 'image' | 'video';

const MAX_FILES = 6;

export const uploadsApi = (request: Request) => ({
  getAvatarUploadCredentials: () => request<UserUploadCredentials>('/user/cos/avatar-credentials', { method: 'GET' }),

  getChatMediaUploadCredentials: (mediaType: MediaType, fileName: string) =>
    request<ChatMediaUploadCredentials>('/user/cos/chat-media-credentials', {
      method: 'GET',
      params: { mediaType, fileName },
    }),

  /** Returns one set of credentials for each file. `scope` is the purpose of the images, such as "report". */
  getUserUploadCredentials: (scope: string, count: number) =>
    request<{ list: UserUploadCredentials[] }>('/user/cos/user-upload-credentials', {
      method: 'GET',
      defaultData: { list: [] },
      params: { scope, count: Math.min(MAX_FILES, Math.max(1, count)) },
    }),

  getRealnameIdUploadCredentials: (side: 'front' | 'back' | 'selfie') =>
    request<UserUploadCredentials>('/user/cos/realname-id-credentials', { method: 'GET', params: { side } }),
});
