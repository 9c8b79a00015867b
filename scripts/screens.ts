import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { parse } from '@babel/parser';
import type { ExportNamedDeclaration, Expression, ObjectExpression, ObjectProperty, Program } from '@babel/types';

/**
 * Reads every file under `src/screens` that is named like a route. Writes the registry of screens with the constant
 * parts of their headers, the modules that load the screens of a folder, and the type of all routes with the exported
 * `Params`. With --check it only reports whether these are up to date.
 */
const SCREENS = 'src/screens';
const REGISTRY = 'src/app/screens.ts';
/** One module for each folder of screens, which the browser loads as a whole. */
const FOLDERS = 'src/app/folders';
const ROUTES = 'src/app/routes.ts';
/** The options of the header that are used before the screen has loaded. */
const FRAME = ['title', 'headerShown', 'headerBackVisible', 'gestureEnabled'];

const ROUTE = /^([a-z0-9]+(-[a-z0-9]+)*\/)+[a-z0-9]+(-[a-z0-9]+)*\.tsx$/;

const isNamed = (name: string) => (each: ObjectExpression['properties'][number]) =>
  each.type === 'ObjectProperty' && each.key.type === 'Identifier' && each.key.name === name;

/** Returns the value of a property, unless a later spread may change it. */
function property(object: ObjectExpression, name: string): Expression | undefined {
  const at = object.properties.findLastIndex(isNamed(name));
  if (at < 0 || object.properties.slice(at).some(({ type }) => type === 'SpreadElement')) return undefined;
  return (object.properties[at] as ObjectProperty).value as Expression;
}

/** Returns the record of options, also from a function that only returns it. */
function record(options: Expression | undefined): ObjectExpression | undefined {
  const value = options?.type === 'ArrowFunctionExpression' ? options.body : options;
  return value?.type === 'ObjectExpression' ? value : undefined;
}

/** The object given to `defineScreen` in `export const StackScreen = defineScreen({ … })`. */
function declaration(program: Program): ObjectExpression | undefined {
  for (const statement of program.body) {
    if (statement.type !== 'ExportNamedDeclaration' || statement.declaration?.type !== 'VariableDeclaration') continue;
    for (const { id, init } of statement.declaration.declarations) {
      if (id.type !== 'Identifier' || id.name !== 'StackScreen' || init?.type !== 'CallExpression') continue;
      const [argument] = init.arguments;
      if (argument?.type === 'ObjectExpression') return argument;
    }
  }
  return undefined;
}

const isParams = ({ exported }: ExportNamedDeclaration['specifiers'][number]): boolean =>
  exported.type === 'Identifier' && exported.name === 'Params';

/** Whether the module exports `Params`, the type of the screen's parameters. */
function hasParams(program: Program): boolean {
  for (const statement of program.body) {
    const isExport = statement.type === 'ExportNamedDeclaration';
    if (isExport && statement.specifiers.some(isParams)) return true;
    const declared = isExport ? statement.declaration : statement;
    const isType = declared?.type === 'TSInterfaceDeclaration' || declared?.type === 'TSTypeAliasDeclaration';
    if (!isType || declared.id.name !== 'Params') continue;
    if (declared === statement) throw new Error('must export Params');
    return true;
  }
  return false;
}

const isPlain = (value: Expression): boolean =>
  value.type === 'StringLiteral' ||
  value.type === 'BooleanLiteral' ||
  (value.type === 'CallExpression' &&
    value.callee.type === 'Identifier' &&
    value.callee.name === '$t' &&
    value.arguments.length === 1);

interface Entry {
  route: string;
  /** The header in the registry. */
  frame: string;
  hasParams: boolean;
}

function entry(route: string): Entry {
  const source = readFileSync(join(SCREENS, `${route}.tsx`), 'utf8');
  const { program } = parse(source, { sourceType: 'module', plugins: ['typescript', 'jsx'] });
  const screen = declaration(program);
  if (!screen) throw new Error('exports no StackScreen');
  const name = property(screen, 'name');
  if (name?.type !== 'StringLiteral' || name.value !== route) throw new Error(`must be named '${route}'`);

  const options = record(property(screen, 'options'));
  const frame = FRAME.flatMap((key) => {
    const value = options && property(options, key);
    return value && isPlain(value) ? `${key}: ${source.slice(value.start!, value.end!)}` : [];
  });
  return {
    route,
    frame: frame.length ? `() => ({ ${frame.join(', ')} })` : 'undefined',
    hasParams: hasParams(program),
  };
}

