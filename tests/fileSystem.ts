/*
 * Rebuilds the file and directory classes of expo-file-system on Node.js calls. An entry holds
 * nothing but a path, and each property asks the disk anew, so entries with the same path agree.
 * Everything starts from Paths, whose folder is created when the module loads and removed when the
 * process exits.
 */
import {
  closeSync,
  copyFileSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  openSync,
  readSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { basename, extname, join } from 'node:path';
import type { DownloadOptions } from 'expo-file-system';

/** Replaces the phone's file system in unit tests. The files are in a temporary folder of this machine. */

type Part = string | Entry;

class Entry {
  protected path: string;

  constructor(...parts: Part[]) {
    this.path = join(...parts.map((part) => (typeof part === 'string' ? part.replace('file://', '') : part.path)));
  }

  get uri(): string {
    return `file://${this.path}`;
  }

  get exists(): boolean {
    return existsSync(this.path);
  }
}

export class Directory extends Entry {
  create(): void {
    mkdirSync(this.path, { recursive: true });
  }
}

/** Content types that a phone derives from the file extension. Only those that the tests need. */
const CONTENT_TYPES: Record<string, string | undefined> = {
  '.jpg': 'image/jpeg',
  '.mp4': 'video/mp4',
  '.m4a': 'audio/x-m4a',
};

export class File extends Entry {
  /**
   * Loads the whole file into memory and reports progress once, with -1 for an unknown total. An
   * abort is noticed before writing, so it leaves no file behind.
   */
  static async downloadFileAsync(address: string, destination: File, options: DownloadOptions = {}): Promise<File> {
    const response = await fetch(address);
    if (!response.ok) throw new Error(`Unable to download a file: response has status: ${response.status}`);
    const bytes = new Uint8Array(await response.arrayBuffer());
    options.onProgress?.({ bytesWritten: bytes.length, totalBytes: -1 });
    options.signal?.throwIfAborted();
    writeFileSync(destination.path, bytes);
    return destination;
  }

  get size(): number {
    return statSync(this.path).size;
  }

  get type(): string {
    return CONTENT_TYPES[extname(this.path)] ?? '';
  }

  writeSync(bytes: Uint8Array): void {
    writeFileSync(this.path, bytes);
  }

  delete(): void {
    rmSync(this.path);
  }

  async copy(to: File): Promise<void> {
    copyFileSync(this.path, to.path);
  }

  async move(to: File): Promise<void> {
    renameSync(this.path, to.path);
    // The entry follows its file; otherwise, it would still point to the old place.
    this.path = to.path;
  }

  get name(): string {
    return basename(this.path);
  }

  open() {
    const descriptor = openSync(this.path, 'r');
    return {
      offset: 0,
      /** Reads the bytes only after the caller's code has continued, as a phone does. */
      async readBytes(length: number): Promise<Uint8Array> {
        await undefined;
        const bytes = new Uint8Array(length);
        // Near the end of the file, fewer bytes come back than asked for, and at the end none.
        return bytes.subarray(0, readSync(descriptor, bytes, 0, length, this.offset));
      },
      close: () => closeSync(descriptor),
    };
  }
}

export const FileMode = { ReadOnly: 'r' };

const cache = mkdtempSync(join(tmpdir(), 'phone-'));
process.once('exit', () => rmSync(cache, { recursive: true, force: true }));

/**
 * The document folder is only a path until create is called on it.
 */
export const Paths = { cache: new Directory(cache), document: new Directory(cache, 'document') };
