const { resolve } = require('node:path');

/** Makes the native projects of both systems, and reads what stands in them. Needs neither an SDK nor a Mac. */
module.exports = {
  rootDir: resolve(__dirname, '../..'),
  roots: ['<rootDir>/test/native'],
  testEnvironment: 'node',
  testTimeout: 300_000,
};
