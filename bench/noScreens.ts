import type { RegisteredScreen } from '../src/app/registry';

/** Takes the place of the registry in the app that only has its first screen. */
export const screens: RegisteredScreen[] = [];
