import { readdirSync, readFileSync } from 'node:fs';

const ROOTS = ['src', 'backoffice', 'test', 'bench', 'scripts', 'assets'];
const paths = [
  ...readdirSync('.'),
  ...ROOTS.flatMap((root) => readdirSync(root, { recursive: true, encoding: 'utf8' }).map((path) => `${root}/${path}`)),
];
/** Every file and folder, files also without their ending, as routes name screens. */
const known = paths.flatMap((path) => [`/${path}`, `/${path.replace(/\.\w+$/, '')}`]);

/** The first folder of paths in texts: `test/day.ts`, `transfer/out` in `src/trade`, `vio/bills` in `src/screens`. */
const beginnings = new Set([...ROOTS, ...readdirSync('src/trade'), ...readdirSync('src/screens')]);
const NAMED = /`([\w./-]+)`|\]\(([\w./-]+)\)/g;
const isPath = (name: string): boolean =>
  /\.(tsx?|js|json|md)$/.test(name) || (name.includes('/') && beginnings.has(name.split('/')[0]!));

/** Returns the files and folders that a README names and that don't exist, a line each. */
export const missingFiles = (): string[] =>
  paths
    .filter((path) => path.endsWith('.md'))
    .flatMap((path) =>
      [...readFileSync(path, 'utf8').matchAll(NAMED)].flatMap(([, quoted, linked]) => {
        const name = (quoted ?? linked)!.replace(/^(\.\.?\/)+|\/$/g, '');
        return !isPath(name) || known.some((each) => each.endsWith(`/${name}`))
          ? []
          : [`${path} names ${name}, which doesn't exist`];
      }),
    );
