import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { Platform } from 'react-native';
import { send } from '#/services/http/wire';
import type { ScreenDeclaration } from '#/services/navigation/screenDefinition';

/** A screen before its module has loaded: its route, and the constant part of its header. */
export interface RegisteredScreen {
  name: string;
  load: () => Promise<ScreenModule>;
  frame?: () => Pick<NativeStackNavigationOptions, 'title' | 'headerShown' | 'headerBackVisible' | 'gestureEnabled'>;
}

interface ScreenModule {
  StackScreen: ScreenDeclaration<never>;
}

/** The screens of a folder by their routes. They load together, and the code of each runs when it first opens. */
export type ScreenFolder = Record<string, () => ScreenModule>;

export const inFolder = (
  start: string,
  fetch: () => Promise<{ folder: ScreenFolder }>,
  frames: Record<string, RegisteredScreen['frame']>,
): RegisteredScreen[] =>
  Object.entries(frames).map(([rest, frame]) => {
    const name = `${start}/${rest}`;
    return { name, frame, load: async () => (await fetch()).folder[name]!() };
  });

const declarations = new Map<string, ScreenDeclaration<never>>();

/** The gate checks the right before every screen. It loads with the first one. */
let gate: typeof import('#/app/screenGate');
export const screenGate = (): typeof gate => gate;

/** Returns the declaration of a loaded screen. */
export const declarationOf = (name: string): ScreenDeclaration<never> | undefined => declarations.get(name);

export async function loadScreen({ name, load }: RegisteredScreen): Promise<ScreenDeclaration<never>> {
  const [{ StackScreen }, arrived] = await Promise.all([load(), import('#/app/screenGate')]);
  gate = arrived;
  declarations.set(name, StackScreen);
  return StackScreen;
}

/**
 * Reloads the page if the server can be reached. After two failed loads of a screen the page belongs to an older
 * version, whose files were removed.
 */
export async function renewApp(): Promise<void> {
  if (Platform.OS !== 'web') return;
  const page = await send({ method: 'GET', url: '/', headers: {} }).catch(() => undefined);
  if (page?.status === 200) window.location.reload();
}
