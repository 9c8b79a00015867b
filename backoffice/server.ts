import { createReadStream, existsSync, readFileSync, statSync } from 'node:fs';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join, normalize } from 'node:path';
import { brotliCompressSync, constants } from 'node:zlib';
import { type BackOffice, createBackOffice } from './backOffice';
import { demoDevices, paperBluetooth } from './bluetooth';

interface Options {
  /** 0 takes any free port. */
  port: number;
  /** Folder of the built browser app. */
  site: string;
}

export interface Served {
  url: string;
  /** What the page has sent to its printers. */
  jobs: PrintJob[];
  backOffice: BackOffice;
  close: () => Promise<void>;
}

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.wasm': 'application/wasm',
  '.png': 'image/png',
  '.ico': 'image/x-icon',
  '.ttf': 'font/ttf',
  '.wav': 'audio/wav',
  '.mp3': 'audio/mpeg',
};
/** Worth the work of packing. */
const PACKED = ['.html', '.js', '.css', '.json', '.wasm', '.ttf'];

/** The browser's SQLite shares memory between threads, which pages may do only when they are set apart. */
const SET_APART = {
  'Cross-Origin-Opener-Policy': 'same-origin',
  'Cross-Origin-Embedder-Policy': 'credentialless',
};

const packed = new Map<string, Buffer>();
function pack(file: string): Buffer {
  const key = `${file}@${statSync(file).mtimeMs}`;
  const known = packed.get(key);
  if (known) return known;
  const fresh = brotliCompressSync(readFileSync(file), { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } });
  packed.set(key, fresh);
  return fresh;
}

/** Gives the page printers that send their jobs here, and a scale. */
const WITH_DEVICES = `<head><script>{
  const __name = (own) => own;
  const send = (printer, bytes) => fetch('/printer?name=' + encodeURIComponent(printer), {
    method: 'POST', body: new Uint8Array(bytes),
  });
  const bluetooth = (${paperBluetooth})(${JSON.stringify(demoDevices)}, send);
  Object.defineProperty(navigator, 'bluetooth', { value: bluetooth });
}</script>`;

interface PrintJob {
  printer: string;
  bytes: Buffer;
}

// biome-ignore lint/suspicious/noControlCharactersInRegex: that is what the printer's commands are made of.
const COMMANDS = /\u001b@|\u001b[aE3!MG].|\u001d!.|[\u0000-\u0008\u000b-\u001f]/gs;

/** What has come out of the printers, the newest first. */
const paper = (jobs: PrintJob[]): string => {
  const escaped = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');
  const sheet = ({ printer, bytes }: PrintJob) => {
    const text = new TextDecoder('gbk').decode(bytes).replaceAll('\r\n', '\n').replace(COMMANDS, '');
    return `<h2>${escaped(printer)}</h2><pre>${escaped(text)}</pre>`;
  };
  const style = 'pre{border:1px solid #ccc;padding:1em;width:max-content;font-family:monospace}';
  return `<!doctype html><meta charset="utf-8"><title>打印机</title><style>${style}</style>${jobs.toReversed().map(sheet).join('')}`;
};

/** A file of the site; any other address is a screen of the app, which starts from its one page. */
function sendFile(site: string, path: string, request: IncomingMessage, response: ServerResponse): void {
  const asked = join(site, normalize(path));
  const isFile = asked.startsWith(site) && existsSync(asked) && statSync(asked).isFile();
  const file = isFile ? asked : join(site, 'index.html');
  const kind = extname(file);
  const lasting = /[.-][0-9a-f]{16,}\./.test(file);
  response.setHeader('Content-Type', TYPES[kind] ?? 'application/octet-stream');
  response.setHeader('Cache-Control', lasting ? 'public, max-age=31536000, immutable' : 'no-cache');
  for (const [name, value] of Object.entries(SET_APART)) response.setHeader(name, value);
  if (file.endsWith('index.html')) response.end(readFileSync(file, 'utf8').replace('<head>', () => WITH_DEVICES));
  else if (PACKED.includes(kind) && request.headers['accept-encoding']?.includes('br')) {
    response.setHeader('Content-Encoding', 'br');
    response.end(pack(file));
  } else createReadStream(file).pipe(response);
}

async function readAll(request: IncomingMessage): Promise<Buffer> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk as Buffer);
  return Buffer.concat(chunks);
}

/** A multipart form needs its boundary to be read; everything else is text. */
async function bodyOf(request: IncomingMessage): Promise<string | FormData | undefined> {
  const type = request.headers['content-type'] ?? '';
  const bytes = await readAll(request);
  if (type.startsWith('multipart/'))
    return new Response(new Uint8Array(bytes), {
      headers: { 'content-type': type },
    }).formData() as unknown as Promise<FormData>;
  return bytes.length ? bytes.toString('utf8') : undefined;
}

const SERVICES = /^\/(out|vireon-|user-center-v2|id-server|zorvane-server-v2|oms|trelix|fund-server|dorvik)/;

/** The stand-in back office and the built browser app under one address. */
export async function serve({ port, site }: Options): Promise<Served> {
  let backOffice: BackOffice;
  const jobs: PrintJob[] = [];
  const server = createServer(async (request, response) => {
    const { pathname, searchParams } = new URL(request.url!, 'http://localhost');
    if (pathname === '/printer') {
      if (request.method === 'POST')
        jobs.push({ printer: searchParams.get('name') ?? '', bytes: await readAll(request) });
      return response.setHeader('Content-Type', 'text/html; charset=utf-8').end(paper(jobs));
    }
    if (!SERVICES.test(pathname)) return sendFile(site, decodeURIComponent(pathname), request, response);
    try {
      const { status, headers, text } = await backOffice.handle({
        method: request.method as 'GET',
        url: request.url!,
        headers: request.headers as Record<string, string>,
        body: await bodyOf(request),
      });
      response.writeHead(status, headers).end(text);
    } catch (error) {
      // A connection that breaks is one of the things that can be asked for.
      if ((error as Error).message !== 'Network request failed') console.error(error);
      response.destroy();
    }
  });
  await new Promise<void>((resolve, reject) => server.on('error', reject).listen(port, resolve));
  const url = `http://localhost:${(server.address() as AddressInfo).port}`;
  backOffice = createBackOffice({ url });
  return {
    url,
    jobs,
    backOffice,
    close: () =>
      new Promise((resolve) => {
        server.close(() => resolve());
        server.closeAllConnections();
      }),
  };
}
