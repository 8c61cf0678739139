/*
 * Collects up to 20 pictures from the camera, the album or the material library and lets the user
 * remove one or make it the cover. The list belongs to the parent: each edit is sent through
 * onChange as a function of the current list, because picking and uploading take time and the list
 * may change meanwhile. Camera and album pictures are stored first, and then all three sources end
 * in append.
 */
import { useState } from 'react';

import { PhotosField } from '../../../components/controls/PhotosField';
import { ActionSheet } from '../../../components/layers/ActionSheet';
import { useChooserScreen } from '../../../hooks/useChooserScreen';
import type { PhotoUploads } from '../../../hooks/usePhotoUploads';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import { errorMessageOf } from '../../../platform/errorMessageOf';
import { log } from '../../../platform/log';
import type { PickedMedia } from '../../../platform/media/pickMedia';
import { pickPhotos, storePhotos, tellTooMany } from '../../../services/uploads/pickAndUpload';

/**
 * Limits the list itself, the count shown by the field and the room offered to the pickers.
 */
const MOST = 20;

const FORM = { compressImageMaxWidth: 800, compressImageMaxHeight: 800 };

type Source = 'camera' | 'album';

const FAILED: Record<Source, string> = { camera: '拍照失败，请重试', album: '选择图片失败，请重试' };

interface Props {
  images: string[];
  /**
   * Receives a function, not a finished list. The parent has to apply it to its latest pictures.
   */
  onChange: (change: (images: string[]) => string[]) => void;
  uploads: PhotoUploads;
}

/** The pictures of an article. The first one is its cover. */
export function GoodsPhotos({ images, onChange, uploads }: Props) {
  const [choosing, setChoosing] = useState(false);
  // Counted from the pictures of this render. An upload keeps the number from when it began, which
  // is why append limits the list a second time.
  const room = MOST - images.length;

  // With 18 pictures the room is 2, so 3 added ones are cut to 2 and the message reports 2. The
  // default for tooMany compares the lengths; add passes its own flag, because the picker may
  // already have shortened the selection.
  const append = (added: string[], origin = createDialogOrigin(), tooMany = added.length > room) => {
    const fitting = added.slice(0, room);
    // If the list has grown to 19 since then, 19 + 2 gives 21 and the final slice keeps 20.
    onChange((present) => [...present, ...fitting].slice(0, MOST));
    if (tooMany) tellTooMany(origin, MOST, fitting.length);
  };
  const openLibrary = useChooserScreen('MaterialLibrary', (chosen) => append(chosen), { maxSelect: room });

  // Runs inside trackUpload, so picking and storing count as one upload. Separate try blocks give
  // each step its own message, and a failed pick returns before anything is stored.
  const add = (from: Source) =>
    uploads.trackUpload('images', async (origin) => {
      const photographs = { ...origin, actionName: '商品图片' };
      let tooMany = false;
      let photos: PickedMedia[];
      try {
        photos = await pickPhotos({
          ...FORM,
          from,
          count: from === 'camera' ? 1 : room,
          cropping: from === 'camera',
          cropTitle: '裁剪图片',
          onTooMany: () => {
            tooMany = true;
          },
        });
      } catch (error) {
        log.warn('选择商品图片失败:', error);
        return showAlert(photographs, '错误', errorMessageOf(error, FAILED[from]));
      }
      try {
        append(await storePhotos(photos, { scope: 'material', outlivesSession: true }), photographs, tooMany);
      } catch (error) {
        log.warn('上传商品图片失败:', error);
        showAlert(photographs, '上传失败', errorMessageOf(error, '请稍后重试'));
      }
    });

  const remove = async (index: number) => {
    // Remembers the picture before the question is asked, because the index may point to another
    // one by the time the user answers.
    const uri = images[index];
    if (
      !(await showConfirm(createDialogOrigin(), '确认删除', '确定要删除这张图片吗？', {
        yes: '删除',
        no: '取消',
        isDestructive: true,
      }))
    )
      return;
    // Removes the picture only if it is still at the same place; otherwise the list stays as it
    // is.
    onChange((present) => (present[index] === uri ? present.toSpliced(index, 1) : present));
  };

  // Choosing a cover moves that picture to the front and keeps the order of the others: index 2 of
  // a, b, c gives c, a, b. toSpliced works on a copy, so the current list isn't modified.
  return (
    <>
      <PhotosField
        showsCount
        large
        label="商品图片（最多20张，建议3～9张）"
        hint="上传的图片主要用于商品展示，首张将作为主图。支持多选，点击图片可设为首图封面。"
        uris={images}
        maxPhotos={MOST}
        isUploading={uploads.busy}
        placeholder="添加图片"
        onAdd={() => setChoosing(true)}
        onRemove={(index) => void remove(index)}
        onChooseCover={(index) => onChange((present) => [present[index]!, ...present.toSpliced(index, 1)])}
      />
      <ActionSheet
        visible={choosing}
        title="选择图片"
        message={`上传的图片主要用于商品展示，支持多选。最多可再添加${room}张（建议单商品 3～9 张）。`}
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
