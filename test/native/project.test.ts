import { execFileSync } from 'node:child_process';
import { cpSync, existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

type Platform = 'android' | 'ios';

const root = process.cwd();
const modules = join(root, 'node_modules');
const dependencies: object = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8')).dependencies;

const read = (file: string): string => (existsSync(file) ? readFileSync(file, 'utf8') : '');
/** The app's own files with a matching name. */
const sources = (name: RegExp): { file: string; text: string }[] =>
  readdirSync(join(root, 'src'), { recursive: true, encoding: 'utf8' })
    .filter((file) => name.test(file) && !/\.test\./.test(file))
    .map((file) => ({ file, text: read(join(root, 'src', file)) }));

let project = '';

const run = (...command: string[]): string =>
  execFileSync('npx', command, { cwd: project, encoding: 'utf8', env: { ...process.env, EXPO_OFFLINE: '1', CI: '1' } });

/** The projects are generated in a folder outside the app. */
beforeAll(() => {
  project = mkdtempSync(join(tmpdir(), 'native-'));
  for (const name of ['app.json', 'package.json', 'react-native.config.js', 'assets', 'scripts'])
    cpSync(join(root, name), join(project, name), { recursive: true });
  symlinkSync(modules, join(project, 'node_modules'));
  for (const platform of ['android', 'ios']) run('expo', 'prebuild', '--platform', platform, '--no-install');
});
afterAll(() => rmSync(project, { recursive: true, force: true }));

interface Linked {
  name: string;
  /** The folders of its Android project. */
  sources: string[];
}

function linkedModules(platform: Platform): Linked[] {
  const ask = (command: string) =>
    JSON.parse(run('expo-modules-autolinking', command, '--json', '--platform', platform));
  const ofExpo: { packageName: string; projects?: { sourceDir: string }[] }[] = ask('resolve').modules;
  const others: Record<string, { platforms: { android?: { sourceDir: string } } }> =
    ask('react-native-config').dependencies;
  return [
    ...ofExpo.map(({ packageName, projects = [] }) => ({
      name: packageName,
      sources: projects.map(({ sourceDir }) => sourceDir),
    })),
    ...Object.entries(others).map(([name, { platforms }]) => ({
      name,
      sources: platforms.android ? [platforms.android.sourceDir] : [],
    })),
  ];
}

const isNative = (name: string): boolean =>
  readdirSync(join(modules, name)).some((file) => /^(android|ios|expo-module\.config\.json)$|\.podspec$/.test(file));

/** Modules that come with other packages. */
const BROUGHT = /^(@expo\/(dom-webview|log-box)|expo-(constants|image-loader|keep-awake|modules-\w+))$/;
/** These modules would crash the app on an iPhone, so `react-native.config.js` excludes them. */
const LEFT_OUT = ['@mitsuharu/react-native-sunmi-printer-library', 'react-native-bluetooth-classic'];

test.each<[Platform, string[]]>([
  ['android', []],
  // The last two have no iOS part, and exclude themselves.
  ['ios', [...LEFT_OUT, 'expo-intent-launcher', 'expo-status-bar']],
])('%s links every native package but %j', (platform, left) => {
  const linked = new Set(linkedModules(platform).map(({ name }) => name));
  const wanted = Object.keys(dependencies).filter(
    (name) => isNative(name) && name !== 'react-native' && !left.includes(name),
  );
  expect([...linked].filter((name) => !BROUGHT.test(name)).sort()).toEqual(wanted.sort());
});

test('what iOS lacks is imported by files for Android alone', () => {
  const importing = sources(/(?<!\.android)\.tsx?$/).filter(({ text }) =>
    LEFT_OUT.some((name) => text.includes(`'${name}'`)),
  );
  expect(importing.map(({ file }) => file)).toEqual([]);
});

/** The permissions that a manifest requests, and those of packages that it removes. */
function permissionsIn(manifest: string) {
  const entries = [...manifest.matchAll(/<uses-permission(?:-sdk-23)?\b[^>]*android:name="([^"]+)"[^>]*>/g)];
  const isTaken = ([entry]: RegExpMatchArray) => entry.includes('tools:node="remove"');
  const names = (found: RegExpMatchArray[]) => found.map(([, name]) => name!.replace('android.permission.', ''));
  return { wanted: names(entries.filter((entry) => !isTaken(entry))), taken: names(entries.filter(isTaken)) };
}

test('the package for Android asks for what the app uses, and for nothing else', () => {
  const own = permissionsIn(read(join(project, 'android/app/src/main/AndroidManifest.xml')));
  const brought = linkedModules('android')
    .flatMap(({ sources }) => sources)
    .flatMap((source) => permissionsIn(read(join(source, 'src/main/AndroidManifest.xml'))).wanted);
  const asked = new Set([...own.wanted, ...brought].filter((name) => !own.taken.includes(name)));
  expect([...asked].sort()).toEqual([
    'ACCESS_COARSE_LOCATION',
    'ACCESS_FINE_LOCATION',
    'ACCESS_NETWORK_STATE',
    'ACCESS_WIFI_STATE',
    'BLUETOOTH',
    'BLUETOOTH_ADMIN',
    'BLUETOOTH_CONNECT',
    'BLUETOOTH_SCAN',
    'CAMERA',
    'INTERNET',
    'MODIFY_AUDIO_SETTINGS',
    'POST_NOTIFICATIONS',
    'READ_EXTERNAL_STORAGE',
    'READ_MEDIA_IMAGES',
    'READ_MEDIA_VIDEO',
    'READ_MEDIA_VISUAL_USER_SELECTED',
    'REQUEST_INSTALL_PACKAGES',
    'VIBRATE',
    'WRITE_EXTERNAL_STORAGE',
  ]);

  const requested = sources(/\.android\.tsx?$/).flatMap(
    ({ text }) => text.match(/\b(ACCESS|BLUETOOTH|POST)_[A-Z]+(_[A-Z]+)?\b/g) ?? [],
  );
  expect(requested.filter((name) => !own.wanted.includes(name))).toEqual([]);
});

test('a release for Android sends nothing unprotected, and stores more than a few drafts', () => {
  expect(read(join(project, 'android/app/src/main/AndroidManifest.xml'))).not.toContain('usesCleartextTraffic="true"');
  const properties = read(join(project, 'android/gradle.properties'));
  expect(Number(/AsyncStorage_db_size_in_MB=(\d+)/.exec(properties)?.[1])).toBeGreaterThanOrEqual(50);
});

test('an iPhone is told why the app wants what it uses, and about nothing else', () => {
  const list = read(join(project, 'ios/Tamblo/Info.plist'));
  const reasons = [...list.matchAll(/<key>(NS\w+UsageDescription)<\/key>\s*<string>([^<]*)/g)];
  expect(reasons.map(([, name]) => name).sort()).toEqual([
    'NSBluetoothAlwaysUsageDescription',
    'NSCameraUsageDescription',
    'NSLocationWhenInUseUsageDescription',
    'NSMicrophoneUsageDescription',
    'NSPhotoLibraryAddUsageDescription',
    'NSPhotoLibraryUsageDescription',
  ]);
  // Apple rejects apps with the default text of a template.
  expect(reasons.filter(([, , reason]) => !/\p{Script=Han}/u.test(reason!))).toEqual([]);
});
