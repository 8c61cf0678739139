import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

import { readTexts } from '../../api/core/fields';
import { presentAlert } from '../../platform/alerts/alert';
import { playVoice, stopVoice } from '../../platform/media/sound';
import { isWebUrl } from '../../platform/otherApps/links';
import { openLocalFile } from '../../platform/storage/localFiles';
import { storage } from '../../platform/storage/storage';
import type { IMessage } from './IMessage';
import { imService } from './IMService';

/** Which voice message is playing, and which ones were already played on this phone. */

interface VoiceState {
  /** Id of the message that is playing. */
  playing?: string;
  /** Ids of the played messages, by conversation. */
  played: Record<string, string[] | undefined>;
}

const voiceStore = createStore<VoiceState>(() => ({ played: {} }));

const getPlayedIDs = (conversationID: string) => voiceStore.getState().played[conversationID];
const setPlayedIDs = (conversationID: string, ids: string[]) =>
  voiceStore.setState(({ played }) => ({ played: { ...played, [conversationID]: ids } }));

const getStorageKey = (conversationID: string) => `@voicePlayed:${conversationID}`;

export async function loadPlayedVoices(conversationID: string): Promise<void> {
  if (getPlayedIDs(conversationID)) return;
  try {
    setPlayedIDs(conversationID, readTexts(JSON.parse((await storage.getItem(getStorageKey(conversationID))) ?? '[]')));
  } catch {
    setPlayedIDs(conversationID, []);
  }
}

/**
 * Marks a message as played, except in chats with the customer service, which don't load the list of played messages.
 */
function markPlayed(conversationID: string, id: string): void {
  const ids = getPlayedIDs(conversationID);
  if (!ids || ids.includes(id)) return;
  const played = [...ids, id];
  setPlayedIDs(conversationID, played);
  storage.setItem(getStorageKey(conversationID), JSON.stringify(played)).catch(() => {});
}

/**
 * `isNew` means that the message wasn't played on this phone yet. It stays `false` until the list of played messages is
 * loaded.
 */
export const useVoiceState = (conversationID: string, id: string) => ({
  isPlaying: useStore(voiceStore, ({ playing }) => playing === id),
  isNew: useStore(voiceStore, ({ played }) => played[conversationID]?.includes(id) === false),
});

/** Plays a voice message, or stops it if it is already playing. Another message that is playing is stopped. */
export function toggleVoicePlayback(conversationID: string, { id, voiceUri }: IMessage): void {
  if (voiceStore.getState().playing === id) return stopVoice();
  let problem = '播放失败，请重试';
  const find = async () => {
    if (voiceUri && (await isPlayable(voiceUri))) return voiceUri;
    const address = await imService.getVoiceMessageOnlineUrl(id);
    if (!address) problem = voiceUri ? '语音文件不存在或已被删除' : '无法播放该语音';
    return address;
  };
  void playVoice(find, (now) => {
    if (now === 'begun') return markPlayed(conversationID, id);
    voiceStore.setState({ playing: undefined });
    if (now === 'failed') presentAlert('提示', problem);
  });
  voiceStore.setState({ playing: id });
}

/** Stops a voice message when it is revoked, because its stop button disappears. */
export function stopRevokedVoice(id: string): void {
  if (voiceStore.getState().playing === id) stopVoice();
}
imService.addRevokedListener(stopRevokedVoice);

const isPlayable = async (address: string) =>
  isWebUrl(address) ||
  openLocalFile(address).then(
    () => true,
    () => false,
  );
