/** Tests that drive the built app in a real browser. */
module.exports = {
  rootDir: '../..',
  roots: ['<rootDir>/test/browser'],
  testEnvironment: 'node',
  testTimeout: 60_000,
  maxWorkers: 4,
  transformIgnorePatterns: ['/node_modules/(?!expo/virtual/)'],
  moduleNameMapper: {
    '^#/(.*)$': '<rootDir>/src/$1',
    '^#(test|backoffice)/(.*)$': '<rootDir>/$1/$2',
  },
};
