import { createStore } from 'zustand/vanilla';

export interface Size {
  width: number;
  height: number;
}

export interface Photo extends Size {
  uri: string;
}

/** A part of a photo, in its own pixels. */
export interface Cut extends Size {
  originX: number;
  originY: number;
}

/** The proportions of the part, and what it is for. */
export interface Shape extends Size {
  title?: string;
}

export interface WaitingCrop {
  photo: Photo;
  shape: Shape;
  /** Without a cut people have changed their mind. */
  answer: (cut?: Cut) => void;
  /** The page broke: whoever asked for the photo says so. */
  fail: () => void;
}

/** What the kit's `CropHost` draws. */
export const waitingCrop = createStore<WaitingCrop | undefined>(() => undefined);

/** Lets people choose the part of a photo with the proportions of `shape`. iPhones and browsers have no such page. */
export const cropPhoto = (photo: Photo, shape: Shape): Promise<Cut | undefined> =>
  new Promise((resolve, reject) => {
    waitingCrop.getState()?.answer();
    const answer = (cut?: Cut) => {
      waitingCrop.setState(undefined, true);
      resolve(cut);
    };
    const fail = () => {
      waitingCrop.setState(undefined, true);
      reject(new Error('The page for cropping broke'));
    };
    waitingCrop.setState({ photo, shape, answer, fail }, true);
  });

/** What a frame shows of a photo that fills it at `scale` 1, enlarged and then shifted by so many points. */
export function cutOf(photo: Size, frame: Size, { scale, x, y }: { scale: number; x: number; y: number }): Cut {
  const drawn = Math.max(frame.width / photo.width, frame.height / photo.height) * scale;
  const width = Math.min(photo.width, Math.round(frame.width / drawn));
  const height = Math.min(photo.height, Math.round(frame.height / drawn));
  const within = (origin: number, room: number) => Math.round(Math.min(room, Math.max(0, origin)));
  return {
    width,
    height,
    originX: within((photo.width - width) / 2 - x / drawn, photo.width - width),
    originY: within((photo.height - height) / 2 - y / drawn, photo.height - height),
  };
}
