/*
 * Lets the merchant pick photos, uploads them and then records each one as an own image. The
 * records are sent one after the other, and their results are collected into at most one dialog.
 * `onAdded` is called after the records have been tried, even if some failed, so that the caller
 * can load the list again.
 */
import type { Id } from '../../../api/core/fields';
import { addMyMaterial } from '../../../api/mall/materials';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { getUserErrorMessage } from '../../../platform/getUserErrorMessage';
import { log } from '../../../platform/log';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { pickAndUploadMultipleImages } from '../../../services/uploads/pickAndUpload';
import { loadOwnMaterials } from './materialItem';

const MAX_PHOTOS = 6;

/** Lets the merchant choose photos, and adds them to the merchant's own images. */
export function useMaterialUpload(merchantId: Id | undefined, onAdded: () => void) {
  const { busy, run } = useOneAtATime();
  const upload = () =>
    run(async (origin) => {
      if (!merchantId) return;
      try {
        const urls = await pickAndUploadMultipleImages({ scope: 'material', maxCount: MAX_PHOTOS }, origin);
        if (urls.length === 0) return;
        let added = 0;
        let reason: string | undefined;
        // An outcome without a message is skipped, but still counts as not added. If a login is
        // needed, the loop ends without a dialog, since the remaining photos would need it too.
        // `??=` keeps the first reason.
        for (const image_url of urls) {
          const result = await addUploadedMaterial(merchantId, image_url, origin);
          if (result.outcome === 'done') added += 1;
          else if (!('message' in result)) continue;
          else if (result.requiresLogin) return onAdded();
          else reason ??= result.message;
        }
        onAdded();
        // With 4 photos of which 3 were added, the dialog says 已添加 3 张，1 张未添加。 and then the
        // reason. If none was added, it gives only the reason.
        if (added < urls.length) {
          const count = `已添加 ${added} 张，${urls.length - added} 张未添加。`;
          showAlert(origin, '上传失败', `${added > 0 ? count : ''}${reason || '请稍后重试'}`);
        }
      } catch (error) {
        log.warn('上传素材失败:', error);
        showAlert(origin, '上传失败', getUserErrorMessage(error, '请稍后重试'));
      }
    });
  return { uploading: busy, upload };
}

const addUploadedMaterial = (user_id: Id, image_url: string, origin: DialogOrigin) =>
  sendExactlyOnce(
    {
      kind: 'add picture',
      target: { user_id, image_url },
      actionName: '素材图片',
      whereToCheck: '我的素材',
      // The url identifies the photo: it has arrived if one of the uploaded images on the server
      // has the same url.
      loadServerState: async ({ target }) => {
        const { data, ...response } = await loadOwnMaterials(target.user_id, 'uploaded');
        return { ...response, data: data?.some(({ url }) => url === target.image_url) };
      },
      send: ({ target }) => addMyMaterial({ ...target, type: 'uploaded' }),
      failureMessage: '请稍后重试',
    },
    // No dialog for each photo: one dialog at the end reports all failures.
    (result) => result,
    origin,
  );
