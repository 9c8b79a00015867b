import { getRandomBytes } from 'expo-crypto';
import { DESK_BASE_URL } from '#/services/platform/buildConfig';
import type { User } from '#/services/session/user';

interface Observer<Value> {
  next: (value: Value) => void;
  complete?: () => void;
}

/** A channel on which one screen tells others that something has changed. */
export function Subject<Value = void>() {
  let observers: Observer<Value>[] = [];
  return {
    next(value: Value) {
      for (const observer of observers) observer.next(value);
    },
    complete() {
      for (const observer of observers) observer.complete?.();
    },
    subscribe(observer: Observer<Value>) {
      // The same observer may subscribe twice; each subscription ends only itself.
      const own = { next: (value: Value) => observer.next(value), complete: () => observer.complete?.() };
      observers = [...observers, own];
      return {
        unsubscribe: () => {
          observers = observers.filter((other) => other !== own);
        },
      };
    },
  };
}

export const delay = (milliseconds: number): Promise<void> =>
  new Promise((resolve) => setTimeout(resolve, milliseconds));

/** A new random name. Browsers make UUIDs on secure pages only, and a shop's PC may well open a plain one. */
export const uuid = (): string => [...getRandomBytes(16)].map((byte) => byte.toString(16).padStart(2, '0')).join('');

const PICTOGRAPHS = `
  00A9 00AE 203C 2049 2122 2139 2194-2199 21A9 21AA 231A 231B 2328 2388 23CF 23E9-23F3 23F8-23FA 24C2 25AA
  25AB 25B6 25C0 25FB-25FE 2600-2605 2607-2612 2614-2685 2690-2705 2708-2712 2714 2716 271D 2721 2728 2733
  2734 2744 2747 274C 274E 2753-2755 2757 2763-2767 2795-2797 27A1 27B0 27BF 2934 2935 2B05-2B07 2B1B 2B1C
  2B50 2B55 3030 303D 3297 3299 1F000-1F0FF 1F10D-1F10F 1F12F 1F16C-1F171 1F17E 1F17F 1F18E 1F191-1F19A
  1F1AD-1F1FF 1F201-1F20F 1F21A 1F22F 1F232-1F23A 1F23C-1F23F 1F249-1F3FF 1F400-1F53D 1F546-1F64F 1F680-1F6FF
  1F774-1F77F 1F7D5-1F7FF 1F80C-1F80F 1F848-1F84F 1F85A-1F85F 1F888-1F88F 1F8AE-1F8FF 1F90C-1F93A 1F93C-1F945
  1F947-1FAFF 1FC00-1FFFD`;
const codes = PICTOGRAPHS.trim().split(/\s+/);
const pictograph = new RegExp(`[${codes.map((range) => range.replace(/\w+/g, '\\u{$&}')).join('')}]`, 'gu');

export const removeEmoji = (text: string): string => text.replace(pictograph, '');

export interface ServiceDesk {
  baseURL: string;
  /** Region code, such as "CN". */
  code: string;
  name: string;
}

/** The service desks by region, in the order they are offered. */
export const getDeskServerInfo = (): ServiceDesk[] =>
  DESK_BASE_URL.split('|').map((entry) => {
    const [baseURL = '', code = '', name = ''] = entry.split(',');
    return { baseURL, code, name };
  });

/** When a token ends, in milliseconds; 0 for one that doesn't say. */
export function getAccessTokenExpires(accessToken: string): number {
  try {
    const claims = accessToken.split('.')[1]!.replace(/-/g, '+').replace(/_/g, '/');
    const { exp } = JSON.parse(atob(claims)) as { exp?: number };
    return Number(exp) * 1000 || 0;
  } catch {
    return 0;
  }
}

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
