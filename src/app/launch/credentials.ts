import type { Params } from '#/screens/user/check-code';
import { navigate } from '#/services/navigation/rootNavigation';
import { oauthToken, type TokenReply, thisMachine } from '#/services/user/signIn';

interface Credentials {
  bookCode: string;
  type: 1 | 2;
  username: string;
  password: string;
}

/** Exchanges the refresh token of the last sign-in for new tokens. */
export const renewToken = async (refresh_token: string) =>
  oauthToken({ grant_type: 'refresh_token', refresh_token, ...(await thisMachine()) });

const grantOf = async ({ bookCode, type, username, password }: Credentials) => ({
  grant_type: 'password',
  username,
  password,
  company_id: bookCode,
  login_type: type === 2 ? 'WHOLESALE' : 'STORE',
  ...(await thisMachine()),
});

/** Exchanges a typed name and password for tokens, or for the id of a sign-in that waits for its second factor. */
export const getToken = async (credentials: Credentials) => oauthToken(await grantOf(credentials));

/**
 * Asks for the code of the second factor, which was sent to the account's phone. Undefined if the user leaves the
 * screen.
 */
export const askForCode = (credentials: Credentials, { mfa_id, phone }: TokenReply): Promise<TokenReply | undefined> =>
  new Promise((resolve) =>
    navigate('user/check-code', {
      phone: phone ?? credentials.username,
      mfa_id,
      check: async (mfa_code: string) => oauthToken({ ...(await grantOf(credentials)), mfa_id: mfa_id!, mfa_code }),
      onFinished: resolve,
      onCancel: () => resolve(undefined),
    } satisfies Params<TokenReply>),
  );
