import type { Id } from '../../../api/core/fields';
import { addMyMaterial } from '../../../api/mall/materials';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { errorMessageOf } from '../../../platform/errorMessageOf';
import { log } from '../../../platform/log';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { pickAndUploadMultipleImages } from '../../../services/uploads/pickAndUpload';
import { loadOwn } from './materialItem';

const MOST = 6;

/** Adds photos to a merchant's own pictures. */
export function useMaterialUpload(merchantId: Id | undefined, onAdded: () => void) {
  const { busy, run } = useOneAtATime();
  const upload = () =>
    run(async (origin) => {
      if (!merchantId) return;
      try {
        const urls = await pickAndUploadMultipleImages({ scope: 'material', maxCount: MOST }, origin);
        if (urls.length === 0) return;
        let added = 0;
        let reason: string | undefined;
        for (const image_url of urls) {
          const settled = await addPicture(merchantId, image_url, origin);
          if (settled.outcome === 'done') added += 1;
          else if (!('message' in settled)) continue;
          else if (settled.requiresLogin) return onAdded();
          else reason ??= settled.message;
        }
        onAdded();
        if (added < urls.length) {
          const count = `已添加 ${added} 张，${urls.length - added} 张未添加。`;
          showAlert(origin, '上传失败', `${added > 0 ? count : ''}${reason || '请稍后重试'}`);
        }
      } catch (error) {
        log.warn('上传素材失败:', error);
        showAlert(origin, '上传失败', errorMessageOf(error, '请稍后重试'));
      }
    });
  return { uploading: busy, upload };
}

const addPicture = (user_id: Id, image_url: string, origin: DialogOrigin) =>
  sendExactlyOnce(
    {
      kind: 'add picture',
      of: { user_id, image_url },
      called: '素材图片',
      whereToCheck: '我的素材',
      loadServerState: async ({ of }) => {
        const { data, ...answer } = await loadOwn(of.user_id, 'uploaded');
        return { ...answer, data: data?.some(({ url }) => url === of.image_url) };
      },
      send: ({ of }) => addMyMaterial({ ...of, type: 'uploaded' }),
      failureMessage: '请稍后重试',
    },
    // All of them are told of together.
    (result) => result,
    origin,
  );
