import md5 from 'blueimp-md5';
import type { Account } from './area';

const TWO_HOURS = 7_200_000;

const base64url = (value: object): string =>
  btoa(JSON.stringify(value)).replace(/\+/g, '-').replace(/\//g, '_').replace(/=+$/, '');

/** Access tokens that expire, and refresh tokens that can be used once. */
export class Tokens {
  private readonly access = new Map<string, { account: Account; ends: number }>();
  private readonly refresh = new Map<string, Account>();
  private issued = 0;

  constructor(private readonly now: () => number) {}

  issue(account: Account) {
    this.issued += 1;
    const exp = Math.floor((this.now() + TWO_HOURS) / 1000);
    const head = `${base64url({ alg: 'MD5', typ: 'JWT' })}.${base64url({ sub: account.userId, exp, jti: this.issued })}`;
    const access_token = `${head}.${md5(`${head}stand-in`)}`;
    const refresh_token = md5(`${access_token}refresh`);
    this.access.set(access_token, { account, ends: exp * 1000 });
    this.refresh.set(refresh_token, account);
    return { access_token, refresh_token, token_type: 'bearer', expires_in: TWO_HOURS / 1000 };
  }

  whoHas(accessToken: string): Account | undefined {
    const known = this.access.get(accessToken);
    return known && known.ends > this.now() ? known.account : undefined;
  }

  trade(refreshToken: string): Account | undefined {
    const account = this.refresh.get(refreshToken);
    this.refresh.delete(refreshToken);
    return account;
  }

  /** Ends all sessions. */
  revokeAll(): void {
    this.access.clear();
    this.refresh.clear();
  }
}