const complaints: string[] = [];
const entries = readdirSync(SCREENS, { recursive: true, encoding: 'utf8' })
  .filter((file) => ROUTE.test(file))
  .map((file) => file.slice(0, -'.tsx'.length))
  .sort()
  .flatMap((route) => {
    try {
      return [entry(route)];
    } catch (error) {
      complaints.push(`${SCREENS}/${route}.tsx: ${(error as Error).message}`);
      return [];
    }
  });
/** The first screens of signed-in users have files of their own, so that they load faster. */
const FIRST = ['homepage/index', 'dealer/home'];

/** Returns `vio/transfer-out` for routes of three parts, else the area. */
function folderOf(route: string): string {
  const [area = '', folder, ...rest] = route.split('/');
  if (FIRST.includes(route)) return route;
  return rest.length ? `${area}/${folder}` : area;
}

const folders = new Map<string, Entry[]>();
for (const each of entries) {
  const folder = folderOf(each.route);
  folders.set(folder, [...(folders.get(folder) ?? []), each]);
}
const moduleOf = (folder: string): string => folder.replace('/', '-');
/**
 * Returns the common beginning of a folder's routes. The registry leaves it out to stay small, as every page loads it.
 */
const startOf = (folder: string): string => (FIRST.includes(folder) ? dirname(folder) : folder);

/** Returns the line of a screen in the registry, with the rest of its route. */
function registryLine(folder: string, { route, frame }: Entry): string {
  const rest = route.slice(startOf(folder).length + 1);
  return `    ${/^\w+$/.test(rest) ? rest : `'${rest}'`}: ${frame},`;
}

const usesTexts = entries.some(({ frame }) => frame.includes('$t('));

const made: Record<string, string> = {
  [REGISTRY]: `// Made by \`npm run generate\`.
import { inFolder, type RegisteredScreen } from '#/app/registry';
${usesTexts ? "import { $t } from '#/services/text/intl';\n" : ''}
export const screens: RegisteredScreen[] = [
${[...folders]
  .map(
    ([folder, screens]) =>
      `  ...inFolder('${startOf(folder)}', () => import('#/app/folders/${moduleOf(folder)}'), {\n${screens.map((each) => registryLine(folder, each)).join('\n')}\n  }),`,
  )
  .join('\n')}
];
`,
  [ROUTES]: `// Made by \`npm run generate\`.
import type { NoParams } from '#/services/navigation/routes';

declare module '#/services/navigation/routes' {
  interface Routes {
${entries
  .map(({ route, hasParams }) => `    '${route}': ${hasParams ? `import('#/screens/${route}').Params` : 'NoParams'};`)
  .join('\n')}
  }
}
`,
};
/** Returns a line of a folder's file, with the formatter's line breaks. */
function entryLine(route: string): string {
  const [head, call] = [`  '${route}': () =>`, `require('#/screens/${route}'),`];
  return head.length + 1 + call.length > 120 ? `${head}\n    ${call}` : `${head} ${call}`;
}
for (const [folder, screens] of folders)
  made[join(FOLDERS, `${moduleOf(folder)}.ts`)] = `// Made by \`npm run generate\`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
${screens.map(({ route }) => entryLine(route)).join('\n')}
};
`;

for (const file of existsSync(FOLDERS) ? readdirSync(FOLDERS).map((name) => join(FOLDERS, name)) : []) {
  if (file in made) continue;
  if (process.argv.includes('--check')) complaints.push(`${file} is out of date: run npm run generate`);
  else rmSync(file);
}
for (const [file, text] of Object.entries(made)) {
  if (existsSync(file) && readFileSync(file, 'utf8') === text) continue;
  if (process.argv.includes('--check')) complaints.push(`${file} is out of date: run npm run generate`);
  else {
    mkdirSync(dirname(file), { recursive: true });
    writeFileSync(file, text);
  }
}

if (complaints.length) {
  console.error(complaints.join('\n'));
  process.exitCode = 1;
} else console.log(`${entries.length} screens`);
