const { resolve } = require('node:path');
const { moduleNameMapper, testTimeout } = require('../../jest.config');

const rootDir = resolve(__dirname, '../..');
const PARTS = 4;
const platform = process.env.PHONE ?? 'android';

/** Opens every screen on a phone's own components: `npm run phone`, for iOS with PHONE=ios. */
const part = (index) => ({
  preset: `jest-expo/${platform}`,
  displayName: `${platform} ${index + 1}/${PARTS}`,
  globals: { PART: index, PARTS },
  rootDir,
  roots: ['<rootDir>/test/phone'],
  moduleNameMapper,
  // Packages that are ES modules, so that Babel compiles them.
  transformIgnorePatterns: [
    '/node_modules/(?!((jest-)?react-native|@react-native|expo|@expo|@react-navigation|immer|@reduxjs|react-redux|redux|reselect|@mitsuharu|echarts|zrender|@wuba))',
  ],
  setupFilesAfterEnv: ['<rootDir>/test/phone/setup.ts'],
  // The platform's mocks keep each listener, and with it the store of each test.
  clearMocks: true,
});

/** The screens are divided among several projects, which run in parallel. */
module.exports = { rootDir, testTimeout, projects: Array.from({ length: PARTS }, (_, index) => part(index)) };
