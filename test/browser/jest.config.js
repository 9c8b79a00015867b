/** Tests that drive the built app in a real browser. */
module.exports = {
  rootDir: '../..',
  roots: ['<rootDir>/test/browser'],
  testEnvironment: 'node',
  // Tests take longer on a busy machine.
  testTimeout: 120_000,
  setupFilesAfterEnv: ['<rootDir>/test/browser/setup.ts'],
  // Each worker has a browser, and mostly waits for it.
  maxWorkers: '75%',
  // Compiles for Node without helpers, as some functions are sent to the page.
  transform: {
    '\\.[jt]sx?$': ['babel-jest', { caller: { name: 'metro', bundler: 'metro', platform: 'web', isServer: true } }],
  },
  transformIgnorePatterns: ['/node_modules/(?!expo/virtual/)'],
  moduleNameMapper: {
    '^#/(.*)$': '<rootDir>/src/$1',
    '^#(test|backoffice)/(.*)$': '<rootDir>/$1/$2',
  },
};
