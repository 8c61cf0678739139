/*
 * Turns an entry into what is handed over for sending. Text, emoji, custom and order entries pass
 * their data on directly, and voice messages go out as a local path, as do pictures when
 * `takesImages` is set. Other pictures and videos must have a web address first, so `stored`
 * uploads them and the payload waits for its result.
 */
import type { MediaType } from '../../../api/account/uploads';
import { apiService } from '../../../api/ApiService';
import { CODE } from '../../../platform/chat/chatSdk.types';
import { errorMessageOf } from '../../../platform/errorMessageOf';
import { isWebAddress } from '../../../platform/otherApps/links';
import { uploadChatMediaToCos } from '../media/uploadChatMedia';
import type { NewMessage } from '../sending';
import type { Entry } from './entries';

/** The file did not get to the platform; the message says why. */
export class UploadFailed extends Error {
  constructor(
    message: string,
    readonly code?: number,
  ) {
    super(message);
  }
}

/** What an entry consists of when it is sent. Pictures and videos are stored first, so that everybody finds them. */
export async function contentOf(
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
  takesImages: boolean,
  onProgress: (share: number) => void,
): Promise<NewMessage> {
  switch (type) {
    case 'image':
      if (takesImages) return { imagePath: imageUri };
      return { payload: { type, url: await stored(imageUri, type, onProgress) } };
    case 'video': {
      const url = await stored(videoUri, type, onProgress);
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

async function stored(uri: string, type: MediaType, onProgress: (share: number) => void): Promise<string> {
  // A file that already has a web address is used as it is, without credentials or an upload.
  if (isWebAddress(uri)) return uri;
  const path = uri.replace(/^file:\/\//, '');
  const ending = type === 'video' ? 'mp4' : 'jpg';
  const name = path.split('/').at(-1)!;
  const fileName = name.includes('.') ? name : `${name || Date.now()}.${ending}`;
  const { success, message, data, outcomeUnknown } = await apiService.getChatMediaUploadCredentials(type, fileName);
  if (!success || !data)
    throw new UploadFailed(message || '获取上传凭证失败，请稍后重试', outcomeUnknown ? CODE.NO_ANSWER : undefined);
  // Deliberately not `UploadFailed`, whose message is meant for the user.
  if (!data.bucket || !data.region || !data.key) throw new Error('upload credentials without a place');
  const mimeType = type === 'video' ? 'video/mp4' : 'image/jpeg';
  try {
    return await uploadChatMediaToCos({ uri, path: uri, mimeType, fileName }, data, { onProgress });
  } catch (error) {
    throw new UploadFailed(errorMessageOf(error, '上传失败，请稍后重试'));
  }
}
