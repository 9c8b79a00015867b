/** Tests that drive the built app in a real browser. */
module.exports = {
  rootDir: '../..',
  roots: ['<rootDir>/test/browser'],
  testEnvironment: 'node',
  // A machine that is busy with something else takes long, and isn't wrong for it.
  testTimeout: 120_000,
  setupFilesAfterEnv: ['<rootDir>/test/browser/setup.ts'],
  // Each has a browser beside it, which mostly waits.
  maxWorkers: '75%',
  // For Node as it is: functions that are handed to the page have to stand for themselves.
  transform: {
    '\\.[jt]sx?$': ['babel-jest', { caller: { name: 'metro', bundler: 'metro', platform: 'web', isServer: true } }],
  },
  transformIgnorePatterns: ['/node_modules/(?!expo/virtual/)'],
  moduleNameMapper: {
    '^#/(.*)$': '<rootDir>/src/$1',
    '^#(test|backoffice)/(.*)$': '<rootDir>/$1/$2',
  },
};
