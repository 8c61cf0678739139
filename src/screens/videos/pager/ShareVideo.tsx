/*
 * Offers a video to WeChat, the clipboard or other apps, and counts a share once its service
 * reports success. The sheet opens when `video` is set and closes when it becomes undefined, while
 * `offered` keeps the last video for the texts and links.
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
import { sharedVideo } from '../../../services/videos/share';
import type { ShareScene } from '../../../services/wechat/WeChatSdk';

interface Props {
  video: VideoItem | undefined;
  onClose: () => void;
  /** WeChat is being asked, which may take some seconds. */
  onBusy: (busy: boolean) => void;
}

/** Where a video can be sent to. Each share that came about is counted. */
export function ShareVideo({ video, onClose, onBusy }: Props) {
  /** What is offered stays on the sheet while it leaves. */
  const [offered, setOffered] = useState<VideoItem>();
  // Setting state while rendering makes React render again at once with the new video. The
  // comparison ends this after one extra pass. An undefined `video` is skipped, so the old one
  // stays.
  if (video && video !== offered) setOffered(video);
  // Created once and kept between renders, so reopening the sheet can reuse a thumbnail.
  const [thumbnails] = useState(() => new Map<string, Promise<string>>());
  if (!offered) return null;

  const shared = sharedVideo(offered);
  // Not awaited: the user doesn't wait for the count.
  const count = () => void apiService.shareVideo(offered.id);
  const loadThumbnail = () => {
    const cover = readText(offered.cover);
    // The promise is stored, not its result, so a second request for the same cover joins a load
    // that is still running.
    const known = thumbnails.get(cover) ?? loadShareThumbnail(cover);
    thumbnails.set(cover, known);
    return known;
  };
  // Calling this with a scene only builds the handler. Nothing is sent until the button is
  // pressed.
  const toWechat = (scene: ShareScene) => async () => {
    onBusy(true);
    if (await shareToWechat({ ...shared, loadThumbnail }, scene)) count();
    onBusy(false);
  };
  const copy = async () => {
    if (await copyText(shared.link, '链接已复制到剪贴板', { title: '已复制' })) count();
  };
  const toOthers = async () => {
    // Created before the wait, so it describes the moment of the press.
    const origin = { ...createDialogOrigin(), actionName: '分享视频' };
    try {
      await shareText(`${shared.text}\n${shared.link}`, shared.title);
      count();
    } catch {
      showAlert(origin, '提示', '分享已取消或不可用');
    }
  };

  return (
    <ShareSheet
      visible={video !== undefined}
      title="分享视频"
      hint="选择分享方式"
      targets={[
        { label: '微信好友', icon: 'xweixin', onPress: toWechat('session') },
        { label: '微信朋友圈', icon: 'aperture', onPress: toWechat('timeline') },
        { label: '复制链接', icon: 'link', onPress: copy },
        { label: '更多分享…', icon: 'xgengduo', onPress: toOthers },
      ]}
      onClose={onClose}
    />
  );
}
