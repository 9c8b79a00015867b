import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { parse } from '@babel/parser';
import type { Expression, ObjectExpression, ObjectProperty, Program } from '@babel/types';

/**
 * Writes the registry of screens: a line for every file under `src/screens` that is named like a route, with the
 * header that it declares in plain words. With --check it only tells whether the registry is up to date.
 */
const SCREENS = 'src/screens';
const REGISTRY = 'src/app/screens.ts';
/** What the frame around a screen shows before the screen itself is here. */
const FRAME = ['title', 'headerShown', 'headerBackVisible', 'gestureEnabled'];

const ROUTE = /^([a-z0-9]+(-[a-z0-9]+)*\/)+[a-z0-9]+(-[a-z0-9]+)*\.tsx$/;

const isNamed = (name: string) => (each: ObjectExpression['properties'][number]) =>
  each.type === 'ObjectProperty' && each.key.type === 'Identifier' && each.key.name === name;

/** The value of a property, unless something spread behind it may change it. */
function property(object: ObjectExpression, name: string): Expression | undefined {
  const at = object.properties.findLastIndex(isNamed(name));
  if (at < 0 || object.properties.slice(at).some(({ type }) => type === 'SpreadElement')) return undefined;
  return (object.properties[at] as ObjectProperty).value as Expression;
}

/** The record of options, also where a function does nothing but return it. */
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

const isPlain = (value: Expression): boolean =>
  value.type === 'StringLiteral' ||
  value.type === 'BooleanLiteral' ||
  (value.type === 'CallExpression' &&
    value.callee.type === 'Identifier' &&
    value.callee.name === '$t' &&
    value.arguments.length === 1);

function entry(route: string): string {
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
  const known = frame.length ? `, frame: () => ({ ${frame.join(', ')} })` : '';
  return `  { name: '${route}', load: () => import('#/screens/${route}')${known} },`;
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
const usesTexts = entries.some((line) => line.includes('$t('));

const registry = `// Made by \`npm run screens\`.
import type { RegisteredScreen } from '#/app/registry';
${usesTexts ? "import { $t } from '#/services/text/intl';\n" : ''}
export const screens: RegisteredScreen[] = [
${entries.join('\n')}
];
`;

if (!process.argv.includes('--check')) writeFileSync(REGISTRY, registry);
else if (!existsSync(REGISTRY) || readFileSync(REGISTRY, 'utf8') !== registry)
  complaints.push(`${REGISTRY} is out of date: run npm run screens`);

if (complaints.length) {
  console.error(complaints.join('\n'));
  process.exitCode = 1;
} else console.log(`${entries.length} screens`);
