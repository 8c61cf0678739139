import type { Id } from '../../../api/core/fields';
import { addMyMaterial } from '../../../api/mall/materials';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { showAlert } from '../../../platform/alerts/alert';
import { log } from '../../../platform/log';
import { pickAndUploadMultipleImages } from '../../../services/uploads/pickAndUpload';

const MOST = 6;

/** Adds photos to a merchant's own pictures. */
export function useMaterialUpload(merchantId: Id | undefined, onAdded: () => void) {
  const { busy, run } = useOneAtATime();
  const upload = () =>
    run(async () => {
      if (!merchantId) return;
      try {
        const urls = await pickAndUploadMultipleImages({ scope: 'material', maxCount: MOST });
        if (urls.length === 0) return;
        let added = 0;
        let reason: string | undefined;
        for (const image_url of urls) {
          const { success, message } = await addMyMaterial({ user_id: merchantId, type: 'uploaded', image_url });
          if (success) added += 1;
          else reason ??= message;
        }
        onAdded();
        if (added < urls.length) {
          const count = `已添加 ${added} 张，${urls.length - added} 张未添加。`;
          showAlert('上传失败', `${added > 0 ? count : ''}${reason || '请稍后重试'}`);
        }
      } catch (error) {
        log.warn('上传素材失败:', error);
        showAlert('上传失败', (error instanceof Error && error.message) || '请稍后重试');
      }
    });
  return { uploading: busy, upload };
}
