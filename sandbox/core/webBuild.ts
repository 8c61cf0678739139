import { createHash } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join, normalize } from 'node:path';
import { brotliCompressSync, constants } from 'node:zlib';

const CONTENT_TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.ico': 'image/x-icon',
  '.mp3': 'audio/mpeg',
  '.wasm': 'application/wasm',
};

const COMPRESSED_TYPES = new Set(['.html', '.js', '.css', '.json', '.svg', '.wasm']);

const builds = new Map<string, WebBuild>();

/** Returns the browser build in a folder. All servers of this process share it, such as those of the journeys. */
export function getWebBuild(folder: string): WebBuild {
  const files = builds.get(folder) ?? new WebBuild(folder);
  builds.set(folder, files);
  return files;
}

/** The browser build of the app. Requested files stay in memory, in compressed form. */
export class WebBuild {
  private readonly files = new Map<string, BuildFile>();

  constructor(private readonly folder: string) {}

  find(path: string): BuildFile | undefined {
    const wanted = path === '/' ? '/index.html' : normalize(path);
    const existing = this.files.get(wanted);
    if (existing) return existing;
    const filePath = join(this.folder, wanted);
    if (!extname(wanted) || !existsSync(filePath)) return undefined;
    const file = new BuildFile(readFileSync(filePath), extname(wanted), readIfExists(`${filePath}.br`));
    this.files.set(wanted, file);
    return file;
  }

  /** Returns the app's HTML page, for paths that the app's own router handles. */
  page(): BuildFile {
    const page = this.find('/');
    if (!page) throw new Error(`no browser build in ${this.folder}`);
    return page;
  }
}

const readIfExists = (file: string) => (existsSync(file) ? readFileSync(file) : undefined);

class BuildFile {
  private readonly compressed?: Buffer;
  private readonly tag: string;

  constructor(
    private readonly content: Buffer,
    private readonly extension: string,
    /**
     * The `.br` file from the build, if there is one. The build has time to compress files better than this server
     * does.
     */
    compressed?: Buffer,
  ) {
    this.tag = `"${createHash('md5').update(content).digest('hex')}"`;
    if (COMPRESSED_TYPES.has(extension)) {
      this.compressed = compressed ?? brotliCompressSync(content, { params: { [constants.BROTLI_PARAM_QUALITY]: 6 } });
    }
  }

  send(request: IncomingMessage, response: ServerResponse): void {
    if (request.headers['if-none-match'] === this.tag) return void response.writeHead(304).end();
    const compressed = request.headers['accept-encoding']?.includes('br') ? this.compressed : undefined;
    response.writeHead(200, {
      ETag: this.tag,
      'Content-Type': CONTENT_TYPES[this.extension] ?? 'application/octet-stream',
      // Only the HTML page changes under the same name. All other names contain a hash of the file.
      'Cache-Control': this.extension === '.html' ? 'no-cache' : 'max-age=31536000, immutable',
      ...(compressed && { 'Content-Encoding': 'br' }),
    });
    response.end(compressed ?? this.content);
  }
}
