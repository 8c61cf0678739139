/*
 * Manages the product photos of the editor: adding from three sources, removing, and moving one to
 * the front as the cover. Camera and album photos go through pickPhotos and uploadPhotos, while
 * the material library hands over its chosen entries directly; both ways meet in append, which
 * enforces the limit. No list is stored here. Changes go to the parent as functions, so a slow
 * upload works on the list as it is when the upload ends.
 */
import { useState } from 'react';

import { PhotosField } from '../../../components/controls/PhotosField';
import { ActionSheet } from '../../../components/layers/ActionSheet';
import { useChooserScreen } from '../../../hooks/useChooserScreen';
import type { PhotoUploads } from '../../../hooks/usePhotoUploads';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import { getUserErrorMessage } from '../../../platform/getUserErrorMessage';
import { log } from '../../../platform/log';
import type { PickedMedia } from '../../../platform/media/pickMedia';
import { pickPhotos, showImageLimitAlert, uploadPhotos } from '../../../services/uploads/pickAndUpload';

const MAX_PHOTOS = 20;

/**
 * Spread into the options of pickPhotos, so the same bounds of 800 by 800 apply to the camera and
 * the album.
 */
const PHOTO_SIZE = { compressImageMaxWidth: 800, compressImageMaxHeight: 800 };

type Source = 'camera' | 'album';

/**
 * Fallback texts for a failed pick, passed to getUserErrorMessage with the error. The Record type
 * demands a text for each source.
 */
const FAILURE_MESSAGES: Record<Source, string> = { camera: '拍照失败，请重试', album: '选择图片失败，请重试' };

interface Props {
  images: string[];
  onChange: (change: (images: string[]) => string[]) => void;
  uploads: PhotoUploads;
}

/** The photos of a product. The first one is the cover. */
export function GoodsPhotosField({ images, onChange, uploads }: Props) {
  const [choosing, setChoosing] = useState(false);
  // Also serves as the selection limit of the library and the album, and appears in the text of
  // the sheet.
  const freeSlots = MAX_PHOTOS - images.length;

  // The defaults suit the library, which passes just the chosen entries. With 19 photos and 3
  // added ones, one slot is free: tooMany is true, one photo is kept and the alert reports 1.
  const append = (added: string[], origin = createDialogOrigin(), tooMany = added.length > freeSlots) => {
    const fitting = added.slice(0, freeSlots);
    // Two additions can overlap, each having counted the free slots before the other finished. The
    // second slice therefore checks the limit against the current list.
    onChange((present) => [...present, ...fitting].slice(0, MAX_PHOTOS));
    if (tooMany) showImageLimitAlert(origin, MAX_PHOTOS, fitting.length);
  };
  const openLibrary = useChooserScreen('MaterialLibrary', (chosen) => append(chosen), { maxSelect: freeSlots });

  // A camera shot is a single photo and gets cropped; the album allows as many as there are free
  // slots, without cropping. The origin from trackUpload is passed on to the dialogs with its own
  // action name.
  const add = (from: Source) =>
    uploads.trackUpload('images', async (origin) => {
      const photosOrigin = { ...origin, actionName: '商品图片' };
      // Set by the callback during picking but reported by append after the upload, when the
      // number of photos that were really added is known.
      let tooMany = false;
      let photos: PickedMedia[];
      try {
        photos = await pickPhotos({
          ...PHOTO_SIZE,
          from,
          count: from === 'camera' ? 1 : freeSlots,
          cropping: from === 'camera',
          cropTitle: '裁剪图片',
          onTooMany: () => {
            tooMany = true;
          },
        });
      } catch (error) {
        log.warn('选择商品图片失败:', error);
        return showAlert(photosOrigin, '错误', getUserErrorMessage(error, FAILURE_MESSAGES[from]));
      }
      // append runs after the await, so a failed upload leaves the list unchanged. The photos of
      // one selection are added together.
      try {
        append(await uploadPhotos(photos, { scope: 'material', continuesAfterSignIn: true }), photosOrigin, tooMany);
      } catch (error) {
        log.warn('上传商品图片失败:', error);
        showAlert(photosOrigin, '上传失败', getUserErrorMessage(error, '请稍后重试'));
      }
    });

  const remove = async (index: number) => {
    // Taken before the dialog opens, to recognise the photo again afterwards.
    const uri = images[index];
    if (
      !(await showConfirm(createDialogOrigin(), '确认删除', '确定要删除这张图片吗？', {
        yes: '删除',
        no: '取消',
        isDestructive: true,
      }))
    )
      return;
    // If the photo has moved meanwhile, for example because another one became the cover, nothing
    // is removed. Without the comparison the index could delete the wrong photo.
    onChange((present) => (present[index] === uri ? present.toSpliced(index, 1) : present));
  };

  // The cover has no field of its own; it is simply the first entry. Making index 1 of a, b, c the
  // cover gives b, a, c.
  return (
    <>
      <PhotosField
        showsCount
        large
        label="商品图片（最多20张，建议3～9张）"
        hint="上传的图片主要用于商品展示，首张将作为主图。支持多选，点击图片可设为首图封面。"
        uris={images}
        maxPhotos={MAX_PHOTOS}
        isUploading={uploads.busy}
        placeholder="添加图片"
        onAdd={() => setChoosing(true)}
        onRemove={(index) => void remove(index)}
        onChooseCover={(index) => onChange((present) => [present[index]!, ...present.toSpliced(index, 1)])}
      />
      <ActionSheet
        visible={choosing}
        title="选择图片"
        message={`上传的图片主要用于商品展示，支持多选。最多可再添加${freeSlots}张（建议单商品 3～9 张）。`}
        actions={[
          { label: '从素材库选择', onPress: openLibrary },
          { label: '拍照', onPress: () => void add('camera') },
          { label: '从相册选择', onPress: () => void add('album') },
        ]}
        onClose={() => setChoosing(false)}
      />
    </>
  );
}
