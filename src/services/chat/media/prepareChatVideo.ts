import { log } from '../../../platform/log';
import { compressVideo } from '../../../platform/media/compressVideo';
import { copyToCache, deleteLocalFile } from '../../../platform/storage/localFiles';

export interface PreparedChatVideo {
  /** Without "file://". */
  path: string;
  uri: string;
  fileName: string;
  mimeType: 'video/mp4';
  /**
   * Set if a video from another app couldn't be copied or compressed. The upload must then read this `content://`
   * address.
   */
  androidOriginalPath?: string;
  /** Call after the upload. Deletes the compressed copy. */
  cleanup: () => Promise<void>;
}

/**
 * Compresses a video before the upload, on phones where the video picker doesn't do that. Returns the original if
 * compressing fails.
 */
export async function prepareChatVideoForUpload(pathOrUri: string): Promise<PreparedChatVideo> {
  const source = pathOrUri.trim();
  const isFromOtherApp = source.startsWith('content://');
  const original = describeFile(source);
  if (!compressVideo) return original;

  let copy: string | undefined;
  const now = Date.now();
  if (isFromOtherApp) {
    try {
      copy = await copyToCache(source, `cs_vid_in_${now}.mp4`);
    } catch (error) {
      log.warn('[prepareChatVideoForUpload] content 复制失败，跳过转码', error);
      return { ...original, androidOriginalPath: source };
    }
  }
  try {
    const compressed = describeFile(await compressVideo(copy ?? original.uri));
    return { ...compressed, fileName: `cs_${now}.mp4`, cleanup: () => deleteQuietly(compressed.uri) };
  } catch (error) {
    log.warn('[prepareChatVideoForUpload] Android 转码失败，使用原文件', error);
    return { ...original, ...(isFromOtherApp && { androidOriginalPath: source }) };
  } finally {
    if (copy) await deleteQuietly(copy);
  }
}

function describeFile(source: string): PreparedChatVideo {
  const path = source.replace(/^file:\/\//, '');
  return {
    path,
    uri: /^\w+:/.test(source) ? source : `file://${path}`,
    fileName: path.split('/').at(-1) || `v_${Date.now()}.mp4`,
    mimeType: 'video/mp4',
    cleanup: async () => {},
  };
}

const deleteQuietly = (file: string) => deleteLocalFile(file).catch(() => {});
