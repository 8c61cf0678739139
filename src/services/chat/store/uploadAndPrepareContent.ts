/*
 * Turns a chat entry into the message that goes out: plain text, a local path for the chat SDK, or
 * a payload. Only images and videos in a payload pass through `uploadFile`, which first gets
 * credentials from the server and then uploads with them. The payload is built after the upload
 * has returned its address, so a failed upload rejects and yields no message.
 */
import type { MediaType } from '../../../api/account/uploads';
import { apiService } from '../../../api/ApiService';
import { CODE } from '../../../platform/chat/chatSdk.types';
import { getUserErrorMessage } from '../../../platform/getUserErrorMessage';
import { isWebUrl } from '../../../platform/otherApps/links';
import { uploadChatMediaToCos } from '../media/uploadChatMedia';
import type { NewMessage } from '../sending';
import type { Entry } from './entries';

/** A file couldn't be uploaded. The error message is a text for the user. */
export class MediaUploadError extends Error {
  constructor(
    message: string,
    readonly code?: number,
  ) {
    super(message);
  }
}

/**
 * Returns the content that is sent for an entry. Uploads its image or video first, except for images that the chat SDK
 * uploads.
 */
export async function uploadAndPrepareContent(
  {
    type,
    content,
    imageUri = '',
    videoUri = '',
    videoDuration = 0,
    voiceUri = '',
    voiceDuration = 1,
    orderData,
  }: Entry,
  usesSdkImages: boolean,
  onProgress: (share: number) => void,
): Promise<NewMessage> {
  switch (type) {
    case 'image':
      // The SDK gets the local path, so `onProgress` is never called in this case.
      if (usesSdkImages) return { imagePath: imageUri };
      return { payload: { type, url: await uploadFile(imageUri, type, onProgress) } };
    case 'video': {
      const url = await uploadFile(videoUri, type, onProgress);
      // A video of 12.6 seconds is sent with a duration of 13.
      return { payload: { type, url, duration: Math.round(videoDuration), snapshotUrl: '' } };
    }
    case 'voice':
      return { voicePath: voiceUri, seconds: voiceDuration };
    case 'order':
      return { payload: { type, orderData } };
    case 'text':
    case 'emoji':
    case 'custom':
      return { text: content };
  }
}

async function uploadFile(uri: string, type: MediaType, onProgress: (share: number) => void): Promise<string> {
  if (isWebUrl(uri)) return uri;
  const path = uri.replace(/^file:\/\//, '');
  const ending = type === 'video' ? 'mp4' : 'jpg';
  const name = path.split('/').at(-1)!;
  const fileName = name.includes('.') ? name : `${name || Date.now()}.${ending}`;
  const { success, message, data, outcomeUnknown } = await apiService.getChatMediaUploadCredentials(type, fileName);
  // Only an unknown outcome carries a code, so callers can tell it from a refusal.
  if (!success || !data)
    throw new MediaUploadError(message || '获取上传凭证失败，请稍后重试', outcomeUnknown ? CODE.NO_ANSWER : undefined);
  // Stays a plain `Error`, because this text isn't one for the user.
  if (!data.bucket || !data.region || !data.key) throw new Error('upload credentials without a place');
  const mimeType = type === 'video' ? 'video/mp4' : 'image/jpeg';
  try {
    return await uploadChatMediaToCos({ uri, path: uri, mimeType, fileName }, data, { onProgress });
  } catch (error) {
    throw new MediaUploadError(getUserErrorMessage(error, '上传失败，请稍后重试'));
  }
}
