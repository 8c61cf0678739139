const RATE = 8000;

/** Somebody hums for so many seconds: a WAV file of one byte for each moment. */
export function drawVoice(seconds: number): Buffer {
  const samples = Buffer.alloc(Math.round(seconds * RATE));
  for (let index = 0; index < samples.length; index += 1) {
    const time = index / RATE;
    const word = Math.abs(Math.sin(2.4 * time)) ** 3;
    samples[index] = 128 + 42 * word * Math.sin(2 * Math.PI * 180 * time + 3 * Math.sin(5 * time));
  }
  const header = Buffer.alloc(44);
  header.write('RIFF');
  header.writeUInt32LE(36 + samples.length, 4);
  header.write('WAVEfmt ', 8);
  // The length of this part, PCM, one channel, then the rate in samples and in bytes, and the size of a sample.
  for (const [value, at] of [
    [16, 16],
    [RATE, 24],
    [RATE, 28],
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
