import type { Recording } from './microphone';
import type { PermissionStatus } from './permission';

const openMicrophone = () => navigator.mediaDevices.getUserMedia({ audio: true });

const release = (stream: MediaStream) => {
  for (const track of stream.getTracks()) track.stop();
};

/**
 * The browser asks the user by itself. After a refusal, it asks again only if they change the page's settings. Rejects
 * if there is no microphone, or if another app is using it.
 */
export const requestMicrophonePermission = (): Promise<PermissionStatus> =>
  openMicrophone().then(
    (stream) => {
      release(stream);
      return 'granted';
    },
    (error: Error) => {
      if (error.name !== 'NotAllowedError') throw error;
      return 'blocked';
    },
  );

/** Formats that every phone can play. Older iPhones can't play the default format of other browsers. */
const PLAYABLE_TYPES = ['audio/mp4;codecs=mp4a.40.2', 'audio/mp4'];

export async function record(): Promise<Recording> {
  const stream = await openMicrophone();
  const mimeType = PLAYABLE_TYPES.find((type) => MediaRecorder.isTypeSupported(type));
  const recorder = new MediaRecorder(stream, { mimeType, audioBitsPerSecond: 64_000 });
  const chunks: Blob[] = [];
  recorder.addEventListener('dataavailable', ({ data }) => chunks.push(data));
  const ended = new Promise((resolve) => recorder.addEventListener('stop', resolve));
  recorder.start();
  return {
    ended,
    async stop() {
      // If the microphone was unplugged, the recorder has already stopped.
      if (recorder.state !== 'inactive') recorder.stop();
      release(stream);
      await ended;
      return URL.createObjectURL(new Blob(chunks, { type: recorder.mimeType }));
    },
  };
}
