import { AFTER_FIRST_UNLOCK, deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store';
import { Platform } from 'react-native';
import type { LastLogin } from '#/services/session/login';

export type LoginTokens = Pick<LastLogin, 'access_token' | 'refresh_token'>;

/** Where tokens lie safer than among the other records. */
export interface TokenSafe {
  read: () => Promise<LoginTokens | undefined>;
  write: (tokens: LoginTokens) => Promise<void>;
}

const KEY = 'login.tokens';

function phoneSafe(): TokenSafe {
  // One after the other: a removal must not be overtaken by the renewal before it.
  let last: Promise<unknown> = Promise.resolve();
  return {
    read: async () => {
      const text = await getItemAsync(KEY);
      return text ? (JSON.parse(text) as LoginTokens) : undefined;
    },
    write: ({ access_token, refresh_token }) => {
      const put = () =>
        access_token || refresh_token
          ? // Renewed tokens also arrive while the phone is locked.
            setItemAsync(KEY, JSON.stringify({ access_token, refresh_token }), {
              keychainAccessible: AFTER_FIRST_UNLOCK,
            })
          : deleteItemAsync(KEY);
      const written = last.then(put, put);
      last = written;
      return written;
    },
  };
}

/** Browsers have no such place. */
export const secureTokens: TokenSafe | undefined = Platform.OS === 'web' ? undefined : phoneSafe();
