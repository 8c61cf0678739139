import type { ChatMediaUploadCredentials, MediaType } from '../../api/account/uploads';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows } from '../../api/core/fields';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { getUserErrorMessage } from '../../platform/getUserErrorMessage';
import { log } from '../../platform/log';
import { createThumbnail } from '../../platform/media/videoThumbnail';
import { uploadChatMediaToCos } from '../chat/media/uploadChatMedia';
import { sendExactlyOnce } from '../exactlyOnce/sendExactlyOnce';
import { sessionState } from '../session/session';
import type { VideoContent } from './drafts';

/** Where a file is uploaded. `url` is set when the upload is finished. */
interface UploadTarget {
  credentials: ChatMediaUploadCredentials;
  url?: string;
}

/**
 * Upload targets by user and file. If the user posts again after an error, finished files aren't uploaded again, and
 * interrupted uploads continue.
 */
const uploadTargets = new Map<string, UploadTarget>();

const FILE_TYPES = {
  video: { mimeType: 'video/mp4', extension: 'mp4' },
  image: { mimeType: 'image/jpeg', extension: 'jpg' },
} as const;

/** Returns the name of a file. In browsers, paths don't contain a file name, so a new one is created. */
function getFileName(path: string, extension: string): string {
  const name = path.split('/').at(-1) ?? '';
  return name.includes('.') ? name : `${Date.now()}.${extension}`;
}

const areExpired = ({ expiredTime }: ChatMediaUploadCredentials) =>
  expiredTime !== undefined && expiredTime * 1000 < Date.now();

async function uploadOnce(
  type: MediaType,
  path: string,
  key = path,
  onProgress?: (share: number) => void,
): Promise<string> {
  const { mimeType, extension } = FILE_TYPES[type];
  const fileName = getFileName(path, extension);
  const targetKey = `${sessionState().userKey} ${key}`;
  let target = uploadTargets.get(targetKey);
  if (target?.url) return target.url;
  if (!target || areExpired(target.credentials)) {
    const response = await apiService.getVideoUploadCredentials(type, fileName);
    if (!response.success || !response.data)
      throw new Error(response.message || '获取上传凭证失败', { cause: response });
    target = { credentials: response.data };
    uploadTargets.set(targetKey, target);
  }
  target.url = await uploadChatMediaToCos({ uri: path, path, mimeType, fileName }, target.credentials, {
    onProgress,
  });
  return target.url;
}

/**
 * Uploads the first frame of the video as its cover. Returns undefined if this fails, because the user didn't choose a
 * cover and can post without one.
 */
async function uploadFirstFrame(videoPath: string): Promise<string | undefined> {
  try {
    return await uploadOnce('image', await createThumbnail(videoPath), `${videoPath}#0`);
  } catch (error) {
    log.warn('视频封面生成失败:', error);
    return undefined;
  }
}

export interface PostFailure {
  title: string;
  message: string;
  /** Whether the video may have been posted although an error occurred. */
  isOutcomeUnknown?: boolean;
  /**
   * Whether the user already knows about the failure: from another dialog, or because the sign-in page opens and tells
   * them.
   */
  isAlreadyShown?: boolean;
}

/**
 * Uploads a video and its cover, and submits them for review. Continues even if the user leaves the screen.
 *
 * Calls `showResult` with the failure, or without arguments after a success. After a failure, the same content can be
 * posted again.
 */
export async function postVideo<Returned>(
  { text, videoPath = '', coverPath, durationSeconds }: VideoContent,
  showResult: (failure?: PostFailure) => Promise<Returned> | Returned,
  onProgress?: (share: number) => void,
  origin = createDialogOrigin(),
): Promise<Returned> {
  const author = sessionState().userKey;
  let video_url: string;
  let cover_url: string | undefined;
  try {
    video_url = await uploadOnce('video', videoPath, videoPath, onProgress);
    cover_url = coverPath ? await uploadOnce('image', coverPath) : await uploadFirstFrame(videoPath);
  } catch (error) {
    const { requiresLogin } = ((error as Error).cause ?? {}) as Partial<ApiResult>;
    return showResult({
      title: '错误',
      message: getUserErrorMessage(error, '上传失败，请稍后重试'),
      isAlreadyShown: requiresLogin,
    });
  }
  if (sessionState().userKey !== author) return showResult({ title: '提交失败', message: '登录的账号已变更' });

  return sendExactlyOnce(
    {
      kind: 'post video',
      content: { video_url, cover_url, title: text.trim(), duration_seconds: durationSeconds },
      lookupData: video_url,
      actionName: `「${text.trim()}」`,
      whereToCheck: '我的视频',
      followUp: 'another',
      loadServerState: findPostedVideo,
      send: ({ content }) => apiService.submitVideo(content),
      failureMessage: '请稍后重试',
    },
    (posted) => {
      if (posted.outcome === 'earlier' || posted.outcome === 'heldBack')
        return showResult({ title: '提示', message: '', isAlreadyShown: true });
      if (posted.outcome === 'unknown')
        return showResult({ title: '提示', message: posted.message, isOutcomeUnknown: true });
      if (posted.outcome === 'refused')
        return showResult({ title: '提交失败', message: posted.message, isAlreadyShown: posted.requiresLogin });
      uploadTargets.clear();
      return showResult();
    },
    origin,
  );
}

const REJECTED = 2;
/**
 * 0: waiting for review, 1: published, 2: rejected. The lists are searched in this order, so that a video is found even
 * if it is reviewed during the search.
 */
const REVIEW_STATUSES = [0, 1, REJECTED];

async function findPostedVideo({ lookupData }: { lookupData: string }) {
  for (const status of REVIEW_STATUSES) {
    const { data, ...response } = await apiService.getMyVideos({ status, page_size: 50 });
    const video = readRows(data?.list).find(({ video_url }) => video_url === lookupData);
    if (video || !response.success) return { ...response, data: video?.id, isRefused: status === REJECTED };
  }
  return { success: true };
}
