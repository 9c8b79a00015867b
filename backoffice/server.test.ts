/** @jest-environment node */
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { type IncomingMessage, request } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Served, serve } from './server';
import { sitePolicy } from './sitePolicy';

const site = mkdtempSync(join(tmpdir(), 'site-'));
mkdirSync(join(site, 'js'));
mkdirSync(join(site, 'foreign'));
writeFileSync(join(site, 'foreign/form.html'), 'form');
writeFileSync(join(site, 'index.html'), '<html><head></head>start</html>');
writeFileSync(join(site, 'js/entry-0123456789abcdef0123.js'), 'start()');
writeFileSync(join(site, 'db.wasm'), 'wasm');

let served: Served;
beforeAll(async () => {
  served = await serve({ port: 0, site });
});
afterAll(async () => {
  await served.close();
  rmSync(site, { recursive: true });
});

/** Sends the path as it is given, as `fetch` would normalise it. */
const ask = (path: string, headers = {}) =>
  new Promise<IncomingMessage>((resolve, reject) =>
    request({ port: new URL(served.url).port, path, headers }, (reply) => resolve(reply.resume()))
      .on('error', reject)
      .end(),
  );

test.each([
  ['/js/entry-0123456789abcdef0123.js', 200, 'text/javascript; charset=utf-8', 'public, max-age=31536000, immutable'],
  ['/db.wasm', 200, 'application/wasm', 'no-cache'],
  ['/oms/shop-order/list', 200, 'text/html; charset=utf-8', 'no-cache'],
  ['/js/entry-of-yesterday.js', 404, 'text/plain', undefined],
  ['/../../../etc/hosts.txt', 404, 'text/plain', undefined],
  ['/oms/shop_order/no/where', 404, 'application/json; charset=utf-8', undefined],
])('%s: %p %s', async (path, status, type, cache) => {
  const { statusCode, headers } = await ask(path);
  expect([statusCode, headers['content-type'], headers['cache-control']]).toEqual([status, type, cache]);
});

test.each([
  ['gzip, deflate, br', 'br'],
  ['gzip, deflate', 'gzip'],
  ['', undefined],
])('to a browser that takes %p it sends %p', async (accepted, encoding) => {
  const { headers } = await ask('/js/entry-0123456789abcdef0123.js', { 'accept-encoding': accepted });
  expect(headers['content-encoding']).toBe(encoding);
  expect(headers['cross-origin-embedder-policy']).toBe('credentialless');
});

test('the policy that README names goes with every file, but for pages that have their own', async () => {
  expect(readFileSync('README.md', 'utf8')).toContain(`\nContent-Security-Policy: ${sitePolicy()}\n`);
  const policyOf = async (path: string) => (await ask(path)).headers['content-security-policy'];
  expect(await policyOf('/db.wasm')).toBe(sitePolicy());
  expect(await policyOf('/homepage/index')).toContain("form-action 'none'");
  expect(await policyOf('/foreign/form.html')).toBeUndefined();
  expect(await policyOf('/foreign/nothing')).toContain("form-action 'none'");
});

test('an address that can’t be read harms nobody else', async () => {
  expect((await ask('/%')).statusCode).toBe(400);
  expect((await ask('//')).statusCode).toBe(200);
});
