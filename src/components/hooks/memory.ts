import { getSession } from '#/services/session/session';

const records = new Map<string, unknown>();

/** A key for what is remembered until the app closes. Another user or branch has another one, and so sees none of it. */
export function memoryKey(...name: unknown[]): string {
  const { login, user } = getSession();
  return JSON.stringify([login.bookCode, login.userId, user.branchNum, ...name]);
}

export const recall = (key: string): unknown => records.get(key);
export const remember = (key: string, value: unknown): void => void records.set(key, value);

/** For lists that are searched on the device: the known records at once, renewed behind for the next search. */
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
