import type { Recording } from './microphone';
import type { Permission } from './permission';

const listen = () => navigator.mediaDevices.getUserMedia({ audio: true });

const release = (stream: MediaStream) => {
  for (const track of stream.getTracks()) track.stop();
};

/**
 * A browser asks by itself; once refused, it only asks again when the user changes the page's settings. Rejects when there is
 * no microphone, or another app holds it.
 */
export const askForMicrophone = (): Promise<Permission> =>
  listen().then(
    (stream) => {
      release(stream);
      return 'granted';
    },
    (error: Error) => {
      if (error.name !== 'NotAllowedError') throw error;
      return 'blocked';
    },
  );

/** Every phone plays these; what a browser records by itself, older iPhones can't read. */
const FOR_ALL = ['audio/mp4;codecs=mp4a.40.2', 'audio/mp4'];

export async function record(): Promise<Recording> {
  const stream = await listen();
  const mimeType = FOR_ALL.find((type) => MediaRecorder.isTypeSupported(type));
  const recorder = new MediaRecorder(stream, { mimeType, audioBitsPerSecond: 64_000 });
  const chunks: Blob[] = [];
  recorder.addEventListener('dataavailable', ({ data }) => chunks.push(data));
  const ended = new Promise((resolve) => recorder.addEventListener('stop', resolve));
  recorder.start();
  return {
    ended,
    async stop() {
      // One whose microphone has gone has stopped by itself, and said so.
      if (recorder.state !== 'inactive') recorder.stop();
      release(stream);
      await ended;
      return URL.createObjectURL(new Blob(chunks, { type: recorder.mimeType }));
    },
  };
}
