/*
 * Tests `play` and `stopPlaying` against `mockPhone`, which is both the phone's state and the
 * audio player that `createAudioPlayer` returns. `heard` collects the sounds that the user would
 * hear, and `finish` reports the end of a sound to the player's listener. The player module keeps
 * its player and audio mode from one test to the next.
 */
import type { AudioMode, AudioPlayerOptions, AudioStatus } from 'expo-audio';
import type { VideoPlayer } from 'expo-video';
import { Platform } from 'react-native';

import { keepVideoPlaying } from './keepVideoPlaying';
import { play, stopPlaying } from './player';

/**
 * Imitates Android's audio player on a muted phone. A player that was once told to play starts by itself when it gets
 * the next sound. Whether other apps are silenced only changes when it is set again.
 */
const mockPhone = {
  isSilenced: true,
  mode: { playsInSilentMode: true } as Partial<AudioMode>,
  options: {} as AudioPlayerOptions,
  hasMusic: true,
  modesSet: 0,
  source: undefined as unknown,
  wantsToPlay: false,
  heard: [] as unknown[],
  // Replaced by `addListener`, which `play` calls only when it creates the player.
  tell: (_status: Partial<AudioStatus>) => {},
  finish() {
    if (!mockPhone.options.keepAudioSessionActive) mockPhone.hasMusic = true;
    mockPhone.tell({ didJustFinish: true });
  },
  addListener: (_name: string, tell: (status: Partial<AudioStatus>) => void) => void (mockPhone.tell = tell),
  replace(source: unknown) {
    mockPhone.source = source;
    // Ignores muting on purpose: if `play` didn't pause before `replace`, a notification sound
    // would show up in `heard` on a muted phone.
    if (mockPhone.wantsToPlay) mockPhone.heard.push(source);
  },
  play() {
    if (mockPhone.isSilenced && !mockPhone.mode.playsInSilentMode) return;
    // If the player already wanted to play, `replace` has recorded the sound, so don't count it
    // twice.
    if (!mockPhone.wantsToPlay) mockPhone.heard.push(mockPhone.source);
    mockPhone.wantsToPlay = true;
    if (mockPhone.mode.interruptionMode !== 'mixWithOthers') mockPhone.hasMusic = false;
  },
  pause: () => void (mockPhone.wantsToPlay = false),
};
jest.mock('expo-audio', () => ({
  createAudioPlayer: (source: unknown, options: AudioPlayerOptions) => Object.assign(mockPhone, { source, options }),
  setAudioModeAsync: async (mode: Partial<AudioMode>) => {
    // Keeps the last `interruptionMode` if the new mode has none. So music only stops for a voice
    // message if `setMode` passes `doNotMix` itself.
    mockPhone.mode = { interruptionMode: mockPhone.mode.interruptionMode, ...mode };
    mockPhone.modesSet += 1;
  },
}));

const NEW_MESSAGE = 7;
const ignore = () => {};

beforeEach(() => {
  jest.replaceProperty(Platform, 'OS', 'android');
  // Also pauses the player left over from the previous test, which sets `wantsToPlay` back to
  // false. Before the first test, there is no player yet.
  stopPlaying();
  Object.assign(mockPhone, { isSilenced: true, heard: [] });
});

test('on a muted phone, plays voice messages but no notification sounds', async () => {
  await play('file:///voice.m4a', ignore);
  mockPhone.finish();
  await play(NEW_MESSAGE, ignore);
  expect(mockPhone.heard).toEqual(['file:///voice.m4a']);
});

test('on Android, silences the music of other apps while a voice message plays', async () => {
  mockPhone.isSilenced = false;
  await play(NEW_MESSAGE, ignore);
  expect(mockPhone.hasMusic).toBe(true);
  await play('file:///voice.m4a', ignore);
  expect(mockPhone.hasMusic).toBe(false);
  mockPhone.finish();
  expect(mockPhone.hasMusic).toBe(true);
});

test("on Android, a second notification sound doesn't switch a running call to the loudspeaker", async () => {
  await play(NEW_MESSAGE, ignore);
  // The first sound has already set the mode for short sounds. The second one asks for the same
  // mode object, so `setMode` returns early and the count stays the same.
  const before = mockPhone.modesSet;
  await play(NEW_MESSAGE, ignore);
  expect(mockPhone.modesSet).toBe(before);
});

test('plays no notification sound while a video is playing', async () => {
  mockPhone.isSilenced = false;
  const film = { playing: true, muted: false, play: ignore, addListener: () => ({ remove: ignore }) };
  const leave = keepVideoPlaying(film as Partial<VideoPlayer> as VideoPlayer, ignore, () => false);
  await play(NEW_MESSAGE, ignore);
  expect(mockPhone.heard).toEqual([]);
  // Once the video is left, the same sound is no longer held back.
  leave();
  await play(NEW_MESSAGE, ignore);
  expect(mockPhone.heard).toEqual([NEW_MESSAGE]);
});
