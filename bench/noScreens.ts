import type { RegisteredScreen } from '../src/app/registry';

/** Replaces the registry in the app that only has its first screen. */
export const screens: RegisteredScreen[] = [];
