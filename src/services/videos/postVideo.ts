import type { ChatMediaUploadCredentials, MediaType } from '../../api/account/uploads';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows } from '../../api/core/fields';
import { errorWords } from '../../platform/errorWords';
import { log } from '../../platform/log';
import { videoFrame } from '../../platform/media/videoFrame';
import { uploadChatMediaToCos } from '../chat/media/uploadChatMedia';
import { sessionState } from '../session/session';
import { settle } from '../settle/settle';
import type { VideoContent } from './drafts';

/** Where a file goes, and its address once it lies there. */
interface Place {
  credentials: ChatMediaUploadCredentials;
  address?: string;
}

/** By user and file: a second attempt goes on where the first one broke off, and sends nothing twice. */
const places = new Map<string, Place>();

const FORMS = {
  video: { mimeType: 'video/mp4', ending: 'mp4' },
  image: { mimeType: 'image/jpeg', ending: 'jpg' },
} as const;

/** A browser's path has no name at its end. */
function nameOf(path: string, ending: string): string {
  const name = path.split('/').at(-1) ?? '';
  return name.includes('.') ? name : `${Date.now()}.${ending}`;
}

const isOver = ({ expiredTime }: ChatMediaUploadCredentials) =>
  expiredTime !== undefined && expiredTime * 1000 < Date.now();

async function store(type: MediaType, path: string, key = path, onProgress?: (share: number) => void): Promise<string> {
  const { mimeType, ending } = FORMS[type];
  const fileName = nameOf(path, ending);
  const place = `${sessionState().personKey} ${key}`;
  let known = places.get(place);
  if (known?.address) return known.address;
  if (!known || isOver(known.credentials)) {
    const answer = await apiService.getVideoUploadCredentials(type, fileName);
    if (!answer.success || !answer.data) throw new Error(answer.message || '获取上传凭证失败', { cause: answer });
    known = { credentials: answer.data };
    places.set(place, known);
  }
  known.address = await uploadChatMediaToCos({ uri: path, path, mimeType, fileName }, known.credentials, {
    onProgress,
  });
  return known.address;
}

/** People who chose no cover can do without one. */
async function storeFirstFrame(videoPath: string): Promise<string | undefined> {
  try {
    return await store('image', await videoFrame(videoPath), `${videoPath}#0`);
  } catch (error) {
    log.warn('视频封面生成失败:', error);
    return undefined;
  }
}

export interface Failure {
  title: string;
  message: string;
  /** It may have gone out all the same. */
  unknown?: boolean;
  /** The session has ended, and the sign-in is on its way up. */
  requiresLogin?: boolean;
}

/**
 * Stores a video and its cover and hands them in for review. Yields what went wrong; afterwards the same content can be
 * posted again. It goes on when the screen that began it has gone.
 */
export async function postVideo(
  { text, videoPath = '', coverPath, durationSeconds }: VideoContent,
  onProgress?: (share: number) => void,
): Promise<Failure | undefined> {
  const author = sessionState().personKey;
  let video_url: string;
  let cover_url: string | undefined;
  try {
    video_url = await store('video', videoPath, videoPath, onProgress);
    cover_url = coverPath ? await store('image', coverPath) : await storeFirstFrame(videoPath);
  } catch (error) {
    const { requiresLogin } = ((error as Error).cause ?? {}) as Partial<ApiResult>;
    return { title: '错误', message: errorWords(error, '上传失败，请稍后重试'), requiresLogin };
  }
  if (sessionState().personKey !== author) return { title: '提交失败', message: '登录的账号已变更' };

  const posted = await settle({
    what: `post video ${video_url}`,
    where: '我的视频',
    trace: async () => {
      const { data, ...answer } = await apiService.getMyVideos({ status: 0, page_size: 50 });
      return { ...answer, data: readRows(data?.list).find((video) => video.video_url === video_url)?.id };
    },
    send: () => apiService.submitVideo({ video_url, cover_url, title: text.trim(), duration_seconds: durationSeconds }),
  });
  if (posted.outcome === 'unknown') return { title: '提示', message: posted.message, unknown: true };
  if (posted.outcome === 'refused')
    return { title: '提交失败', message: posted.message, requiresLogin: posted.requiresLogin };
  places.clear();
  return undefined;
}
