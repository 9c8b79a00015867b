import { readdirSync, readFileSync } from 'node:fs';
import { join, relative } from 'node:path';

/** Each room may use the ones before it. */
const ROOMS = ['services', 'components', 'devices', 'documents', 'trade', 'screens', 'app'];

const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter((file) => /\.tsx?$/.test(file));
const imported = /(?:from|import)\s*\(?\s*'([^']+)'/g;

const wrong = files.flatMap((file) => {
  const room = ROOMS.indexOf(file.split('/')[0]!);
  const isTest = /\.test\.tsx?$/.test(file);
  return [...readFileSync(join('src', file), 'utf8').matchAll(imported)].flatMap(([, target]) => {
    const equipment = /^#(test|backoffice)\//.test(target!) || /^\.\.?\//.test(target!);
    const other = ROOMS.indexOf(/^#\/([^/]+)/.exec(target!)?.[1] ?? '');
    if (isTest) return [];
    if (equipment) return [`src/${file} imports ${target}: import with #/, and never from the equipment`];
    return other > room ? [`src/${file} (${ROOMS[room]}) reaches up to ${target}`] : [];
  });
});

if (wrong.length) {
  console.error(wrong.join('\n'));
  process.exitCode = 1;
} else console.log(`${relative('', 'src')}: ${files.length} files, every import looks the right way`);
