import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { uncalled } from './exports';
import { missingFiles } from './namedFiles';

/** Each layer may use the ones before it. */
const LAYERS = ['services', 'components', 'devices', 'documents', 'trade', 'screens', 'app'];

const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter((file) => /\.tsx?$/.test(file));
const imported = /(?:from|import)\s*\(?\s*'([^']+)'/g;

/** Folders with routes of three parts, such as `vio/transfer-out`. */
const routeFolders = new Set(
  files.flatMap((file) => /^screens\/([^/]+\/[^/]+)\/[a-z0-9-/]+\.tsx$/.exec(file)?.[1] ?? []),
);
/**
 * Returns the area of a screen, or its folder within the area. Modules there may only be used by screens of the same
 * one.
 */
function screenFolder(path: string): string {
  const [area = '', folder] = path.split('/');
  return routeFolders.has(`${area}/${folder}`) ? `${area}/${folder}` : area;
}

function complaint(file: string, target: string): string | undefined {
  if (/^#(test|backoffice)\//.test(target) || /^\.\.?\//.test(target))
    return `imports ${target}: import with #/, and never from the equipment`;
  const [, layer = '', path = ''] = /^#\/([^/]+)\/(.+)/.exec(target) ?? [];
  const [ownLayer = '', ...own] = file.split('/');
  if (LAYERS.indexOf(layer) > LAYERS.indexOf(ownLayer)) return `(${ownLayer}) reaches up to ${target}`;
  if (layer !== 'screens' || ownLayer !== 'screens') return undefined;
  return screenFolder(own.join('/')) === screenFolder(path)
    ? undefined
    : `uses ${target}: what screen folders share belongs to src/trade`;
}

const wrong = files
  .filter((file) => !/\.test\.tsx?$/.test(file))
  .flatMap((file) =>
    [...readFileSync(join('src', file), 'utf8').matchAll(imported)].flatMap(([, target]) => {
      const found = complaint(file, target!);
      return found ? [`src/${file} ${found}`] : [];
    }),
  );

wrong.push(...uncalled(), ...missingFiles());

if (wrong.length) {
  console.error(wrong.join('\n'));
  process.exitCode = 1;
} else
  console.log(
    `src: ${files.length} files, every import looks the right way, every export is used, and every file that a README names is there`,
  );
