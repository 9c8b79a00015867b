import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { Platform } from 'react-native';
import { send } from '#/services/http/wire';
import type { ScreenDeclaration } from '#/services/navigation/screenDefinition';

/** A screen before its module has arrived: its route, and as much of its header as it declares in plain words. */
export interface RegisteredScreen {
  name: string;
  load: () => Promise<ScreenModule>;
  frame?: () => Pick<NativeStackNavigationOptions, 'title' | 'headerShown' | 'headerBackVisible' | 'gestureEnabled'>;
}

interface ScreenModule {
  StackScreen: ScreenDeclaration<never>;
}

/** The screens of a folder by their routes. They arrive together, and each runs when it is first opened. */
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

/** Stands before every screen, and comes with the first one. */
let gate: typeof import('#/app/screenGate');
export const screenGate = (): typeof gate => gate;

/** What a screen's module has declared, once it is here. */
export const declarationOf = (name: string): ScreenDeclaration<never> | undefined => declarations.get(name);

export async function loadScreen({ name, load }: RegisteredScreen): Promise<ScreenDeclaration<never>> {
  const [{ StackScreen }, arrived] = await Promise.all([load(), import('#/app/screenGate')]);
  gate = arrived;
  declarations.set(name, StackScreen);
  return StackScreen;
}

/**
 * A part of the app that can't be had twice in a row although the server answers belongs to an older version, whose
 * files are gone from there. The page starts anew, with the files of today.
 */
export async function renewApp(): Promise<void> {
  if (Platform.OS !== 'web') return;
  const page = await send({ method: 'GET', url: '/', headers: {} }).catch(() => undefined);
  if (page?.status === 200) window.location.reload();
}
