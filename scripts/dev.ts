import { spawn } from 'node:child_process';
import { request as ask, type IncomingMessage, type ServerResponse } from 'node:http';
import { connect } from 'node:net';
import { type Site, serve } from '../backoffice/server';
import { isForeign, pagePolicy, SET_APART, withoutHttps } from '../backoffice/sitePolicy';
import { openAtStart } from './devPage';

/**
 * Shows the app during development: `npm run dev -- vio/transfer-out/goods` opens that screen for a signed-in user, and
 * saved files update it at once. A second argument holds the parameters of the screen, as JSON. ACCOUNT selects the
 * user by the phone number.
 */
const [route = '', params = '{}'] = process.argv.slice(2);
const port = Number(process.env.PORT ?? 8081);
const bundler = port + 1;
const user = process.env.ACCOUNT ?? (route.startsWith('dealer/') ? '13900000000' : '13800000000');
const start = `<script>{const __name=(own)=>own;(${openAtStart})(${JSON.stringify({ route, params: JSON.parse(params), user })})}</script></head>`;

/** The bundler sends changes over a socket, as text that the page evaluates. */
const RENEWING = { 'script-src': "'unsafe-eval'", 'connect-src': 'ws:' };

function forward(request: IncomingMessage, response: ServerResponse, furnish: (page: string) => string): void {
  const { url, method, headers } = request;
  const passed = ask({ port: bundler, path: url, method, headers }, (answer) => {
    const isPage = /^text\/html/.test(answer.headers['content-type'] ?? '');
    if (!isPage) {
      response.writeHead(answer.statusCode ?? 200, { ...answer.headers, ...SET_APART });
      answer.pipe(response);
      return;
    }
    const parts: Buffer[] = [];
    answer.on('data', (part) => parts.push(part));
    answer.on('end', () => {
      const sent = Buffer.concat(parts).toString('utf8');
      if (isForeign(url ?? '')) {
        response.writeHead(200, { ...SET_APART, 'Content-Type': 'text/html; charset=utf-8' });
        response.end(withoutHttps(sent));
        return;
      }
      const page = furnish(sent).replace('</head>', () => start);
      response.writeHead(200, {
        ...SET_APART,
        'Content-Type': 'text/html; charset=utf-8',
        'Content-Security-Policy': pagePolicy(page, RENEWING),
      });
      response.end(page);
    });
  });
  passed.on('error', () => response.writeHead(503, { 'Content-Type': 'text/plain' }).end('The bundler is starting.'));
  request.pipe(passed);
}

/** The bundler's site, which updates the page over an open connection. */
const site: Site = {
  send: forward,
  upgrade: (request, socket, head) => {
    const other = connect(bundler, 'localhost', () => {
      const headers = request.rawHeaders.flatMap((text, i) => (i % 2 ? [] : `${text}: ${request.rawHeaders[i + 1]}`));
      other.write(`GET ${request.url} HTTP/1.1\r\n${headers.join('\r\n')}\r\n\r\n`);
      other.write(head);
      other.pipe(socket).pipe(other);
    });
    other.on('error', () => socket.destroy());
    socket.on('error', () => other.destroy());
  },
};

const expo = spawn('node_modules/.bin/expo', ['start', '--offline', '--port', String(bundler)], {
  stdio: ['ignore', 'inherit', 'inherit'],
  env: { ...process.env, EXPO_NO_TELEMETRY: '1' },
});
expo.on('exit', (code) => process.exit(code ?? 0));
for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => expo.kill());
serve({ port, site }).then(
  ({ url }) => console.log(`\n  ${url}  ${route}\n`),
  (error: Error) => {
    console.error(error.message);
    expo.kill();
  },
);
