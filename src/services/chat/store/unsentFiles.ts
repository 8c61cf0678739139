import { isWebUrl } from '../../../platform/otherApps/links';
import { deleteSavedFile, findSavedFile, saveFile } from '../../../platform/storage/localFiles';
import { createSerialQueue } from '../../exactlyOnce/createSerialQueue';
import type { Entry } from './entries';

/** For each message type, the field that contains the file's address, and the file extension of stored copies. */
const FILE_FIELDS = {
  image: ['imageUri', 'jpg'],
  video: ['videoUri', 'mp4'],
  voice: ['voiceUri', 'm4a'],
} as const;

function getEntryFile(entry: Entry) {
  const [field, ending] = FILE_FIELDS[entry.type as keyof typeof FILE_FIELDS] ?? [];
  const address = field && entry[field];
  return address && !isWebUrl(address) ? { field, address, name: `${entry.key}.${ending}` } : undefined;
}

/** Stores and deletes files in order: if a message is sent quickly, its copy must be deleted after it was written. */
const runInOrder = createSerialQueue();

/**
 * Copies the file of an unsent message. The phone may delete the picker's own file, and a browser loses it when the
 * page is closed.
 */
export function saveEntryFile(entry: Entry): void {
  const file = entry.hasKeptFile ? undefined : getEntryFile(entry);
  if (file) void runInOrder(() => saveFile(file.address, file.name)).catch(() => {});
}

/** Deletes the copy that `saveEntryFile` has made. */
export function deleteSavedEntryFile(entry: Entry): void {
  const file = getEntryFile(entry);
  if (file) void runInOrder(() => deleteSavedFile(file.name)).catch(() => {});
}

/** Returns the entry with the current address of its file, or undefined if the file no longer exists. */
export async function restoreEntryFile(entry: Entry): Promise<Entry | undefined> {
  const file = getEntryFile(entry);
  if (!file) return entry;
  const address = await findSavedFile(file.name).catch(() => undefined);
  return address ? { ...entry, [file.field]: address, hasKeptFile: true } : undefined;
}
