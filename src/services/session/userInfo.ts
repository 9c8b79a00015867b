import type { User } from '#/services/session/user';

/** The user as documents and locks of the older interface name them. */
export interface UserInfo {
  appUserCode: string;
  appUserName: string;
  appUserNum: number;
  appUserSystem: string;
  branchNum: number;
}

export const getUserInfo = ({ userCode, userName, userId, branchNum }: User): UserInfo => ({
  appUserCode: userCode,
  appUserName: userName,
  appUserNum: Number(userId),
  appUserSystem: 'Tamblo零售APP',
  branchNum,
});
