import { log } from '../../../platform/log';
import { compressVideo } from '../../../platform/media/compressVideo';
import { copyToCache, deleteLocalFile } from '../../../platform/storage/localFiles';

export interface PreparedChatVideo {
  /** Without "file://". */
  path: string;
  uri: string;
  fileName: string;
  mimeType: 'video/mp4';
  /** Where the upload has to read the video when no copy could be made. */
  androidOriginalPath?: string;
  /** For when the upload is over. */
  cleanup: () => Promise<void>;
}

/** Makes a video small enough to travel, where the phone has not done so itself. The original serves when that fails. */
export async function prepareChatVideoForUpload(pathOrUri: string): Promise<PreparedChatVideo> {
  const source = pathOrUri.trim();
  const isLent = source.startsWith('content://');
  const original = described(source);
  if (!compressVideo) return original;

  let copy: string | undefined;
  const now = Date.now();
  if (isLent) {
    try {
      copy = await copyToCache(source, `cs_vid_in_${now}.mp4`);
    } catch (error) {
      log.warn('[prepareChatVideoForUpload] content 复制失败，跳过转码', error);
      return { ...original, androidOriginalPath: source };
    }
  }
  try {
    const compressed = described(await compressVideo(copy ?? original.uri));
    return { ...compressed, fileName: `cs_${now}.mp4`, cleanup: () => remove(compressed.uri) };
  } catch (error) {
    log.warn('[prepareChatVideoForUpload] Android 转码失败，使用原文件', error);
    return { ...original, ...(isLent && { androidOriginalPath: source }) };
  } finally {
    if (copy) await remove(copy);
  }
}

function described(source: string): PreparedChatVideo {
  const path = source.replace(/^file:\/\//, '');
  return {
    path,
    uri: /^\w+:/.test(source) ? source : `file://${path}`,
    fileName: path.split('/').at(-1) || `v_${Date.now()}.mp4`,
    mimeType: 'video/mp4',
    cleanup: async () => {},
  };
}

const remove = (file: string) => deleteLocalFile(file).catch(() => {});
