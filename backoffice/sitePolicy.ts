import { createHash } from 'node:crypto';
import { TAP_SCRIPT_HASH } from '#/components/web/richTextPage';

type Directives = Record<string, string>;

/** The browser's SQLite shares memory between threads, which only cross-origin isolated pages may do. */
export const SET_APART = {
  'Cross-Origin-Opener-Policy': 'same-origin',
  'Cross-Origin-Embedder-Policy': 'credentialless',
};

/** The sources that pages of the site may load, run and show. The README lists them for real hosts. */
const DIRECTIVES: Directives = {
  'default-src': "'self'",
  'script-src': `'self' 'wasm-unsafe-eval' '${TAP_SCRIPT_HASH}'`,
  'style-src': "'self' 'unsafe-inline'",
  'img-src': "'self' https: data: blob:",
  'media-src': "'self' https: blob:",
  'font-src': "'self' data:",
  'connect-src': "'self' https: data: blob:",
  'worker-src': "'self' blob:",
  'frame-src': "'self' https:",
  'object-src': "'none'",
  'base-uri': "'none'",
  'form-action': "'none'",
  'frame-ancestors': "'self'",
};

/** The policy as a header. `more` adds sources to its directives. */
export const sitePolicy = (more: Directives = {}): string =>
  Object.entries(DIRECTIVES)
    .map(([name, sources]) => [name, sources, more[name]].filter(Boolean).join(' '))
    .join('; ');

/** Whether a page runs foreign scripts or sends foreign forms. Such pages have their own policies. */
export const isForeign = (path: string): boolean => path.startsWith('/foreign/');

/** Allows a foreign page to load scripts without HTTPS, as the stand-in serves them so. */
export const withoutHttps = (page: string): string =>
  page.replace('default-src https:', 'default-src https: http://localhost:* http://127.0.0.1:*');

/** Returns the hashes of a page's inline scripts, as sources of "script-src". */
const inlineScripts = (page: string): string =>
  Array.from(
    page.matchAll(/<script>(.*?)<\/script>/gs),
    ([, script]) => `'sha256-${createHash('sha256').update(script!).digest('base64')}'`,
  ).join(' ');

/** Returns the policy of the app's page here. It allows the stand-in's scripts, and its outside pages without HTTPS. */
export const pagePolicy = (page: string, more: Directives = {}): string =>
  sitePolicy({
    ...more,
    'script-src': `${inlineScripts(page)} ${more['script-src'] ?? ''}`.trim(),
    'frame-src': 'http://127.0.0.1:*',
  });
