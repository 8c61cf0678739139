import { getUploadTimeoutMs } from '../../objectStorage/uploadTimeout';
import { openLocalFile } from '../../storage/localFiles';

interface Upload {
  url: string;
  /** Path of the file on this phone. */
  resources: string;
  fileKey: string;
  downloadUrl: string;
}

/** The SDK reads `result` even if there is an error. */
type UploadCallback = (error: object | null, result: { statusCode: number; data?: { location: string } }) => void;

const BOUNDARY = 'lumora-file-9d41f0c7a2b8';

/**
 * The SDK's plugin for uploading the files of messages. The SDK creates one instance for all uploads, and waits for
 * each upload without a timeout.
 */
export class Uploader {
  /**
   * Files whose upload got no response. The SDK reports a lost connection with the same error as a refused file, so the
   * difference is stored here.
   */
  static readonly filesWithoutResponse = new Set<string>();
  /**
   * Callbacks by file path. They return `false` if the message must no longer be sent, for example because the user has
   * deleted it. The SDK sends the message right after the upload, so this is the last moment to stop it.
   */
  static readonly wantedChecks = new Map<string, () => boolean>();

  async uploadFile({ url, resources, fileKey, downloadUrl }: Upload, end: UploadCallback): Promise<void> {
    let status = 0;
    Uploader.filesWithoutResponse.delete(resources);
    try {
      const file = await openLocalFile(resources);
      const body = createFormBody(fileKey, await file.read(0, file.size));
      const headers = { 'Content-Type': `multipart/form-data; boundary=${BOUNDARY}` };
      const signal = AbortSignal.timeout(getUploadTimeoutMs(file.size));
      Uploader.filesWithoutResponse.add(resources);
      ({ status } = await fetch(url, { method: 'POST', body, headers, signal }));
      Uploader.filesWithoutResponse.delete(resources);
    } catch (error) {
      return end({ code: status, message: String(error) }, { statusCode: status });
    }
    const isWanted = Uploader.wantedChecks.get(resources)?.() ?? true;
    if (status === 200 && isWanted) end(null, { statusCode: status, data: { location: downloadUrl } });
    else end({ code: status, message: `HTTP ${status}` }, { statusCode: status });
  }
}

function createFormBody(key: string, file: Uint8Array): Uint8Array<ArrayBuffer> {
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
