import { createStore } from 'zustand/vanilla';

export interface Size {
  width: number;
  height: number;
}

export interface Photo extends Size {
  uri: string;
}

/** A part of a photo, in the photo's own pixels. */
export interface CropArea extends Size {
  originX: number;
  originY: number;
}

/** The proportions of the part that the user selects, and a title that says what it is for. */
export interface CropShape extends Size {
  title?: string;
}

export interface PendingCrop {
  photo: Photo;
  shape: CropShape;
  /** Closes the crop page. Call it without an area if the user has cancelled. */
  answer: (area?: CropArea) => void;
  /** Closes the crop page after it has crashed. `pickCropArea` then rejects. */
  fail: () => void;
}

/** The photo that the user is cropping now. `CropHost` shows the page for it. */
export const pendingCrop = createStore<PendingCrop | undefined>(() => undefined);

/**
 * Opens a page on which the user selects a part of a photo, with the proportions of `shape`. Returns `undefined` if
 * they cancel. iPhones and browsers have no such page of their own.
 */
export const pickCropArea = (photo: Photo, shape: CropShape): Promise<CropArea | undefined> =>
  new Promise((resolve, reject) => {
    pendingCrop.getState()?.answer();
    const answer = (area?: CropArea) => {
      pendingCrop.setState(undefined, true);
      resolve(area);
    };
    const fail = () => {
      pendingCrop.setState(undefined, true);
      reject(new Error('The page for cropping broke'));
    };
    pendingCrop.setState({ photo, shape, answer, fail }, true);
  });

/**
 * Returns the part of a photo that is visible in a frame. At `scale` 1, the photo just covers the frame. `x` and `y`
 * are how far the user has moved the photo, in screen points.
 */
export function getVisibleArea(
  photo: Size,
  frame: Size,
  { scale, x, y }: { scale: number; x: number; y: number },
): CropArea {
  const pixelScale = Math.max(frame.width / photo.width, frame.height / photo.height) * scale;
  const width = Math.min(photo.width, Math.round(frame.width / pixelScale));
  const height = Math.min(photo.height, Math.round(frame.height / pixelScale));
  const clamp = (origin: number, max: number) => Math.round(Math.min(max, Math.max(0, origin)));
  return {
    width,
    height,
    originX: clamp((photo.width - width) / 2 - x / pixelScale, photo.width - width),
    originY: clamp((photo.height - height) / 2 - y / pixelScale, photo.height - height),
  };
}
