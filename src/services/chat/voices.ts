import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

import { readTexts } from '../../api/core/fields';
import { presentAlert } from '../../platform/alerts/alert';
import { playVoice, stopVoice } from '../../platform/media/sound';
import { isWebAddress } from '../../platform/otherApps/links';
import { openLocalFile } from '../../platform/storage/localFiles';
import { storage } from '../../platform/storage/storage';
import type { IMessage } from './IMessage';
import { imService } from './IMService';

/** Voice messages that are heard: which one plays now, and which have been played on this phone. */

interface Heard {
  /** The id of the message that plays. */
  playing?: string;
  /** By conversation. */
  played: Record<string, string[] | undefined>;
}

const heard = createStore<Heard>(() => ({ played: {} }));

const playedIn = (conversationID: string) => heard.getState().played[conversationID];
const notePlayed = (conversationID: string, ids: string[]) =>
  heard.setState(({ played }) => ({ played: { ...played, [conversationID]: ids } }));

const keyOf = (conversationID: string) => `@voicePlayed:${conversationID}`;

export async function loadPlayedVoices(conversationID: string): Promise<void> {
  if (playedIn(conversationID)) return;
  try {
    notePlayed(conversationID, readTexts(JSON.parse((await storage.getItem(keyOf(conversationID))) ?? '[]')));
  } catch {
    notePlayed(conversationID, []);
  }
}

/** The talk with the customer service marks none. */
function markPlayed(conversationID: string, id: string): void {
  const ids = playedIn(conversationID);
  if (!ids || ids.includes(id)) return;
  const played = [...ids, id];
  notePlayed(conversationID, played);
  storage.setItem(keyOf(conversationID), JSON.stringify(played)).catch(() => {});
}

/** Until it is known which ones were played, none looks new. */
export const useVoice = (conversationID: string, id: string) => ({
  isPlaying: useStore(heard, ({ playing }) => playing === id),
  isNew: useStore(heard, ({ played }) => played[conversationID]?.includes(id) === false),
});

/** A second tap stops it; another message takes its place. */
export function toggleVoice(conversationID: string, { id, voiceUri }: IMessage): void {
  if (heard.getState().playing === id) return stopVoice();
  let problem = '播放失败，请重试';
  const find = async () => {
    if (voiceUri && (await isThere(voiceUri))) return voiceUri;
    const address = await imService.getVoiceMessageOnlineUrl(id);
    if (!address) problem = voiceUri ? '语音文件不存在或已被删除' : '无法播放该语音';
    return address;
  };
  void playVoice(find, (now) => {
    if (now === 'begun') return markPlayed(conversationID, id);
    heard.setState({ playing: undefined });
    if (now === 'failed') presentAlert('提示', problem);
  });
  heard.setState({ playing: id });
}

const isThere = async (address: string) =>
  isWebAddress(address) ||
  openLocalFile(address).then(
    () => true,
    () => false,
  );
