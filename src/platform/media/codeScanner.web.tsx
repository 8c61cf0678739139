import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { createDialogOrigin } from '../alerts/dialogOrigin';
import { useAppInFront } from '../device/useAppInFront';
import { openAppSettings } from '../otherApps/links';
import type { CameraPermission, CodeCameraProps } from './codeScanner';
import { readCodes } from './codesInPicture.web';

const PAUSE_MS = 120;

/** Behind another tab it would go on filming. Whoever comes back gets a new one. */
export const CodeCamera = (props: CodeCameraProps) => useAppInFront() && <RunningCamera {...props} />;

function RunningCamera({ torch, onBegin, onRead, onUnavailable }: CodeCameraProps) {
  const video = useRef<HTMLVideoElement>(null);
  const [track, setTrack] = useState<MediaStreamTrack>();
  const begin = useEffectEvent(onBegin);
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
      if (leaving.signal.aborted) return;
      begin();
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
  useEffect(() => void askForCamera().then(setGranted), []);

  const ask = async () => {
    const { isLatestAction } = createDialogOrigin();
    const isGranted = await askForCamera();
    setGranted(isGranted);
    // A browser asks by itself only once.
    if (!isGranted && isLatestAction()) openAppSettings();
  };
  return { granted, ask: () => void ask() };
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

const filling = { position: 'absolute', inset: 0, width: '100%', height: '100%', objectFit: 'cover' } as const;
