import { AFTER_FIRST_UNLOCK, deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store';
import { Platform } from 'react-native';
import { inTurn } from '#/services/platform/inTurn';
import type { LastLogin } from '#/services/session/login';

export type LoginTokens = Pick<LastLogin, 'access_token' | 'refresh_token'>;

/** A safer storage for tokens than the other records. */
export interface TokenSafe {
  read: () => Promise<LoginTokens | undefined>;
  write: (tokens: LoginTokens) => Promise<void>;
}

const KEY = 'login.tokens';

const phoneSafe: TokenSafe = {
  read: async () => {
    const text = await getItemAsync(KEY);
    return text ? (JSON.parse(text) as LoginTokens) : undefined;
  },
  // Writes one after the other, so that a removal follows an earlier renewal.
  write: inTurn(({ access_token, refresh_token }) =>
    access_token || refresh_token
      ? // Renewed tokens also arrive while the phone is locked.
        setItemAsync(KEY, JSON.stringify({ access_token, refresh_token }), { keychainAccessible: AFTER_FIRST_UNLOCK })
      : deleteItemAsync(KEY),
  ),
};

/** Undefined in browsers, which have no such storage. */
export const secureTokens: TokenSafe | undefined = Platform.OS === 'web' ? undefined : phoneSafe;
