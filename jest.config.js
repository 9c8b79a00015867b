module.exports = {
  preset: 'jest-expo/web',
  roots: ['<rootDir>/src', '<rootDir>/backoffice', '<rootDir>/test'],
  testPathIgnorePatterns: ['/node_modules/', '<rootDir>/test/browser/'],
  moduleNameMapper: {
    '^#/(.*)$': '<rootDir>/src/$1',
    '^#(test|backoffice|assets)/(.*)$': '<rootDir>/$1/$2',
  },
  setupFilesAfterEnv: ['<rootDir>/test/setup.ts'],
};
