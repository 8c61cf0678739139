/*
 * Shows the share sheet for a video and runs the chosen way of sharing. `video` decides whether
 * the sheet is visible, and `shownVideo` decides what it shares. The four targets use the same
 * link data, and each handler calls `reportShare` only after its own service has succeeded.
 */
import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import type { VideoItem } from '../../../api/base/videos';
import { readText } from '../../../api/core/fields';
import { ShareSheet } from '../../../components/layers/ShareSheet';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { copyText } from '../../../services/copyText';
import { shareText } from '../../../services/sharing/shareText';
import { loadShareThumbnail } from '../../../services/sharing/shareThumbnail';
import { shareToWechat } from '../../../services/sharing/shareToWechat';
import { getVideoShareLink } from '../../../services/videos/getVideoShareLink';
import type { ShareScene } from '../../../services/wechat/WeChatSdk';

interface Props {
  video: VideoItem | undefined;
  onClose: () => void;
  /** Called with true while WeChat is being opened, which may take some seconds. */
  onBusy: (busy: boolean) => void;
}

/** Lets the user choose how to share a video. Each successful share is reported to the server. */
export function ShareVideoSheet({ video, onClose, onBusy }: Props) {
  /** Keeps the video while the sheet slides out, although `video` is already undefined. */
  const [shownVideo, setShownVideo] = useState<VideoItem>();
  // Runs during rendering, so the sheet never appears with the previous video's link. When A is
  // followed by undefined and then B, A stays until B arrives.
  if (video && video !== shownVideo) setShownVideo(video);
  // Maps a cover's address to its thumbnail, for as long as this component is mounted.
  const [thumbnails] = useState(() => new Map<string, Promise<string>>());
  // Must stay below the hooks, because React needs the same hooks in each render.
  if (!shownVideo) return null;

  const shareLink = getVideoShareLink(shownVideo);
  const reportShare = () => void apiService.shareVideo(shownVideo.id);
  // Passed on as a function, so that building the sheet loads no image. Both WeChat targets share
  // the map: after sharing to a chat, sharing the same cover to the timeline doesn't start a
  // second load.
  const loadThumbnail = () => {
    const cover = readText(shownVideo.cover);
    const known = thumbnails.get(cover) ?? loadShareThumbnail(cover);
    thumbnails.set(cover, known);
    return known;
  };
  const shareWithWechat = (scene: ShareScene) => async () => {
    onBusy(true);
    // The result decides whether to report. The busy state ends after either answer.
    if (await shareToWechat({ ...shareLink, loadThumbnail }, scene)) reportShare();
    onBusy(false);
  };
  const copyLink = async () => {
    if (await copyText(shareLink.link, '链接已复制到剪贴板', { title: '已复制' })) reportShare();
  };
  const shareWithOtherApps = async () => {
    const origin = { ...createDialogOrigin(), actionName: '分享视频' };
    try {
      // The text and the link are joined by a line break, and the title is passed separately.
      await shareText(`${shareLink.text}\n${shareLink.link}`, shareLink.title);
      reportShare();
    } catch {
      // Cancelling and a missing share function both end here, so the message names both.
      showAlert(origin, '提示', '分享已取消或不可用');
    }
  };

  return (
    <ShareSheet
      visible={video !== undefined}
      title="分享视频"
      hint="选择分享方式"
      targets={[
        { label: '微信好友', icon: 'xweixin', onPress: shareWithWechat('session') },
        { label: '微信朋友圈', icon: 'aperture', onPress: shareWithWechat('timeline') },
        { label: '复制链接', icon: 'link', onPress: copyLink },
        { label: '更多分享…', icon: 'xgengduo', onPress: shareWithOtherApps },
      ]}
      onClose={onClose}
    />
  );
}
