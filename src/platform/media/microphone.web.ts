import type { MicrophonePermission, Recording } from './microphone';

const listen = () => navigator.mediaDevices.getUserMedia({ audio: true });

const release = (stream: MediaStream) => {
  for (const track of stream.getTracks()) track.stop();
};

/** A browser asks by itself; once refused, it only asks again when the user changes the page's settings. */
export const askForMicrophone = (): Promise<MicrophonePermission> =>
  listen().then(
    (stream) => {
      release(stream);
      return 'granted';
    },
    () => 'blocked',
  );

export async function record(): Promise<Recording> {
  const stream = await listen();
  const recorder = new MediaRecorder(stream, { audioBitsPerSecond: 64_000 });
  const chunks: Blob[] = [];
  recorder.addEventListener('dataavailable', ({ data }) => chunks.push(data));
  recorder.start();
  return {
    stop: () =>
      new Promise((resolve) => {
        recorder.addEventListener('stop', () =>
          resolve(URL.createObjectURL(new Blob(chunks, { type: recorder.mimeType }))),
        );
        recorder.stop();
        release(stream);
      }),
  };
}
