import { createHash } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join, normalize } from 'node:path';
import { brotliCompressSync, constants } from 'node:zlib';

const TYPES: Record<string, string> = {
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

const COMPRESSED = new Set(['.html', '.js', '.css', '.json', '.svg', '.wasm']);

const builds = new Map<string, WebFiles>();

/** One for all platforms that are played in this process, as they are for the journeys. */
export function webFilesIn(folder: string): WebFiles {
  const files = builds.get(folder) ?? new WebFiles(folder);
  builds.set(folder, files);
  return files;
}

/** The browser build of the app, kept compressed in memory once asked for. */
export class WebFiles {
  private readonly served = new Map<string, ServedFile>();

  constructor(private readonly folder: string) {}

  find(path: string): ServedFile | undefined {
    const wanted = path === '/' ? '/index.html' : normalize(path);
    const known = this.served.get(wanted);
    if (known) return known;
    const file = join(this.folder, wanted);
    if (!extname(wanted) || !existsSync(file)) return undefined;
    const served = new ServedFile(readFileSync(file), extname(wanted), readIfThere(`${file}.br`));
    this.served.set(wanted, served);
    return served;
  }

  /** The app itself, for any address that it opens by its own navigation. */
  page(): ServedFile {
    const page = this.find('/');
    if (!page) throw new Error(`no browser build in ${this.folder}`);
    return page;
  }
}

const readIfThere = (file: string) => (existsSync(file) ? readFileSync(file) : undefined);

class ServedFile {
  private readonly compressed?: Buffer;
  private readonly tag: string;

  constructor(
    private readonly content: Buffer,
    private readonly extension: string,
    /** As small as can be: the build takes the time for what every visitor loads. */
    compressed?: Buffer,
  ) {
    this.tag = `"${createHash('md5').update(content).digest('hex')}"`;
    if (COMPRESSED.has(extension)) {
      this.compressed = compressed ?? brotliCompressSync(content, { params: { [constants.BROTLI_PARAM_QUALITY]: 6 } });
    }
  }

  send(request: IncomingMessage, response: ServerResponse): void {
    if (request.headers['if-none-match'] === this.tag) return void response.writeHead(304).end();
    const compressed = request.headers['accept-encoding']?.includes('br') ? this.compressed : undefined;
    response.writeHead(200, {
      ETag: this.tag,
      'Content-Type': TYPES[this.extension] ?? 'application/octet-stream',
      // Every built file but the page carries a hash of its content in its name.
      'Cache-Control': this.extension === '.html' ? 'no-cache' : 'max-age=31536000, immutable',
      ...(compressed && { 'Content-Encoding': 'br' }),
    });
    response.end(compressed ?? this.content);
  }
}
