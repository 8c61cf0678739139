import { uploadLimitMs } from '../../objectStorage/uploading';
import { openLocalFile } from '../../storage/localFiles';

interface Upload {
  url: string;
  /** Where the file lies on this phone. */
  resources: string;
  fileKey: string;
  downloadUrl: string;
}

/** The SDK needs the second one also when there is an error. */
type End = (error: object | null, result: { statusCode: number; data?: { location: string } }) => void;

const BOUNDARY = 'lumora-file-9d41f0c7a2b8';

/** The plugin that brings the files of messages to the service. The SDK makes one for all, and waits without a limit. */
export class Uploader {
  /** Files that nobody has answered about: to the SDK, a line that broke is a refusal like any other. */
  static readonly unanswered = new Set<string>();
  /** Asked once a file is stored, since the SDK sends its message right away: somebody may have thought better of it. */
  static readonly isWanted = new Map<string, () => boolean>();

  async uploadFile({ url, resources, fileKey, downloadUrl }: Upload, end: End): Promise<void> {
    let status = 0;
    Uploader.unanswered.delete(resources);
    try {
      const file = await openLocalFile(resources);
      const body = form(fileKey, await file.read(0, file.size));
      const headers = { 'Content-Type': `multipart/form-data; boundary=${BOUNDARY}` };
      const signal = AbortSignal.timeout(uploadLimitMs(file.size));
      Uploader.unanswered.add(resources);
      ({ status } = await fetch(url, { method: 'POST', body, headers, signal }));
      Uploader.unanswered.delete(resources);
    } catch (error) {
      return end({ code: status, message: String(error) }, { statusCode: status });
    }
    const isWanted = Uploader.isWanted.get(resources)?.() ?? true;
    if (status === 200 && isWanted) end(null, { statusCode: status, data: { location: downloadUrl } });
    else end({ code: status, message: `HTTP ${status}` }, { statusCode: status });
  }
}

function form(key: string, file: Uint8Array): Uint8Array<ArrayBuffer> {
  const field = (name: string, value: string, more = '') =>
    `--${BOUNDARY}\r\nContent-Disposition: form-data; name="${name}"${more}\r\n\r\n${value}`;
  const type = '; filename="file"\r\nContent-Type: application/octet-stream';
  const parts = [
    new TextEncoder().encode(
      `${field('key', key)}\r\n${field('success_action_status', '200')}\r\n${field('file', '', type)}`,
    ),
    file,
    new TextEncoder().encode(`\r\n--${BOUNDARY}--\r\n`),
  ];
  const whole = new Uint8Array(parts.reduce((size, { length }) => size + length, 0));
  let at = 0;
  for (const part of parts) {
    whole.set(part, at);
    at += part.length;
  }
  return whole;
}
