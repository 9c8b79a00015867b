import { LogoutReason, logout } from '#/services/session/appActions';
import { defineSlice, merge } from '#/services/session/slice';

/** The data of the last sign-in that stay after a restart. */
export interface LastLogin {
  /** Region code of the service desk. */
  region: string;
  access_token: string;
  refresh_token: string;
  /** The account-set number, digits only. */
  bookCode: string;
  /** 1 store user, 2 wholesale client. */
  type: 1 | 2;
  /** The login name, offered again next time. */
  userCode: string;
  userId: string | number;
  /** When the access token expires, in milliseconds. */
  expires: number;
  /** The owner of the unfinished documents on this device, as "bookCode/userId". */
  draftsOwner: string;
  /** The name under which this device gets notices; empty when it gets none. */
  pushAlias: string;
}

const initialState: LastLogin = {
  region: '',
  access_token: '',
  refresh_token: '',
  bookCode: '',
  type: 1,
  userCode: '',
  userId: 0,
  expires: 0,
  draftsOwner: '',
  pushAlias: '',
};

/** These sign-outs remove the tokens. After a change of branch or account the app signs in again with its tokens. */
const ENDS_TOKENS: LogoutReason[] = [LogoutReason.dealer, LogoutReason.credentials, LogoutReason.settings];

export const loginSlice = defineSlice({
  key: 'login',
  initialState,
  reducers: { updateLogin: merge<LastLogin>, updateBookCode: merge<LastLogin>, updateToken: merge<LastLogin> },
  reset: false,
  stored: true,
  extraReducers: (builder) =>
    builder.addCase(logout, (state, { payload }) =>
      ENDS_TOKENS.includes(payload) ? { ...state, access_token: '', refresh_token: '' } : state,
    ),
});

export const { updateLogin, updateBookCode, updateToken } = loginSlice.actions;

/** Returns the end of a token in milliseconds, or 0 if the token doesn't name it. */
export function getAccessTokenExpires(accessToken: string): number {
  try {
    const claims = accessToken.split('.')[1]!.replace(/-/g, '+').replace(/_/g, '/');
    const { exp } = JSON.parse(atob(claims)) as { exp?: number };
    return Number(exp) * 1000 || 0;
  } catch {
    return 0;
  }
}
