import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

export const SITE = 'dist';
const STAMP = join(SITE, '.built-from');
const INPUTS = ['src', 'assets', 'public', 'package-lock.json', 'app.json', 'babel.config.js', 'metro.config.js'];

const filesIn = (path: string): string[] => {
  if (!existsSync(path)) return [];
  if (statSync(path).isFile()) return [path];
  return readdirSync(path, { recursive: true, encoding: 'utf8' })
    .map((file) => join(path, file))
    .filter((file) => !/(\.test\.tsx?|\.md)$/.test(file) && statSync(file).isFile())
    .sort();
};

/** Returns a hash of the files and settings that the browser app is built from. */
function fingerprint(): string {
  const hash = createHash('sha256');
  for (const file of INPUTS.flatMap(filesIn)) hash.update(file).update(readFileSync(file));
  for (const [name, value] of Object.entries(process.env).sort()) {
    if (name.startsWith('EXPO_PUBLIC_')) hash.update(`${name}=${value}`);
  }
  return hash.digest('hex');
}

/** Builds the browser app, unless the existing one has the same files and settings. */
export function buildSite(): void {
  const wanted = fingerprint();
  if (existsSync(STAMP) && readFileSync(STAMP, 'utf8') === wanted) return;
  console.log('Building the browser app …');
  const args = ['expo', 'export', '--platform', 'web', '--output-dir', SITE];
  const env = { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' };
  const { status } = spawnSync('npx', args, { stdio: ['ignore', 'ignore', 'inherit'], env });
  if (status !== 0) throw new Error('The browser app could not be built.');
  writeFileSync(STAMP, wanted);
}
