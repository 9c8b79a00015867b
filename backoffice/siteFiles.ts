import { existsSync, readFileSync, statSync } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join, normalize } from 'node:path';
import { brotliCompressSync, constants, gzipSync } from 'node:zlib';
import { isForeign, pagePolicy, SET_APART, sitePolicy, withoutHttps } from './sitePolicy';

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.map': 'application/json; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.wasm': 'application/wasm',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.gif': 'image/gif',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.ttf': 'font/ttf',
  '.woff2': 'font/woff2',
  '.wav': 'audio/wav',
  '.mp3': 'audio/mpeg',
};
/** Files that are sent compressed. */
const PACKED = ['.html', '.js', '.css', '.json', '.map', '.svg', '.wasm', '.ttf'];

/** The compressions, in order of preference. Browsers accept "br" only on secure pages and from this machine. */
const PACKERS: Record<string, (content: Buffer) => Buffer> = {
  br: (content) => brotliCompressSync(content, { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } }),
  gzip: (content) => gzipSync(content),
};

const packed = new Map<string, Buffer>();
function pack(file: string, encoding: string): Buffer {
  const key = `${encoding} ${file} ${statSync(file).mtimeMs}`;
  const known = packed.get(key) ?? PACKERS[encoding]!(readFileSync(file));
  packed.set(key, known);
  return known;
}

const isFile = (path: string): boolean => existsSync(path) && statSync(path).isFile();

/**
 * Sends a file of the site. A path without an extension is a screen of the app, for which the app's only page is sent,
 * with the additions of `furnish`.
 */
export function sendFile(
  site: string,
  path: string,
  request: IncomingMessage,
  response: ServerResponse,
  furnish: (page: string) => string,
): void {
  const headers = isForeign(path) ? SET_APART : { ...SET_APART, 'Content-Security-Policy': sitePolicy() };
  for (const [name, value] of Object.entries(headers)) response.setHeader(name, value);
  const asked = join(site, normalize(`/${path}`));
  const file = isFile(asked) ? asked : join(site, 'index.html');
  if (file !== asked && extname(path)) {
    response.writeHead(404, { 'Content-Type': 'text/plain' }).end();
    return;
  }

  const kind = extname(file);
  const lasting = /[.-][0-9a-f]{16,}\./.test(file);
  response.setHeader('Content-Type', TYPES[kind] ?? 'application/octet-stream');
  response.setHeader('Cache-Control', lasting ? 'public, max-age=31536000, immutable' : 'no-cache');
  if (file.endsWith('index.html')) {
    const page = furnish(readFileSync(file, 'utf8'));
    response.setHeader('Content-Security-Policy', pagePolicy(page));
    response.end(page);
    return;
  }
  if (isForeign(path)) {
    response.end(withoutHttps(readFileSync(file, 'utf8')));
    return;
  }
  const accepted = String(request.headers['accept-encoding'] ?? '');
  const encoding = PACKED.includes(kind) ? Object.keys(PACKERS).find((name) => accepted.includes(name)) : undefined;
  if (encoding) response.setHeader('Content-Encoding', encoding);
  response.setHeader('Vary', 'Accept-Encoding');
  response.end(encoding ? pack(file, encoding) : readFileSync(file));
}
