import type { ChatMediaUploadCredentials, MediaType } from '../../api/account/uploads';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows } from '../../api/core/fields';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { errorMessageOf } from '../../platform/errorMessageOf';
import { log } from '../../platform/log';
import { createThumbnail } from '../../platform/media/videoThumbnail';
import { confirmBeforeUnload } from '../../platform/view/confirmBeforeUnload';
import { uploadChatMediaToCos } from '../chat/media/uploadChatMedia';
import { sendExactlyOnce } from '../exactlyOnce/sendExactlyOnce';
import { sessionState } from '../session/session';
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
  const place = `${sessionState().userKey} ${key}`;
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
    return await store('image', await createThumbnail(videoPath), `${videoPath}#0`);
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
  /** People know: they have read of an earlier one, or the sign-in that is on its way up tells them. */
  isTold?: boolean;
}

/**
 * Stores a video and its cover and hands them in for review. `tell` hears what went wrong, if anything did; afterwards the
 * same content can be posted again. It goes on when the screen that began it has gone.
 */
export async function postVideo<Told>(
  { text, videoPath = '', coverPath, durationSeconds }: VideoContent,
  tell: (failure?: Failure) => Promise<Told> | Told,
  onProgress?: (share: number) => void,
  origin = createDialogOrigin(),
): Promise<Told> {
  const author = sessionState().userKey;
  let video_url: string;
  let cover_url: string | undefined;
  const stopAsking = confirmBeforeUnload();
  try {
    video_url = await store('video', videoPath, videoPath, onProgress);
    cover_url = coverPath ? await store('image', coverPath) : await storeFirstFrame(videoPath);
  } catch (error) {
    const { requiresLogin } = ((error as Error).cause ?? {}) as Partial<ApiResult>;
    return tell({ title: '错误', message: errorMessageOf(error, '上传失败，请稍后重试'), isTold: requiresLogin });
  } finally {
    stopAsking();
  }
  if (sessionState().userKey !== author) return tell({ title: '提交失败', message: '登录的账号已变更' });

  return sendExactlyOnce(
    {
      kind: 'post video',
      content: { video_url, cover_url, title: text.trim(), duration_seconds: durationSeconds },
      clue: video_url,
      called: `「${text.trim()}」`,
      whereToCheck: '我的视频',
      followUp: 'another',
      loadServerState: findPosted,
      send: ({ content }) => apiService.submitVideo(content),
      failureMessage: '请稍后重试',
    },
    (posted) => {
      if (posted.outcome === 'earlier' || posted.outcome === 'heldBack')
        return tell({ title: '提示', message: '', isTold: true });
      if (posted.outcome === 'unknown') return tell({ title: '提示', message: posted.message, unknown: true });
      if (posted.outcome === 'refused')
        return tell({ title: '提交失败', message: posted.message, isTold: posted.requiresLogin });
      places.clear();
      return tell();
    },
    origin,
  );
}

const REJECTED = 2;
/** In the order in which a video goes through them: one that is reviewed meanwhile stands in the next list. */
const REVIEWS = [0, 1, REJECTED];

async function findPosted({ clue }: { clue: string }) {
  for (const status of REVIEWS) {
    const { data, ...answer } = await apiService.getMyVideos({ status, page_size: 50 });
    const video = readRows(data?.list).find(({ video_url }) => video_url === clue);
    if (video || !answer.success) return { ...answer, data: video?.id, isRefused: status === REJECTED };
  }
  return { success: true };
}
