const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The browser's SQLite is a WebAssembly file.
config.resolver.assetExts.push('wasm');

// Chinese texts are written as they are; escaped they would take twice the room.
config.transformer.minifierConfig.output.ascii_only = false;

// Messages are parsed when the code is compiled, so the formatter needs no parser. Catalogues bring their own.
const PARSER = '@formatjs/icu-messageformat-parser';
config.resolver.resolveRequest = (context, name, platform) => {
  const isFormatter = /node_modules\/(intl-messageformat|@formatjs\/intl)\//.test(context.originModulePath);
  return context.resolveRequest(context, name === PARSER && isFormatter ? `${PARSER}/no-parser.js` : name, platform);
};

module.exports = config;
