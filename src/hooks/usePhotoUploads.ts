import { useEffect, useRef, useState } from 'react';

import { presentAlert } from '../platform/alerts/alert';
import type { DialogOrigin } from '../platform/alerts/dialogOrigin';
import { showAlert } from '../platform/alerts/dialogs';
import { getUserErrorMessage } from '../platform/getUserErrorMessage';
import { log } from '../platform/log';
import { createSerialQueue } from '../services/exactlyOnce/createSerialQueue';
import { pickPhotos, showImageLimitAlert, uploadPhotos, type PhotoOptions } from '../services/uploads/pickAndUpload';
import { useOneAtATime } from './useOneAtATime';

type Source = 'camera' | 'album';

export interface PhotoRequest extends PhotoOptions {
  /** Title of the dialog that asks for camera or album, such as "上传营业执照" (upload business licence). */
  title: string;
  text?: string;
  /** Lets the user crop the photo, if it comes from the album. */
  cropping?: boolean;
  /** How many photos the user may choose from the album; 1 by default. */
  count?: number;
}

const UPLOAD_FAILED_MESSAGES: Record<Source, string> = {
  camera: '拍照上传失败，请检查网络后重试',
  album: '图片上传失败，请检查网络后重试',
};

/**
 * Uploads the photos of a form. Each photo field is a slot of its own, so that the user can choose the next photo
 * during an upload.
 *
 * Uploads run one after another. Their results are ignored if the form was reset or closed in the meantime. If the
 * session expires, the uploads continue after the user has signed in again.
 */
export function usePhotoUploads(formResetCount: number) {
  const { run } = useOneAtATime();
  const [runInOrder] = useState(createSerialQueue);
  const [busySlots, setBusySlots] = useState<string[]>([]);
  const currentResetCount = useRef<number>(undefined);
  useEffect(() => {
    currentResetCount.current = formResetCount;
    return () => void (currentResetCount.current = undefined);
  }, [formResetCount]);

  const markDone = (slot: string) => setBusySlots((busy) => busy.toSpliced(busy.indexOf(slot), 1));

  /**
   * Lets the user take or choose a photo, and uploads it. The slot stays busy until `onUploaded` has ended, which may
   * also read the text in the photo.
   */
  const upload = (
    slot: string,
    { title, text = '请选择图片来源：', cropping, count = 1, ...photo }: PhotoRequest,
    onUploaded: (address: string, isCurrent: () => boolean) => Promise<void> | void,
  ) =>
    run(slot, async (origin) => {
      const photoOrigin = { ...origin, actionName: title };
      const source = await askForSource(title, text);
      if (!source) return;
      const isCurrent = () => currentResetCount.current === formResetCount;
      const fail = (error: unknown) => {
        log.warn('上传图片失败:', error);
        if (isCurrent()) showAlert(photoOrigin, '上传失败', getUserErrorMessage(error, UPLOAD_FAILED_MESSAGES[source]));
      };
      setBusySlots((busy) => [...busy, slot]);
      let tooMany = false;
      const photos = await pickPhotos({
        ...photo,
        // Camera photos aren't cropped. The maximum height for cropped photos would make them tiny, so the maximum
        // width is used for the height, too.
        ...(cropping && source === 'camera' && { compressImageMaxHeight: photo.compressImageMaxWidth }),
        from: source,
        count,
        cropping: cropping && source === 'album',
        onTooMany: () => (tooMany = true),
      }).catch(fail);
      if (!photos?.length) return markDone(slot);
      void runInOrder(async () => {
        const addresses = isCurrent() ? await uploadPhotos(photos, { ...photo, continuesAfterSignIn: true }) : [];
        if (tooMany) showImageLimitAlert(photoOrigin, count, addresses.length);
        for (const address of addresses) if (isCurrent()) await onUploaded(address, isCurrent);
      })
        .catch(fail)
        .finally(() => markDone(slot));
    });

  /** Runs `work`, which uploads a photo in its own way, and marks the slot as busy meanwhile. */
  const trackUpload = (slot: string, work: (origin: DialogOrigin) => Promise<void>) =>
    run(async (origin) => {
      setBusySlots((busy) => [...busy, slot]);
      await work(origin).finally(() => markDone(slot));
    });

  return {
    /** Whether a photo for this slot is uploading or waiting for its upload. */
    isBusy: (slot: string) => busySlots.includes(slot),
    /** Whether any photo is uploading. Don't let the user send the form meanwhile. */
    busy: busySlots.length > 0,
    upload,
    trackUpload,
  };
}

export type PhotoUploads = ReturnType<typeof usePhotoUploads>;

const askForSource = (title: string, text: string) =>
  new Promise<Source | undefined>((resolve) => {
    const choices = [
      { text: '拍照', onPress: () => resolve('camera') },
      { text: '从相册选择', onPress: () => resolve('album') },
      { text: '取消', style: 'cancel', onPress: () => resolve(undefined) },
    ] as const;
    presentAlert(title, text, [...choices], { cancelable: true, onDismiss: () => resolve(undefined) });
  });
