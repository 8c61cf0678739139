import { File, FileMode } from 'expo-file-system';

export interface LocalFile {
  size: number;
  /** The bytes from `start` up to but without `end`; a large file is never read whole. */
  read: (start: number, end: number) => Promise<Uint8Array<ArrayBuffer>>;
}

/** Takes a path, with or without "file://", or an address that a picker gave. */
export async function openLocalFile(path: string): Promise<LocalFile> {
  const file = new File(path.startsWith('/') ? `file://${path}` : path);
  if (!file.exists) throw new Error('文件不存在');
  return {
    size: file.size,
    read: async (start, end) => {
      const handle = file.open(FileMode.ReadOnly);
      try {
        handle.offset = start;
        return handle.readBytes(end - start);
      } finally {
        handle.close();
      }
    },
  };
}
