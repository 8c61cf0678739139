import { useEffect, useRef, useState } from 'react';

import { showAlert } from '../platform/alerts/alert';
import { log } from '../platform/log';
import {
  pickAndUploadMultipleImages,
  takePhotoAndUploadOne,
  type PhotoOptions,
} from '../services/uploads/pickAndUpload';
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

const FAILED: Record<Source, string> = { camera: '拍照上传失败', album: '图片上传失败' };

/**
 * The photographs of a form, each in a place of its own: taken or chosen, stored, and handed over by their address. One
 * comes at a time, and only to the `form` in which it was begun: name what is filled in where another can take its place.
 */
export function useUploads(form = '') {
  const { run } = useOneAtATime();
  const [running, setRunning] = useState<string>();
  const present = useRef(form);
  useEffect(() => {
    present.current = form;
  }, [form]);

  /** `use` may go on working with the address, to read what the photograph shows: the place stays busy until it ends. */
  const upload = (
    place: string,
    { title, text = '请选择图片来源：', cropping, count = 1, ...photo }: WantedPhoto,
    use: (address: string, isCurrent: () => boolean) => Promise<void> | void,
  ) =>
    run(async () => {
      const source = await askForSource(title, text);
      if (!source) return;
      const isCurrent = () => present.current === form;
      setRunning(place);
      try {
        const addresses = await (source === 'camera'
          ? takePhotoAndUploadOne(photo)
          : pickAndUploadMultipleImages({ ...photo, cropping, maxCount: count }));
        for (const address of addresses) if (isCurrent()) await use(address, isCurrent);
      } catch (error) {
        log.warn('上传图片失败:', error);
        showAlert('上传失败', (error instanceof Error && error.message) || FAILED[source]);
      } finally {
        setRunning(undefined);
      }
    });

  return {
    /** The place whose photograph is on its way. Nothing is sent, and no step taken, while there is one. */
    running,
    upload,
  };
}

const askForSource = (title: string, text: string) =>
  new Promise<Source | undefined>((resolve) => {
    const choices = [
      { text: '拍照', onPress: () => resolve('camera') },
      { text: '从相册选择', onPress: () => resolve('album') },
      { text: '取消', style: 'cancel', onPress: () => resolve(undefined) },
    ] as const;
    showAlert(title, text, [...choices], { cancelable: true, onDismiss: () => resolve(undefined) });
  });
