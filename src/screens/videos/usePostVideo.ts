import { useEffect, useRef, useState } from 'react';

import { useOneAtATime } from '../../hooks/useOneAtATime';
import { presentAlert } from '../../platform/alerts/alert';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showAlertAndWait } from '../../platform/alerts/dialogs';
import { log } from '../../platform/log';
import { appEvents } from '../../services/appEvents';
import { openRoute } from '../../services/navigation/openRoute';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useAuth } from '../../services/session/AuthContext';
import { belongsToPreviousUser } from '../../services/session/perUserList';
import { sessionState } from '../../services/session/session';
import { showToast } from '../../services/toast';
import { addDraft, type VideoContent } from '../../services/videos/drafts';
import { postVideo, type PostFailure } from '../../services/videos/postVideo';
import { offerToSaveDraft } from './offerToSaveDraft';

/** Posts the video in the editor. The user may leave meanwhile: the post continues, and becomes a draft if it fails. */
export function usePostVideo(onPosted: (content: VideoContent) => void) {
  const navigation = useAppNavigation();
  const { isLoggedIn } = useAuth();
  const { busy, run } = useOneAtATime();
  const [uploadProgress, setUploadProgress] = useState(0);
  const isScreenOpen = useRef(true);
  useEffect(() => {
    isScreenOpen.current = true;
    return () => void (isScreenOpen.current = false);
  }, []);

  const returnToFeed = () => {
    // If the user has already left the editor, don't refresh the feed: they may be watching a video.
    if (!isScreenOpen.current) return;
    appEvents.emit('life:videoFeedRefresh');
    navigation.goBack();
  };

  const post = async (content: VideoContent, dialogOrigin: DialogOrigin) => {
    if (!content.text.trim()) return presentAlert('提示', '请输入视频文案');
    if (!content.videoPath) return presentAlert('提示', '请先选择视频');
    if (!isLoggedIn) return presentAlert('提示', '请先登录');
    setUploadProgress(0);
    const author = sessionState().userKey;
    const origin = { ...dialogOrigin, actionName: `「${content.text.trim()}」` };
    const handleResult = async (failure?: PostFailure) => {
      if (!failure) {
        onPosted(content);
        await showAlertAndWait(origin, '提交成功', '视频已提交，等待审核通过后将在推荐流展示', [{ text: '确定' }]);
        return returnToFeed();
      }
      if (belongsToPreviousUser(author)) return offerToSaveDraft(content, author);
      if (!isScreenOpen.current) return saveDraftAfterFailure(content, author, failure, origin);
      return failure.isAlreadyShown ? undefined : showAlert(origin, failure.title, failure.message);
    };
    return postVideo(content, handleResult, setUploadProgress, origin);
  };

  return { busy, uploadProgress, post: (content: VideoContent) => void run((origin) => post(content, origin)) };
}

/**
 * Saves the text and the video as a draft, and tells the user. The editor, which had the only copy of them, is already
 * closed.
 */
async function saveDraftAfterFailure(
  content: VideoContent,
  author: string | null,
  { message, isOutcomeUnknown, isAlreadyShown }: PostFailure,
  origin: DialogOrigin,
): Promise<void> {
  const title = isOutcomeUnknown ? '提示' : '视频发布失败';
  try {
    await addDraft(content, author ?? undefined);
    // The user already knows about the failure, and the login screen may be open. Show a short message instead of an
    // alert.
    if (isAlreadyShown) return void showToast('内容已存入草稿箱');
    showAlert(origin, title, `${message}\n内容已存入草稿箱。`, [
      { text: '知道了' },
      { text: '查看草稿', onPress: () => openRoute('MyVideos', { initialTab: 'drafts' }) },
    ]);
  } catch (error) {
    log.warn('保存草稿失败:', error);
    showAlert(origin, title, message);
  }
}
