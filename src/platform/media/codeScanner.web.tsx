import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { prepareZXingModule, readBarcodes, type ReadInputBarcodeFormat } from 'zxing-wasm/reader';
import readerFile from 'zxing-wasm/reader/zxing_reader.wasm';

import type { CameraPermission, CodeCameraProps } from './codeScanner';

// Left to itself, the reader would fetch this file from a public server.
prepareZXingModule({ overrides: { locateFile: () => readerFile } });

const CODES: ReadInputBarcodeFormat[] = [
  'QRCode',
  'EAN13',
  'EAN8',
  'Code128',
  'Code39',
  'Code93',
  'Codabar',
  'UPCA',
  'UPCE',
];
const PAUSE_MS = 120;

export function CodeCamera({ torch, onRead, onUnavailable }: CodeCameraProps) {
  const video = useRef<HTMLVideoElement>(null);
  const [track, setTrack] = useState<MediaStreamTrack>();
  const tell = useEffectEvent(onRead);
  const tellUnavailable = useEffectEvent(onUnavailable);

  useEffect(() => {
    const view = video.current!;
    const leaving = new AbortController();

    const run = async () => {
      const stream = await navigator.mediaDevices.getUserMedia({
        video: { facingMode: 'environment', width: { ideal: 1280 } },
      });
      whenAborted(leaving.signal, () => stopCamera(stream));
      view.srcObject = stream;
      await view.play();
      setTrack(stream.getVideoTracks()[0]);
      while (!leaving.signal.aborted) {
        const [text] = await readCodes(view, view.videoWidth, view.videoHeight);
        if (text && !leaving.signal.aborted) tell(text);
        await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
      }
    };
    run().catch(() => !leaving.signal.aborted && tellUnavailable());
    return () => leaving.abort();
  }, []);

  useEffect(() => {
    // Few browsers know the torch, and their types don't; the others ignore it.
    track?.applyConstraints({ advanced: [{ torch } as MediaTrackConstraintSet] }).catch(() => {});
  }, [track, torch]);

  return <video ref={video} muted playsInline style={filling} />;
}

export function useCameraPermission(): CameraPermission {
  const [granted, setGranted] = useState<boolean>();
  const ask = () => void askForCamera().then(setGranted);
  useEffect(ask, []);
  return { granted, ask };
}

/** A missing camera is no refusal: `CodeCamera` tells about it. */
async function askForCamera(): Promise<boolean> {
  try {
    stopCamera(await navigator.mediaDevices.getUserMedia({ video: true }));
    return true;
  } catch (error) {
    return (error as Error).name !== 'NotAllowedError';
  }
}

function stopCamera(stream: MediaStream): void {
  for (const track of stream.getTracks()) track.stop();
}

function whenAborted(signal: AbortSignal, then: () => void): void {
  if (signal.aborted) then();
  else signal.addEventListener('abort', then);
}

export const findsBarcodesInPictures = true;

export async function readCodesInPicture(uri: string): Promise<string[]> {
  const picture = await createImageBitmap(await (await fetch(uri)).blob());
  return readCodes(picture, picture.width, picture.height);
}

async function readCodes(source: CanvasImageSource, width: number, height: number): Promise<string[]> {
  const canvas = new OffscreenCanvas(width, height).getContext('2d', { willReadFrequently: true })!;
  canvas.drawImage(source, 0, 0);
  const results = await readBarcodes(canvas.getImageData(0, 0, width, height), { formats: CODES });
  return results.map(({ text }) => text);
}

const filling = { position: 'absolute', inset: 0, width: '100%', height: '100%', objectFit: 'cover' } as const;
