/*
 * Shows the camera's picture in the browser and reports the codes in it, and also asks for
 * permission to use the camera. Mounting opens a stream and plays it in the video element. A loop
 * then passes the current frame to `readCodes` until unmounting aborts the signal, which also
 * stops the camera. The permission hook opens a stream only to make the browser ask, and stops it
 * at once.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { createDialogOrigin } from '../alerts/dialogOrigin';
import { useIsAppInForeground } from '../device/useIsAppInForeground';
import { openAppSettings } from '../otherApps/links';
import type { CameraPermission, CodeScannerProps } from './codeScanner';
import { readCodes } from './codesInImage.web';

const SCAN_INTERVAL_MS = 120;

/** Stops the camera while the browser tab is hidden, and starts it again when the user returns. */
export const CodeScanner = (props: CodeScannerProps) => useIsAppInForeground() && <RunningCamera {...props} />;

function RunningCamera({ torch, onStart, onRead, onUnavailable }: CodeScannerProps) {
  const video = useRef<HTMLVideoElement>(null);
  const [track, setTrack] = useState<MediaStreamTrack>();
  // The effect below runs with empty dependencies, but these still call the latest callbacks from
  // the props.
  const notifyStart = useEffectEvent(onStart);
  const notifyRead = useEffectEvent(onRead);
  const notifyUnavailable = useEffectEvent(onUnavailable);

  useEffect(() => {
    const view = video.current!;
    const unmounted = new AbortController();

    const run = async () => {
      const stream = await navigator.mediaDevices.getUserMedia({
        video: { facingMode: 'environment', width: { ideal: 1280 } },
      });
      // Register this before waiting again. If the component unmounted while the user was still
      // deciding, the signal is already aborted, and the new stream stops at once.
      onAbort(unmounted.signal, () => stopCamera(stream));
      view.srcObject = stream;
      await view.play();
      if (unmounted.signal.aborted) return;
      notifyStart();
      setTrack(stream.getVideoTracks()[0]);
      while (!unmounted.signal.aborted) {
        // Only the first code counts. The pause starts after reading ends, so scans don't overlap,
        // and a code that stays in view is reported repeatedly.
        const [text] = await readCodes(view, view.videoWidth, view.videoHeight);
        if (text && !unmounted.signal.aborted) notifyRead(text);
        await new Promise((resolve) => setTimeout(resolve, SCAN_INTERVAL_MS));
      }
    };
    // An error while reading a frame also ends up here, and ends the loop.
    run().catch(() => !unmounted.signal.aborted && notifyUnavailable());
    return () => unmounted.abort();
  }, []);

  useEffect(() => {
    // Few browsers support the torch, and TypeScript doesn't know it. Other browsers ignore this setting.
    track?.applyConstraints({ advanced: [{ torch } as MediaTrackConstraintSet] }).catch(() => {});
  }, [track, torch]);

  return <video ref={video} muted playsInline style={fillParent} />;
}

export function useRequestCameraPermission(): CameraPermission {
  const [granted, setGranted] = useState<boolean>();
  useEffect(() => void requestCameraPermission().then(setGranted), []);

  const requestAgain = async () => {
    const { isLatestAction } = createDialogOrigin();
    const isGranted = await requestCameraPermission();
    setGranted(isGranted);
    // A browser asks only once. After a refusal, the user must change the browser's settings.
    if (!isGranted && isLatestAction()) openAppSettings();
  };
  return { granted, request: () => void requestAgain() };
}

/** Returns `false` only if the user refuses. If the camera is missing, `CodeScanner` reports it. */
async function requestCameraPermission(): Promise<boolean> {
  try {
    stopCamera(await navigator.mediaDevices.getUserMedia({ video: true }));
    return true;
  } catch (error) {
    // A missing camera gives `NotFoundError`, for example, which returns `true`.
    return (error as Error).name !== 'NotAllowedError';
  }
}

function stopCamera(stream: MediaStream): void {
  for (const track of stream.getTracks()) track.stop();
}

function onAbort(signal: AbortSignal, callback: () => void): void {
  // An aborted signal doesn't fire its event again, so a listener added now would never run.
  if (signal.aborted) callback();
  else signal.addEventListener('abort', callback);
}

const fillParent = { position: 'absolute', inset: 0, width: '100%', height: '100%', objectFit: 'cover' } as const;
