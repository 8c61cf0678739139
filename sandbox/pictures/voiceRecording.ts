const SAMPLE_RATE = 8000;

/** Creates a WAV file of the given length that sounds like humming. It is used as a sample voice message. */
export function createVoiceRecording(seconds: number): Buffer {
  const samples = Buffer.alloc(Math.round(seconds * SAMPLE_RATE));
  for (let index = 0; index < samples.length; index += 1) {
    const time = index / SAMPLE_RATE;
    const word = Math.abs(Math.sin(2.4 * time)) ** 3;
    samples[index] = 128 + 42 * word * Math.sin(2 * Math.PI * 180 * time + 3 * Math.sin(5 * time));
  }
  const header = Buffer.alloc(44);
  header.write('RIFF');
  header.writeUInt32LE(36 + samples.length, 4);
  header.write('WAVEfmt ', 8);
  // Size of this part of the header, samples per second, bytes per second, and size of the data. The 16-bit fields
  // follow: PCM format, one channel, and the size of a sample in bytes and bits.
  for (const [value, at] of [
    [16, 16],
    [SAMPLE_RATE, 24],
    [SAMPLE_RATE, 28],
    [samples.length, 40],
  ] as const)
    header.writeUInt32LE(value, at);
  for (const [value, at] of [
    [1, 20],
    [1, 22],
    [1, 32],
    [8, 34],
  ] as const)
    header.writeUInt16LE(value, at);
  header.write('data', 36);
  return Buffer.concat([header, samples]);
}
