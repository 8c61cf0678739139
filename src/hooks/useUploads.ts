import { useEffect, useRef, useState } from 'react';

import { presentAlert } from '../platform/alerts/alert';
import type { DialogOrigin } from '../platform/alerts/dialogOrigin';
import { showAlert } from '../platform/alerts/dialogs';
import { errorMessageOf } from '../platform/errorMessageOf';
import { log } from '../platform/log';
import { createSerialQueue } from '../services/exactlyOnce/createSerialQueue';
import { pickPhotos, storePhotos, tellTooMany, type PhotoOptions } from '../services/uploads/pickAndUpload';
import { useOneAtATime } from './useOneAtATime';

type Source = 'camera' | 'album';

/** One photograph that a form asks for. */
export interface WantedPhoto extends PhotoOptions {
  /** The question where it comes from, such as "上传营业执照". */
  title: string;
  text?: string;
  /** Only one from the album is cropped. */
  cropping?: boolean;
  /** How many may be chosen from the album; one when left out. */
  count?: number;
}

const FAILED: Record<Source, string> = {
  camera: '拍照上传失败，请检查网络后重试',
  album: '图片上传失败，请检查网络后重试',
};

/**
 * The photographs of a form, each in a place of its own: taken or chosen, stored, and handed over by their address. While
 * one is on its way, people choose the next; they are sent one after another, and only to the `filling` in which they
 * were chosen: the form may have begun anew or gone meanwhile. When the session ends, they go on after the new sign-in.
 */
export function useUploads(filling: number) {
  const { run } = useOneAtATime();
  const [runInOrder] = useState(createSerialQueue);
  const [places, setPlaces] = useState<string[]>([]);
  const present = useRef<number>(undefined);
  useEffect(() => {
    present.current = filling;
    return () => void (present.current = undefined);
  }, [filling]);

  const end = (place: string) => setPlaces((busy) => busy.toSpliced(busy.indexOf(place), 1));

  /** `use` may go on working with the address, to read what the photograph shows: the place stays busy until it ends. */
  const upload = (
    place: string,
    { title, text = '请选择图片来源：', cropping, count = 1, ...photo }: WantedPhoto,
    use: (address: string, isCurrent: () => boolean) => Promise<void> | void,
  ) =>
    run(place, async (origin) => {
      const photograph = { ...origin, actionName: title };
      const from = await askForSource(title, text);
      if (!from) return;
      const isCurrent = () => present.current === filling;
      const fail = (error: unknown) => {
        log.warn('上传图片失败:', error);
        if (isCurrent()) showAlert(photograph, '上传失败', errorMessageOf(error, FAILED[from]));
      };
      setPlaces((busy) => [...busy, place]);
      let tooMany = false;
      const photos = await pickPhotos({
        ...photo,
        // Its height is meant for what is cropped: a whole photograph would become tiny.
        ...(cropping && from === 'camera' && { compressImageMaxHeight: photo.compressImageMaxWidth }),
        from,
        count,
        cropping: cropping && from === 'album',
        onTooMany: () => (tooMany = true),
      }).catch(fail);
      if (!photos?.length) return end(place);
      void runInOrder(async () => {
        const addresses = isCurrent() ? await storePhotos(photos, { ...photo, outlivesSession: true }) : [];
        if (tooMany) tellTooMany(photograph, count, addresses.length);
        for (const address of addresses) if (isCurrent()) await use(address, isCurrent);
      })
        .catch(fail)
        .finally(() => end(place));
    });

  /** Photographs that a form gets in a way of its own are on their way as well. */
  const during = (place: string, work: (origin: DialogOrigin) => Promise<void>) =>
    run(async (origin) => {
      setPlaces((busy) => [...busy, place]);
      await work(origin).finally(() => end(place));
    });

  return {
    /** A photograph for this place is on its way, or waits for others. */
    isBusy: (place: string) => places.includes(place),
    /** Nothing is sent, and no step taken, while there is one. */
    busy: places.length > 0,
    upload,
    during,
  };
}

export type Uploads = ReturnType<typeof useUploads>;

const askForSource = (title: string, text: string) =>
  new Promise<Source | undefined>((resolve) => {
    const choices = [
      { text: '拍照', onPress: () => resolve('camera') },
      { text: '从相册选择', onPress: () => resolve('album') },
      { text: '取消', style: 'cancel', onPress: () => resolve(undefined) },
    ] as const;
    presentAlert(title, text, [...choices], { cancelable: true, onDismiss: () => resolve(undefined) });
  });
