import { useState } from 'react';

import type { VideoDetail, VideoItem } from '../../../api/base/videos';
import { readText } from '../../../api/core/fields';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { presentAlert } from '../../../platform/alerts/alert';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { askToSignIn } from '../../../services/session/askToSignIn';
import { useAuth } from '../../../services/session/AuthContext';
import { reachOut } from '../../../services/videos/reachOut';
import { useOwnUuid } from '../useOwnUuid';
import { useFollows } from './useFollows';
import { useLikes } from './useLikes';
import { useMarks } from './useMarks';

/** What viewers do with a video and its author. */
export function useVideoActions(
  inSight: VideoItem | undefined,
  edition: number,
  readDetail: (id: string) => Promise<VideoDetail | undefined>,
) {
  const navigation = useAppNavigation();
  const { isLoggedIn } = useAuth();
  const ownUuid = useOwnUuid();
  const likes = useLikes(inSight, edition, readDetail);
  const marks = useMarks(inSight && edition);
  const follows = useFollows(inSight);
  const { isBusy, run } = useOneAtATime();
  /** The video whose ways to be shared are offered: another one may be in sight by the time one is chosen. */
  const [shared, share] = useState<VideoItem>();
  const [sharing, setSharing] = useState(false);

  const write = async ({ author_uuid, author, avatar }: VideoItem, origin: DialogOrigin) => {
    const userId = readText(author_uuid);
    const asking = { ...origin, actionName: `「${readText(author) || '用户'}」` };
    const reached = await reachOut(asking, userId, '私信前需要先建立好友关系');
    if (!reached) return;
    if (reached.outcome === 'pending') return showAlert(asking, '提示', '已发送好友申请，待对方同意后可私信');
    if (navigation.isFocused())
      navigation.navigate('SingleChat', { userId, nickname: readText(author) || '用户', faceUrl: readText(avatar) });
  };

  return {
    ...likes,
    ...marks,
    ...follows,
    canFollow: ({ author_uuid }: VideoItem) => readText(author_uuid) !== '' && readText(author_uuid) !== ownUuid,
    openAuthor: ({ author_uuid, author, avatar }: VideoItem) => {
      const authorUuid = readText(author_uuid);
      if (!authorUuid) return presentAlert('提示', '暂无法查看作者主页');
      navigation.navigate('VideoAuthorProfile', {
        authorUuid,
        authorName: readText(author),
        authorAvatar: readText(avatar),
      });
    },
    isContacting: ({ author_uuid }: VideoItem) => isBusy(readText(author_uuid)),
    contact: (video: VideoItem) => {
      const authorUuid = readText(video.author_uuid);
      if (!isLoggedIn) return askToSignIn('私信');
      if (!authorUuid) return presentAlert('提示', '暂无法联系作者');
      if (authorUuid === ownUuid) return presentAlert('提示', '不能给自己发私信');
      void run(authorUuid, (origin) => write(video, origin));
    },
    shared,
    share,
    sharing,
    setSharing,
  };
}
