import { spawnSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join, resolve } from 'node:path';

const tsx = resolve('node_modules/.bin/tsx');
const script = resolve('scripts/screens.ts');

/** Makes a project with only these screens. */
function project(files: Record<string, string>) {
  const cwd = mkdtempSync(join(tmpdir(), 'screens-'));
  const write = (file: string, text: string) => {
    mkdirSync(dirname(join(cwd, file)), { recursive: true });
    writeFileSync(join(cwd, file), text);
  };
  write('src/app/screens.ts', '');
  for (const [file, text] of Object.entries(files)) write(`src/screens/${file}`, text);
  const run = (...args: string[]) => {
    const { status, stderr } = spawnSync(tsx, [script, ...args], { cwd, encoding: 'utf8' });
    return { status, stderr };
  };
  const entries = () =>
    readFileSync(join(cwd, 'src/app/screens.ts'), 'utf8')
      .split('\n')
      .filter((line) => line.startsWith('  '))
      .map((line) => line.trim());
  return { run, write, entries };
}

const screen = (name: string, options = '{}') =>
  `export const StackScreen = defineScreen<Params>({ name: '${name}', component: () => <View />, options: ${options} });`;

test('a line for every screen, in route order, with the header it declares in plain words', () => {
  const { run, entries } = project({
    'vio/order/list.tsx': screen(
      'vio/order/list',
      `{ title: $t({ defaultMessage: '单据' }), headerRight: () => null }`,
    ),
    'common/scan.tsx': screen('common/scan', `({ route }) => ({ title: '扫码', headerShown: !route.params.bare })`),
    'vio/order/detail.tsx': screen('vio/order/detail', `{ title: '详情', gestureEnabled: false, ...others }`),
    'vio/order/OrderCard.tsx': 'export const OrderCard = 1;',
    'vio/order/orderService.ts': 'export const getOrders = 1;',
    'vio/order/list.test.tsx': '',
  });
  expect(run()).toEqual({ status: 0, stderr: '' });
  expect(entries()).toEqual([
    `...inFolder('common', () => import('#/app/folders/common'), {`,
    `scan: () => ({ title: '扫码' }),`,
    `}),`,
    `...inFolder('vio/order', () => import('#/app/folders/vio-order'), {`,
    `detail: undefined,`,
    `list: () => ({ title: $t({ defaultMessage: '单据' }) }),`,
    `}),`,
  ]);
  expect(run('--check').status).toBe(0);
});

test('the check names every file that breaks the form, and a registry that is out of date', () => {
  const { run, write, entries } = project({
    'vio/a.tsx': screen('vio/b'),
    'vio/c.tsx': 'export const Screen = 1;',
    'vio/d.tsx': 'const = ',
    'vio/good.tsx': screen('vio/good'),
  });
  const { status, stderr } = run();
  expect(status).toBe(1);
  expect(stderr).toContain(`src/screens/vio/a.tsx: must be named 'vio/a'`);
  expect(stderr).toContain('src/screens/vio/c.tsx: exports no StackScreen');
  expect(stderr).toContain('src/screens/vio/d.tsx: Unexpected token');
  expect(entries()).toHaveLength(3);

  for (const name of ['a', 'c', 'd']) write(`src/screens/vio/${name}.tsx`, screen(`vio/${name}`));
  expect(run('--check')).toMatchObject({ status: 1, stderr: expect.stringContaining('npm run generate') });
  expect(entries()).toHaveLength(3);
});
