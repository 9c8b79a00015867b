const { resolve } = require('node:path');

/** Generates the native projects for both systems, and checks their files. Needs neither an SDK nor a Mac. */
module.exports = {
  rootDir: resolve(__dirname, '../..'),
  roots: ['<rootDir>/test/native'],
  testEnvironment: 'node',
  testTimeout: 300_000,
};
