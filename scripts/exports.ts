import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const ROOTS = ['src', 'backoffice', 'test', 'bench'];
const EXPORT = /^export (?:async )?(?:const|let|function\*?|class|interface|type|enum) ([\w$]+)/gm;
/** The registry of screens finds these exports by their names. */
const BY_NAME = ['StackScreen', 'Params', 'folder'];
const SUFFIX = /(\.(native|android|ios))?(\.tsx?)?$/;

const isTest = (file: string): boolean => /\.test\.tsx?$/.test(file);
const moduleOf = (path: string): string => path.replace(SUFFIX, '');

interface Source {
  file: string;
  text: string;
  names: Set<string>;
}

const sources = ROOTS.flatMap((root) =>
  readdirSync(root, { recursive: true, encoding: 'utf8' })
    .filter((file) => /\.tsx?$/.test(file))
    .map((file): Source => {
      const text = readFileSync(join(root, file), 'utf8');
      return { file: `${root}/${file}`, text, names: new Set(text.match(/[\w$]+/g)) };
    }),
);

/** The files that import a module, as `#/…` or by a relative path. */
const importers = new Map<string, Source[]>();
for (const source of sources)
  for (const [, target = ''] of source.text.matchAll(/'#\/([^']+)'/g)) {
    const module = `src/${moduleOf(target)}`;
    importers.set(module, [...(importers.get(module) ?? []), source]);
  }
/** Modules that are loaded late. Their exports are used through the whole module. */
const loadedLate = new Set(
  sources.flatMap(({ text }) =>
    [...text.matchAll(/typeof import\('#\/([^']+)'\)/g)].map(([, target = '']) => `src/${moduleOf(target)}`),
  ),
);

function isUsed({ file, text }: Source, name: string): boolean {
  const module = moduleOf(file);
  if (loadedLate.has(module)) return true;
  const users = (importers.get(module) ?? []).filter((user) => user.file !== file && user.names.has(name));
  const isUsedWithin = text.split(new RegExp(`(?<![\\w$])${name.replaceAll('$', '\\$')}(?![\\w$])`)).length > 2;
  return users.some((user) => !isTest(user.file) || isUsedWithin);
}

/** Whether the comment above an export contains `@public`. */
const isPublic = (text: string, at: number): boolean =>
  /@public\s*\*\/\s*$/.test(text.slice(Math.max(0, at - 200), at));

/**
 * Returns exports that nothing uses except tests. Exports that complete a service are marked with `@public`, and say what they do.
 */
export const uncalled = (): string[] =>
  sources
    .filter(({ file }) => file.startsWith('src/') && !isTest(file) && !file.endsWith('.d.ts'))
    .flatMap((source) =>
      [...source.text.matchAll(EXPORT)].flatMap(({ 1: name = '', index }) =>
        BY_NAME.includes(name) || isUsed(source, name) || isPublic(source.text, index)
          ? []
          : [`${source.file} exports ${name}, which nothing uses`],
      ),
    );
