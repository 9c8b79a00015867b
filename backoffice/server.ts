import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Duplex } from 'node:stream';
import { payRecharge } from './areas/funds/accountRecharges';
import { MAP_SCRIPT } from './areas/map';
import { paySms } from './areas/people';
import { type BackOffice, createBackOffice } from './backOffice';
import { demoDevices, paperBluetooth } from './bluetooth';
import { drawCaptcha } from './captcha';
import { moveDates } from './clock';
import { drawLabels, isLabelProgram } from './labels';
import { outsidePages } from './outsidePages';
import { drawReceipt, escaped } from './paper';
import { printedAt } from './prints';
import { sendFile } from './siteFiles';

/** Serves the files of the browser app. */
export interface Site {
  /** `furnish` adds the stand-in's scripts to the page. */
  send: (request: IncomingMessage, response: ServerResponse, furnish: (page: string) => string) => void;
  /** Handles a connection that stays open. */
  upgrade?: (request: IncomingMessage, socket: Duplex, head: Buffer) => void;
}

interface Options {
  /** 0 takes any free port. */
  port: number;
  /** The browser app: the folder of its build, or a function that serves it. */
  site: string | Site;
}

export interface Served {
  url: string;
  /** The print jobs of the page. */
  jobs: PrintJob[];
  backOffice: BackOffice;
  close: () => Promise<void>;
}

/**
 * Adds printers, which send their jobs here, and a scale to the page. The browser's own print jobs come here, too. In
 * another time zone the page gets the time of this machine, as today may not have begun here.
 */
const WITH_DEVICES = `<head><script>{
  const __name = (own) => own;
  const apart = new Date().getTimezoneOffset() - ${new Date().getTimezoneOffset()};
  if (apart) (${moveDates})(apart * 60_000);
  const send = (printer, bytes) => fetch('/printer?name=' + encodeURIComponent(printer), {
    method: 'POST', body: new Uint8Array(bytes),
  });
  const bluetooth = (${paperBluetooth})(${JSON.stringify(demoDevices)}, send);
  Object.defineProperty(navigator, 'bluetooth', { value: bluetooth });
  addEventListener('beforeprint', () => {
    const page = document.documentElement.cloneNode(true);
    for (const each of page.querySelectorAll('script, link')) each.remove();
    send('系统打印', new TextEncoder().encode('<!doctype html>' + page.outerHTML.replaceAll('@media print', '@media all')));
  });
}</script>`;

interface PrintJob {
  printer: string;
  bytes: Buffer;
}

/** Draws a print job: a page, labels, or a receipt, which begins with a command or is plain text. */
function drawn(bytes: Buffer): string {
  const text = new TextDecoder('gbk').decode(bytes);
  if (text.startsWith('<!doctype'))
    return `<iframe sandbox srcdoc="${escaped(bytes.toString()).replaceAll('"', '&quot;')}"></iframe>`;
  return isLabelProgram(text) ? drawLabels(text) : drawReceipt(bytes);
}

/** The page with all print jobs, the newest first. */
const paper = (jobs: PrintJob[]): string => {
  const sheet = ({ printer, bytes }: PrintJob) => `<h2>${escaped(printer)}</h2>${drawn(bytes)}`;
  const style =
    'svg{display:block;max-width:100%;box-sizing:border-box;border:1px solid #ccc;background:#fff}' +
    '.label{max-width:none;margin-bottom:8px}iframe{width:60mm;height:80vh;border:1px solid #ccc}' +
    'svg{font:24px/1 "Noto Sans Mono CJK SC","Noto Sans SC",monospace}text{white-space:pre}';
  const head = `<meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>打印机</title>`;
  return `<!doctype html><html lang="zh-CN">${head}<style>${style}</style>${jobs.toReversed().map(sheet).join('') || '还没有打印内容，打印后请刷新本页'}`;
};

async function readAll(request: IncomingMessage): Promise<Buffer> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk as Buffer);
  return Buffer.concat(chunks);
}

/** Parses a multipart form, which needs the boundary in its header. Other bodies are text. */
async function bodyOf(request: IncomingMessage): Promise<string | FormData | undefined> {
  const type = request.headers['content-type'] ?? '';
  const bytes = await readAll(request);
  if (type.startsWith('multipart/'))
    return new Response(new Uint8Array(bytes), {
      headers: { 'content-type': type },
    }).formData() as unknown as Promise<FormData>;
  return bytes.length ? bytes.toString('utf8') : undefined;
}

/** Paths of services. Screens have other first words, except for one that both use. */
const SERVICES =
  /^\/(?:(?:out|vireon-[a-z]+|user-center-v2|id-server|zorvane-server-v2|trelix|fund-server|dorvik)\/|oms\/(?:shop|user_|stock_)(?!-))/;

/** The stand-in back office and the built browser app under one address. */
export async function serve({ port, site }: Options): Promise<Served> {
  let backOffice: BackOffice;
  const jobs: PrintJob[] = [];
  const furnish = (page: string) => page.replace('<head>', () => WITH_DEVICES);

  async function answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const address = new URL(`http://localhost${request.url}`);
    const { pathname, searchParams } = address;
    const print = printedAt(backOffice.world, address);
    if (pathname === '/printer') {
      if (request.method === 'POST')
        jobs.push({ printer: searchParams.get('name') ?? '', bytes: await readAll(request) });
      response.setHeader('Content-Type', 'text/html; charset=utf-8').end(paper(jobs));
    } else if (print) {
      response.setHeader('Content-Type', 'application/pdf').end(print);
    } else if (pathname.endsWith('captcha.get')) {
      const picture = drawCaptcha(backOffice.world, searchParams.get('phone') ?? '');
      response.setHeader('Content-Type', 'image/svg+xml').end(picture);
    } else if (pathname in outsidePages) {
      if (pathname === '/outside/cashier')
        for (const pay of [payRecharge, paySms]) pay(backOffice.world, searchParams.get('order'));
      response.setHeader('Content-Type', 'text/html; charset=utf-8').end(outsidePages[pathname]);
    } else if (pathname === '/out/map/maps.js') {
      response.setHeader('Content-Type', 'text/javascript; charset=utf-8').end(MAP_SCRIPT);
    } else if (SERVICES.test(pathname)) {
      const { status, headers, text } = await backOffice.handle({
        method: request.method as 'GET',
        url: request.url!,
        headers: request.headers as Record<string, string>,
        body: await bodyOf(request),
      });
      // The app sets its clock by the back office, and tests may have set another day.
      response.writeHead(status, { date: new Date().toUTCString(), ...headers }).end(text);
    } else if (typeof site === 'string') sendFile(site, decodeURIComponent(pathname), request, response, furnish);
    else site.send(request, response, furnish);
  }

  const server = createServer((request, response) =>
    answer(request, response).catch((error: Error) => {
      if (error instanceof URIError) return response.writeHead(400).end();
      // Tests may have asked for this broken connection.
      if (error.message !== 'Network request failed') console.error(error);
      response.destroy();
    }),
  );
  if (typeof site !== 'string' && site.upgrade) server.on('upgrade', site.upgrade);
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
