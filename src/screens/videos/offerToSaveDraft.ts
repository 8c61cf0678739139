import { presentAlert } from '../../platform/alerts/alert';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { log } from '../../platform/log';
import { openRoute } from '../../services/navigation/openRoute';
import { belongsToPreviousUser } from '../../services/session/perUserList';
import { addDraft, type VideoContent } from '../../services/videos/drafts';

/**
 * Asks whether to save a video post whose editor was closed without saving. The question stays until the user answers
 * it.
 *
 * If another user has signed in by now, saves the draft for its author without asking.
 *
 * `onSettled` is called when the draft is saved, or when the user has decided not to save it. Keep the text until then:
 * the question may also close without an answer, for example with the app.
 */
export function offerToSaveDraft(content: VideoContent, author: string | null, onSettled?: () => void): void {
  if (belongsToPreviousUser(author)) {
    void addDraft(content, author)
      .then(onSettled)
      .catch((error: unknown) => log.warn('保存草稿失败:', error));
    return;
  }
  const saveDraft = async () => {
    const origin = { ...createDialogOrigin(), actionName: '视频草稿' };
    try {
      await addDraft(content, author ?? undefined);
      onSettled?.();
      openRoute('MyVideos', { initialTab: 'drafts' });
    } catch (error) {
      log.warn('保存草稿失败:', error);
      const askAgain = () => offerToSaveDraft(content, author, onSettled);
      showAlert(origin, '保存失败', '请稍后重试', [{ text: '好的', onPress: askAgain }]);
    }
  };
  presentAlert(
    '保存草稿？',
    '不保存的话，刚才编辑的内容会丢失',
    [
      { text: '不保存', style: 'cancel', onPress: onSettled },
      { text: '保存草稿', onPress: () => void saveDraft() },
    ],
    // Keep the question open even if another user signs in, because the draft belongs to its author. If the question
    // closes without an answer, `onDismiss` does nothing: by default, the alert would count this as 不保存.
    { cancelable: false, isGlobal: true, onDismiss: () => {} },
  );
}
