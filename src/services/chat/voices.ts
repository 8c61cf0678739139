import { useSyncExternalStore } from 'react';

import { readTexts } from '../../api/core/fields';
import { showAlert } from '../../platform/alerts/alert';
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

let heard: Heard = { played: {} };
const listeners = new Set<() => void>();

function change(changes: Partial<Heard>): void {
  heard = { ...heard, ...changes };
  for (const listener of listeners) listener();
}

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

const keyOf = (conversationID: string) => `@voicePlayed:${conversationID}`;

export async function loadPlayedVoices(conversationID: string): Promise<void> {
  if (heard.played[conversationID]) return;
  try {
    const ids = readTexts(JSON.parse((await storage.getItem(keyOf(conversationID))) ?? '[]'));
    const since = heard.played[conversationID] ?? [];
    change({ played: { ...heard.played, [conversationID]: [...ids, ...since] } });
  } catch {
    // They count as new.
  }
}

function markPlayed(conversationID: string, id: string): void {
  const ids = heard.played[conversationID] ?? [];
  if (ids.includes(id)) return;
  const played = [...ids, id];
  change({ played: { ...heard.played, [conversationID]: played } });
  storage.setItem(keyOf(conversationID), JSON.stringify(played)).catch(() => {});
}

/** Until it is known which ones were played, none looks new. */
export const useVoice = (conversationID: string, id: string) => ({
  isPlaying: useSyncExternalStore(subscribe, () => heard.playing === id),
  isNew: useSyncExternalStore(subscribe, () => heard.played[conversationID]?.includes(id) === false),
});

/** A second tap stops it; another message takes its place. */
export function toggleVoice(conversationID: string, { id, voiceUri }: IMessage): void {
  if (heard.playing === id) return stopVoice();
  let problem = '播放失败，请重试';
  const find = async () => {
    if (voiceUri && (await isThere(voiceUri))) return voiceUri;
    const address = await imService.getVoiceMessageOnlineUrl(id);
    if (!address) problem = voiceUri ? '语音文件不存在或已被删除' : '无法播放该语音';
    return address;
  };
  void playVoice(find, (now) => {
    if (now === 'begun') return markPlayed(conversationID, id);
    change({ playing: undefined });
    if (now === 'failed') showAlert('提示', problem);
  });
  change({ playing: id });
}

const isThere = async (address: string) =>
  isWebAddress(address) ||
  openLocalFile(address).then(
    () => true,
    () => false,
  );
