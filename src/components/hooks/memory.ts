import { getSession } from '#/services/session/session';

const records = new Map<string, unknown>();

/** The key of a cached answer. It contains user and branch, so that no other user or branch gets the answer. */
export function memoryKey(...name: unknown[]): string {
  const { login, user } = getSession();
  return JSON.stringify([login.bookCode, login.userId, user.branchNum, ...name]);
}

export const recall = (key: string): unknown => records.get(key);
export const remember = (key: string, value: unknown): void => void records.set(key, value);

/** Returns the cached records at once and reloads them in the background for the next search. */
export async function loadRemembered<Data>(name: string, load: () => Promise<Data>): Promise<Data> {
  const key = memoryKey(name);
  const renewed = load().then((data) => {
    remember(key, data);
    return data;
  });
  if (!records.has(key)) return renewed;
  renewed.catch(console.warn);
  return recall(key) as Data;
}
