module.exports = {
  preset: 'jest-expo/web',
  roots: ['<rootDir>/src', '<rootDir>/backoffice', '<rootDir>/test'],
  testPathIgnorePatterns: ['<rootDir>/test/browser/', '<rootDir>/test/phone/', '<rootDir>/test/native/'],
  moduleNameMapper: {
    '^#/(.*)$': '<rootDir>/src/$1',
    '^#(test|backoffice|assets)/(.*)$': '<rootDir>/$1/$2',
  },
  setupFilesAfterEnv: ['<rootDir>/test/setup.ts'],
  // Whole screens are walked through, on machines that may be busy with other work. What is waited for ends sooner.
  testTimeout: 180_000,
};
