import { isWebAddress } from '../../../platform/otherApps/links';
import { deleteKeptFile, keepFile, keptFile } from '../../../platform/storage/localFiles';
import { createSerialQueue } from '../../exactlyOnce/createSerialQueue';
import type { Entry } from './entries';

/** Which address of an entry is that of its file, and how such files are called. */
const FILES = {
  image: ['imageUri', 'jpg'],
  video: ['videoUri', 'mp4'],
  voice: ['voiceUri', 'm4a'],
} as const;

function fileOf(entry: Entry) {
  const [field, ending] = FILES[entry.type as keyof typeof FILES] ?? [];
  const address = field && entry[field];
  return address && !isWebAddress(address) ? { field, address, name: `${entry.key}.${ending}` } : undefined;
}

/** What has gone out in a moment must not leave its copy behind. */
const runInOrder = createSerialQueue();

/** The picker's own files lie where the phone clears up, and a browser forgets them with the page. */
export function keepFileOf(entry: Entry): void {
  const file = entry.hasKeptFile ? undefined : fileOf(entry);
  if (file) void runInOrder(() => keepFile(file.address, file.name)).catch(() => {});
}

export function forgetFileOf(entry: Entry): void {
  const file = fileOf(entry);
  if (file) void runInOrder(() => deleteKeptFile(file.name)).catch(() => {});
}

/** The entry with its file where that lies now; nothing when it is gone. */
export async function withFile(entry: Entry): Promise<Entry | undefined> {
  const file = fileOf(entry);
  if (!file) return entry;
  const address = await keptFile(file.name).catch(() => undefined);
  return address ? { ...entry, [file.field]: address, hasKeptFile: true } : undefined;
}
