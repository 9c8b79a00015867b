/** Tests that drive the built app in a real browser. */
module.exports = {
  rootDir: '../..',
  roots: ['<rootDir>/test/browser'],
  testEnvironment: 'node',
  testTimeout: 60_000,
  maxWorkers: 4,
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
