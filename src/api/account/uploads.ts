import type { Request } from '../core/request';

/**
 * Keys that the storage service takes for this one file and for some minutes. A platform that sends none needs the
 * permanent pair of the settings, which nobody should build into an app.
 */
export interface TemporaryKeys {
  tmpSecretId?: string;
  tmpSecretKey?: string;
  sessionToken?: string;
  /** Seconds, by the platform's clock, between which the keys hold. */
  startTime?: number;
  expiredTime?: number;
}

/** Where one file goes in object storage, as the platform chose it. */
export interface UserUploadCredentials extends TemporaryKeys {
  bucket: string;
  region: string;
  key: string;
  /** The address of the file once it is stored. */
  fileUrl: string;
}

export type ChatMediaUploadCredentials = Omit<UserUploadCredentials, 'fileUrl'> & { fileUrl?: string };

export type MediaType = 'image' | 'video';

const MOST_FILES = 6;

export const uploadsApi = (request: Request) => ({
  getAvatarUploadCredentials: () => request<UserUploadCredentials>('/user/cos/avatar-credentials', { method: 'GET' }),

  getChatMediaUploadCredentials: (mediaType: MediaType, fileName: string) =>
    request<ChatMediaUploadCredentials>('/user/cos/chat-media-credentials', {
      method: 'GET',
      params: { mediaType, fileName },
    }),

  /** One credential for each file; `scope` names what the pictures are for. */
  getUserUploadCredentials: (scope: string, count: number) =>
    request<{ list: UserUploadCredentials[] }>('/user/cos/user-upload-credentials', {
      method: 'GET',
      defaultData: { list: [] },
      params: { scope, count: Math.min(MOST_FILES, Math.max(1, count)) },
    }),

  getRealnameIdUploadCredentials: (side: 'front' | 'back' | 'selfie') =>
    request<UserUploadCredentials>('/user/cos/realname-id-credentials', { method: 'GET', params: { side } }),
});
