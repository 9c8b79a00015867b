import { exec, spawnSync } from 'node:child_process';
import { mkdtempSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromiumPath } from '../test/browser/chromium';

/**
 * Runs all checks that a change must pass: types, lint, generated files, unit and screen tests, and the browser tests
 * if there is a Chromium (`BROWSER=required` fails without one). With --phone it also builds the scripts and native
 * projects for phones. Ends with the numbers of the tests.
 */
Object.assign(process.env, { EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' });
const results = mkdtempSync(join(tmpdir(), 'test-'));
let passed = 0;
let failed = 0;
let secondTries = 0;

/**
 * Keeps the processes of Jest small, and ends them without clearing their memory first. Jest waits for their end for
 * half a second, and then complains of tests that leave something open.
 */
const NODE_OPTIONS =
  "--max-old-space-size=700 --import data:text/javascript,process.on('beforeExit',()=>process.exit())";

/** Runs checks in parallel, as each uses one processor, and prints their output when they have ended. */
async function check(commands: Record<string, string>): Promise<void> {
  const ended = Object.entries(commands).map(async ([title, command]) => {
    const [good, output] = await new Promise<[boolean, string]>((done) => {
      exec(command, { maxBuffer: Number.POSITIVE_INFINITY }, (error, out, errors) => done([!error, out + errors]));
    });
    console.log(`\n— ${title}\n${output}`);
    if (good) passed++;
    else failed++;
  });
  await Promise.all(ended);
}

interface Counts {
  numPassedTests: number;
  numFailedTests: number;
  numRuntimeErrorTestSuites: number;
  testResults: { assertionResults: { status: string; invocations?: number }[] }[];
}

/** Returns the number of tests that only passed when they were repeated. */
const again = ({ testResults }: Counts): number =>
  testResults
    .flatMap(({ assertionResults }) => assertionResults)
    .filter(({ status, invocations = 1 }) => status === 'passed' && invocations > 1).length;

/** Runs Jest, which counts its tests itself. A run without counts has failed. */
function jest(title: string, ...args: string[]): void {
  console.log(`\n— ${title}`);
  const file = join(results, `${title}.json`);
  const { status } = spawnSync('npx', ['jest', '--json', `--outputFile=${file}`, '--silent', ...args], {
    stdio: ['ignore', 'inherit', 'inherit'],
    env: { ...process.env, NODE_OPTIONS },
  });
  try {
    const counts: Counts = JSON.parse(readFileSync(file, 'utf8'));
    passed += counts.numPassedTests;
    failed += counts.numFailedTests + counts.numRuntimeErrorTestSuites;
    secondTries += again(counts);
    if (status !== 0 && !counts.numFailedTests && !counts.numRuntimeErrorTestSuites) failed++;
  } catch {
    failed++;
  }
}

async function main(): Promise<void> {
  const browser = chromiumPath();
  await check({
    types: 'npm run --silent check',
    lint: 'npm run --silent lint',
    'generated files': 'npx tsx scripts/generate.ts --check',
    ...(browser && { 'browser app': 'npm run --silent build' }),
  });
  jest('unit and screen tests');
  jest('screens on a phone', '--config', 'test/phone/jest.config.js');

  if (browser) {
    jest('browser tests', '--config', 'test/browser/jest.config.js');
  } else if (process.env.BROWSER === 'required') {
    console.error('\nNo Chromium on the PATH, and the browser tests are required.');
    failed++;
  } else {
    console.log('\nNo Chromium on the PATH: the browser tests were LEFT OUT.');
  }

  if (process.argv.includes('--phone')) {
    const phones = join(results, 'phones');
    await check({ 'phone scripts': `npx expo export --platform android --platform ios --output-dir ${phones}` });
    jest('native projects', '--config', 'test/native/jest.config.js');
  }

  if (secondTries) console.log(`\n${secondTries} of them passed at the second try only: see above what failed first.`);
  console.log(`\n${passed} passed, ${failed} failed`);
  process.exitCode = failed ? 1 : 0;
}

void main();
