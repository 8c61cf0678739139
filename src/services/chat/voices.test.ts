/*
 * Tests the playback of voice messages with a fake audio player, whose status changes the tests
 * send by hand through `mockPlayer.tell`. The results are read from the storage and from the
 * alerts. The store of played messages outlives each test, so every case uses a conversation id of
 * its own.
 */
import type { AudioStatus } from 'expo-audio';
import { Alert } from 'react-native';

import { stopVoice } from '../../platform/media/sound';
import { storage } from '../../platform/storage/storage';
import type { IMessage } from './IMessage';
import { imService } from './IMService';
import { loadPlayedVoices, toggleVoicePlayback } from './voices';

/** The fake audio player calls this listener when the playback status changes. */
type Listener = (status: Partial<AudioStatus>) => void;
const mockPlayer = {
  tell: (() => {}) as Listener,
  // Keeps just the latest listener, whatever the event is called.
  addListener: (_name: string, listener: Listener) => void (mockPlayer.tell = listener),
  replace: jest.fn(),
  play: jest.fn(),
  pause: jest.fn(),
};
const mockSetMode = jest.fn(async () => {});
jest.mock('expo-audio', () => ({
  // Both functions look up their mocks when called: Jest moves `jest.mock` to the top, and the
  // imports can run this factory before the constants above exist.
  createAudioPlayer: () => mockPlayer,
  setAudioModeAsync: () => mockSetMode(),
  RecordingPresets: { HIGH_QUALITY: {} },
}));

const findAddress = jest.spyOn(imService, 'getVoiceMessageOnlineUrl');
const alert = jest.spyOn(Alert, 'alert').mockReturnValue();
/**
 * Lets the pending promise callbacks run first.
 */
const settled = () => new Promise(setImmediate);
const voice = (id: string, voiceUri?: string) => ({ id, voiceUri }) as IMessage;
const played = async (talk: string) => JSON.parse((await storage.getItem(`@voicePlayed:${talk}`)) ?? '[]');

beforeEach(() => {
  // Comes before the clearing, so that its own calls on the player aren't counted. If `v1` were
  // still playing, the next toggle would stop it.
  stopVoice();
  jest.clearAllMocks();
});

const PLAYS = { playing: true, isLoaded: true };
/**
 * `playing` alone isn't enough to count as heard: nothing is loaded here.
 */
const FAILS = { playing: true, isLoaded: false, error: 'Source error' };

test.each([
  ['played to the end', [PLAYS, { didJustFinish: true }], ['v1'], []],
  ['failed to load', [FAILS], [], ['播放失败，请重试']],
  ['interrupted by an error', [PLAYS, FAILS], ['v1'], ['播放失败，请重试']],
])(
  'marks a voice message as played if the user has heard at least its beginning: %s',
  async (talk, statuses, heard, alerts) => {
    // Without a loaded list, `markPlayed` stores nothing.
    await loadPlayedVoices(talk);
    toggleVoicePlayback(talk, voice('v1', 'https://example.com/v1.m4a'));
    await settled();
    expect(mockPlayer.play).toHaveBeenCalledTimes(1);
    for (const status of statuses) mockPlayer.tell(status);
    expect(await played(talk)).toEqual(heard);
    expect(alert.mock.calls.map(([, words]) => words)).toEqual(alerts);
  },
);

test('doesn’t play a voice message if the user leaves the chat while it is loading', async () => {
  let find = (_address: string) => {};
  // Without a `voiceUri`, the address comes from this promise, which stays open until `find` is
  // called.
  findAddress.mockReturnValue(new Promise((resolve) => (find = resolve)));
  toggleVoicePlayback('left', voice('v1'));
  stopVoice();
  find('https://example.com/v1.m4a');
  await settled();
  expect(mockPlayer.play).not.toHaveBeenCalled();
});

test('plays the voice message that the user taps although the previous one ends at that moment', async () => {
  await loadPlayedVoices('two');
  toggleVoicePlayback('two', voice('v1', 'https://example.com/v1.m4a'));
  await settled();
  // The end of `v1` arrives while the audio mode is being set for `v2`.
  mockSetMode.mockImplementationOnce(async () => mockPlayer.tell({ didJustFinish: true }));
  toggleVoicePlayback('two', voice('v2', 'https://example.com/v2.m4a'));
  await settled();
  mockPlayer.tell(PLAYS);
  // `v1` is missing because it never reported `PLAYS`.
  expect(await played('two')).toEqual(['v2']);
});
