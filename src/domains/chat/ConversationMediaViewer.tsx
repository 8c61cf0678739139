import { MediaViewer } from '../../components/layers/MediaViewer';
import { getCachedMediaUri, needsTapToDownload } from '../../services/chat/media/cachedMedia';
import type { Entry } from '../../services/chat/store/entries';

interface Props {
  /** Messages of the conversation, from which the images and videos are taken. */
  entries: Entry[];
  /** Key of the message whose image or video is open. Undefined while the viewer is closed. */
  openedKey?: string;
  onClose: () => void;
  unplayableMessage?: string;
}

/**
 * Shows the images and videos of a conversation on the full screen, one after the other. Closes if the visible one is
 * revoked.
 */
export function ConversationMediaViewer({ entries, openedKey, onClose, unplayableMessage }: Props) {
  const media = entries.filter(({ key, type, imageUri, videoUri, isRevoked }) => {
    const uri = type === 'image' ? imageUri : type === 'video' ? videoUri : undefined;
    // Skip images and videos that need a tap to download, except for the one that the user has opened.
    return Boolean(uri) && !isRevoked && (key === openedKey || !needsTapToDownload(uri));
  });
  return (
    <MediaViewer
      staysOnTap="onPicture"
      visible={openedKey !== undefined}
      initialIndex={media.findIndex(({ key }) => key === openedKey)}
      media={media.map(({ key, type, imageUri, videoUri, videoSnapshotUri }) => {
        const isVideo = type === 'video';
        const uri = (isVideo ? videoUri : imageUri)!;
        const cover = needsTapToDownload(videoSnapshotUri) ? undefined : videoSnapshotUri || undefined;
        return { id: key, uri: getCachedMediaUri(uri) ?? uri, isVideo, cover };
      })}
      onClose={onClose}
      unplayableMessage={unplayableMessage}
    />
  );
}
