import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { type NodePath, transformSync, type types } from '@babel/core';
import * as OpenCC from 'opencc-js';

/**
 * Writes the message catalogues: every text of the code by its id. Traditional Chinese is converted. The other
 * languages keep their translations, and missing texts are shown in Chinese. With --check it only reports whether the
 * catalogues are up to date, which texts lack a translation, and which would stay in the language in which their module
 * was loaded.
 */
const FOLDER = 'assets/messages';
const TRANSLATED = ['en', 'vi'];

type Catalogue = Record<string, string>;

const messages: Catalogue = {};
const descriptions: Catalogue = {};
const plugin = [
  'babel-plugin-formatjs',
  {
    idInterpolationPattern: '[sha512:contenthash:base64:6]',
    additionalFunctionNames: ['$t'],
    onMsgExtracted: (_: string, found: { id: string; defaultMessage: string; description?: string }[]) => {
      for (const { id, defaultMessage, description } of found) {
        messages[id] = defaultMessage;
        if (description) descriptions[id] = ` (${description})`;
      }
    },
  },
];

/** Texts in constants. Titles of screens are allowed, as the registry builds them again. */
const fixed: string[] = [];
const findFixed = (filename: string) => ({
  visitor: {
    CallExpression(path: NodePath<types.CallExpression>) {
      const { callee, loc } = path.node;
      if (callee.type !== 'Identifier' || callee.name !== '$t' || path.getFunctionParent()) return;
      const isTitle = path.parentPath.isObjectProperty() && path.findParent((each) => each.isCallExpression());
      if (!isTitle) fixed.push(`${filename}:${loc?.start.line}`);
    },
  },
});

for (const file of readdirSync('src', { recursive: true, encoding: 'utf8' })) {
  if (!/\.tsx?$/.test(file) || /\.test\.tsx?$/.test(file)) continue;
  const filename = join('src', file);
  const source = readFileSync(filename, 'utf8');
  if (!source.includes('$t(')) continue;
  const parserOpts = { plugins: ['typescript', 'jsx'] as ('typescript' | 'jsx')[] };
  transformSync(source, {
    filename,
    configFile: false,
    babelrc: false,
    code: false,
    parserOpts,
    plugins: [plugin, findFixed(filename)],
  });
}

const stored = (locale: string): Catalogue => {
  const file = join(FOLDER, `${locale}.json`);
  return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : {};
};
const ids = Object.keys(messages).sort();
const catalogue = (text: (id: string) => string | undefined): string => {
  const entries = ids.flatMap((id) => (text(id) === undefined ? [] : [[id, text(id)]]));
  return `${JSON.stringify(Object.fromEntries(entries), null, 2)}\n`;
};

const toTraditional = OpenCC.Converter({ from: 'cn', to: 'hk' });
const catalogues: Record<string, string> = {
  // For translators. The app has these texts in its code.
  'zh-CN': catalogue((id) => messages[id]),
  'zh-HK': catalogue((id) => toTraditional(messages[id]!)),
};
for (const locale of TRANSLATED) {
  const known = stored(locale);
  catalogues[locale] = catalogue((id) => known[id]);
  const missing = ids.filter((id) => known[id] === undefined);
  if (missing.length && process.argv.includes('--check')) {
    console.error(
      `${locale} lacks ${missing.length} texts:\n${missing.map((id) => `  ${id} ${messages[id]}${descriptions[id] ?? ''}`).join('\n')}`,
    );
    process.exitCode = 1;
  }
}

for (const [locale, text] of Object.entries(catalogues)) {
  const file = join(FOLDER, `${locale}.json`);
  if (!process.argv.includes('--check')) writeFileSync(file, text);
  else if (!existsSync(file) || readFileSync(file, 'utf8') !== text) {
    console.error(`${file} is out of date: run npm run generate`);
    process.exitCode = 1;
  }
}
if (fixed.length && process.argv.includes('--check')) {
  console.error(`Constants keep their language, functions don't:\n${fixed.join('\n')}`);
  process.exitCode = 1;
}
console.log(`${ids.length} messages`);
