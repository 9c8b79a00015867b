import { getSession } from '#/services/session/session';

/** Whose records are remembered: another user or branch sees none of them. */
const owner = (): string => {
  const { login, user } = getSession();
  return [login.bookCode, login.userId, user.branchNum].join('/');
};

let owned = '';
let records = new Map<string, unknown>();

/** Records that the last user has loaded since the start of the app. */
export function recall(key: string): unknown {
  return owned === owner() ? records.get(key) : undefined;
}

export function remember(key: string, value: unknown): void {
  const who = owner();
  if (who !== owned) records = new Map();
  owned = who;
  records.set(key, value);
}
