import { oauthToken } from '#/services/commonService/signIn';
import { getUniqueId } from '#/services/device';
import { $t } from '#/services/intl';

export interface Credentials {
  bookCode: string;
  type: 1 | 2;
  username: string;
  password: string;
}

/** How this device names itself to the user centre. */
const machine = async () => ({ machine_terminal: await getUniqueId(), machine_software: 'Tamblo零售' });

/** Trades what is left of the last sign-in for new tokens. */
export const renewToken = async (refresh_token: string) =>
  oauthToken({ grant_type: 'refresh_token', refresh_token, ...(await machine()) });

/** Trades a typed name and password for tokens. */
export async function getToken({ bookCode, type, username, password }: Credentials) {
  const token = await oauthToken({
    grant_type: 'password',
    username,
    password,
    company_id: bookCode,
    login_type: type === 2 ? 'WHOLESALE' : 'STORE',
    ...(await machine()),
  });
  // The account has a second factor; its check code is to be asked for here.
  if (token.mfa_id) throw new Error($t({ defaultMessage: '此账号需要短信验证码登录，当前版本暂不支持' }));
  return token;
}
