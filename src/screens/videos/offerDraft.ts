import { presentAlert } from '../../platform/alerts/alert';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { log } from '../../platform/log';
import { openRoute } from '../../services/navigation/openRoute';
import { belongsToPreviousUser } from '../../services/session/perUserList';
import { addDraft, type VideoContent } from '../../services/videos/drafts';

/**
 * For a post whose editor was left before it was kept. Nothing but an answer ends the question. When somebody else has
 * taken the author's place, it waits unseen for the author.
 */
export function offerDraft(content: VideoContent, author: string | null): void {
  if (belongsToPreviousUser(author)) {
    void addDraft(content, author).catch((error: unknown) => log.warn('保存草稿失败:', error));
    return;
  }
  const keep = async () => {
    const origin = { ...createDialogOrigin(), actionName: '视频草稿' };
    try {
      await addDraft(content, author ?? undefined);
      openRoute('MyVideos', { initialTab: 'drafts' });
    } catch (error) {
      log.warn('保存草稿失败:', error);
      showAlert(origin, '保存失败', '请稍后重试', [{ text: '好的', onPress: () => offerDraft(content, author) }]);
    }
  };
  presentAlert(
    '保存草稿？',
    '不保存的话，刚才编辑的内容会丢失',
    [
      { text: '不保存', style: 'cancel' },
      { text: '保存草稿', onPress: () => void keep() },
    ],
    // It is its author's, whoever else signs in meanwhile.
    { cancelable: false, isGlobal: true },
  );
}
