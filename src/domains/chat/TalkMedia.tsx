import { MediaViewer } from '../../components/layers/MediaViewer';
import { getCachedMediaUri, needsTapToDownload } from '../../services/chat/media/cachedMedia';
import type { Entry } from '../../services/chat/store/entries';

interface Props {
  /** The talk; its pictures and videos are found here. */
  entries: Entry[];
  /** The key of the one that was opened. */
  viewing?: string;
  onClose: () => void;
  /** Said of a video that doesn't play. */
  unplayable?: string;
}

/** The pictures and videos of a talk over the whole screen, one after the other. */
export function TalkMedia({ entries, viewing, onClose, unplayable }: Props) {
  const media = entries.filter(({ key, type, imageUri, videoUri, isRevoked }) => {
    const uri = type === 'image' ? imageUri : type === 'video' ? videoUri : undefined;
    // Nobody comes by chance upon what waits to be asked for.
    return Boolean(uri) && !isRevoked && (key === viewing || !needsTapToDownload(uri));
  });
  return (
    <MediaViewer
      visible={viewing !== undefined}
      initialIndex={media.findIndex(({ key }) => key === viewing)}
      media={media.map(({ key, type, imageUri, videoUri, videoSnapshotUri }) => {
        const isVideo = type === 'video';
        const uri = (isVideo ? videoUri : imageUri)!;
        const cover = needsTapToDownload(videoSnapshotUri) ? undefined : videoSnapshotUri || undefined;
        return { id: key, uri: getCachedMediaUri(uri) ?? uri, isVideo, cover };
      })}
      onClose={onClose}
      unplayableMessage={unplayable}
    />
  );
}
