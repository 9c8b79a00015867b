const { join } = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The compiler writes the settings of the build into its files, which it keeps for the next one.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
config.cacheVersion = JSON.stringify(settings.sort());

// The browser's SQLite is a WebAssembly file.
config.resolver.assetExts.push('wasm');

// Chinese texts are written as they are; escaped they would take twice the room.
config.transformer.minifierConfig.output.ascii_only = false;

config.resolver.resolveRequest = (context, name, platform) => {
  // Every `import()` asks for this module.
  if (name === 'expo/internal/async-require-module' && platform === 'web')
    return { type: 'sourceFile', filePath: join(__dirname, 'src/app/importWhenComplete.js') };
  // The worker of SQLite asks for it, and can do nothing without.
  if (name === './wa-sqlite/AccessHandlePoolVFS')
    return { type: 'sourceFile', filePath: join(__dirname, 'src/app/filesOrMemory.js') };
  // Nothing here animates whole lists, which the first script would bring along. `npm run lint` refuses them.
  if (platform === 'web' && /^\.\/components\/Animated(Flat|Section)List$/.test(name)) return { type: 'empty' };
  // Measurements are made with other screens than those of the app.
  if (name === '#/app/screens' && process.env.SCREENS)
    return { type: 'sourceFile', filePath: join(__dirname, process.env.SCREENS) };
  return context.resolveRequest(context, name, platform);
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
