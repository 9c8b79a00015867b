/** Every `$t({ defaultMessage })` gets its id here, so nobody writes an id by hand. */
const messages = [
  'babel-plugin-formatjs',
  { idInterpolationPattern: '[sha512:contenthash:base64:6]', additionalFunctionNames: ['$t'] },
];

module.exports = (api) => {
  const test = api.env('test');
  return {
    presets: ['babel-preset-expo'],
    // In tests `import()` runs inside Node's own module loader.
    plugins: test ? ['dynamic-import-node'] : [],
    overrides: [{ test: (file) => !file?.includes('node_modules'), plugins: [messages] }],
  };
};
