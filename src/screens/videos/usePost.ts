/*
 * Checks the content of a new video post, sends it, and decides what happens with the result.
 * `post` passes `end` to `postVideo`, and `end` reads `isOpen` when the result is there, not when
 * the post began. After a success the editor closes, while a failure leads to an alert, an offered
 * draft or a saved draft, depending on who is signed in and whether the editor is still open.
 */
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
import { postVideo, type Failure } from '../../services/videos/postVideo';
import { offerDraft } from './offerDraft';

/** Posts what the editor holds. People may leave meanwhile: the post goes on, and nothing of it is lost. */
export function usePost(onPosted: (content: VideoContent) => void) {
  const navigation = useAppNavigation();
  const { isLoggedIn } = useAuth();
  const { busy, run } = useOneAtATime();
  const [share, setShare] = useState(0);
  // A ref, because `end` may run long after the render that created it and needs the present
  // value.
  const isOpen = useRef(true);
  useEffect(() => {
    // Set again here because React may run the cleanup and then the effect once more, as strict
    // mode does in development.
    isOpen.current = true;
    return () => void (isOpen.current = false);
  }, []);

  const finish = () => {
    // Whoever has gone on watches something else by now.
    if (!isOpen.current) return;
    appEvents.emit('life:videoFeedRefresh');
    navigation.goBack();
  };

  const post = async (content: VideoContent, dialogOrigin: DialogOrigin) => {
    if (!content.text.trim()) return presentAlert('提示', '请输入视频文案');
    if (!content.videoPath) return presentAlert('提示', '请先选择视频');
    if (!isLoggedIn) return presentAlert('提示', '请先登录');
    setShare(0);
    // Remembered before the upload, because another user may have signed in by the time it ends.
    const author = sessionState().userKey;
    const origin = { ...dialogOrigin, actionName: `「${content.text.trim()}」` };
    const end = async (failure?: Failure) => {
      if (!failure) {
        onPosted(content);
        // The user may leave while this alert is open, so `finish` checks `isOpen` only
        // afterwards.
        await showAlertAndWait(origin, '提交成功', '视频已提交，等待审核通过后将在推荐流展示', [{ text: '确定' }]);
        return finish();
      }
      // Comes before the check of the editor: content of an earlier user takes this path whether
      // the editor is open or closed.
      if (belongsToPreviousUser(author)) return offerDraft(content, author);
      if (!isOpen.current) return rescue(content, author, failure, origin);
      // The editor still holds the text and the video here, so no draft is needed.
      return failure.isTold ? undefined : showAlert(origin, failure.title, failure.message);
    };
    return postVideo(content, end, setShare, origin);
  };

  return { busy, share, post: (content: VideoContent) => void run((origin) => post(content, origin)) };
}

/** The editor has gone, and with it the only place of the text and the video. */
async function rescue(
  content: VideoContent,
  author: string | null,
  { message, unknown, isTold }: Failure,
  origin: DialogOrigin,
): Promise<void> {
  // If the outcome is unknown, the title must not say that the post has failed.
  const title = unknown ? '提示' : '视频发布失败';
  try {
    await addDraft(content, author ?? undefined);
    // Nothing lies over a sign-in that has opened.
    if (isTold) return void showToast('内容已存入草稿箱');
    showAlert(origin, title, `${message}\n内容已存入草稿箱。`, [
      { text: '知道了' },
      { text: '查看草稿', onPress: () => openRoute('MyVideos', { initialTab: 'drafts' }) },
    ]);
  } catch (error) {
    // Without a draft, the alert shows only the failure itself and doesn't mention the drafts.
    log.warn('保存草稿失败:', error);
    showAlert(origin, title, message);
  }
}
