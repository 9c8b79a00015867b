const { join } = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The browser's SQLite is a WebAssembly file.
config.resolver.assetExts.push('wasm');

// Chinese texts are written as they are; escaped they would take twice the room.
config.transformer.minifierConfig.output.ascii_only = false;

const PARSER = '@formatjs/icu-messageformat-parser';

config.resolver.resolveRequest = (context, name, platform) => {
  const { originModulePath, resolveRequest } = context;
  // Every `import()` asks for this module.
  if (name === 'expo/internal/async-require-module' && platform === 'web')
    return { type: 'sourceFile', filePath: join(__dirname, 'src/app/importWhenComplete.js') };
  // Messages are parsed when the code is compiled, so the formatter needs no parser. Catalogues bring their own.
  if (name === PARSER && /node_modules\/(intl-messageformat|@formatjs\/intl)\//.test(originModulePath))
    return resolveRequest(context, `${PARSER}/no-parser.js`, platform);
  return resolveRequest(context, name, platform);
};

// The page runs the script with what later screens share after the one that draws the first screen.
const { customSerializer } = config.serializer;
const isShared = (file) => /\/__common-[^/]*\.js$/.test(file);
const sharedLast = async (...graph) => {
  const output = await customSerializer(...graph);
  for (const { metadata } of output.artifacts ?? [])
    if (metadata.requires) metadata.requires = metadata.requires.filter((file) => !isShared(file));
  output.artifacts?.sort((one, other) => Number(isShared(one.filename)) - Number(isShared(other.filename)));
  return output;
};
config.serializer.customSerializer = Object.assign(sharedLast, customSerializer);

module.exports = config;
