import AsyncStorage from '@react-native-async-storage/async-storage';
import { parse } from '#/app/partedRecord';
import { processError } from '#/services/diagnostics/crashReport';
import { TOKEN, USER_ID } from '#/services/platform/appConstants';

type Members = Record<string, Record<string, unknown>>;

/** Earlier versions stored all slices in one record, and the sign-in in two more. */
const ROOT = 'persist:root';

/** Returns the state of an earlier version by store key, or undefined, as on most devices. */
export async function readOlderLayout(): Promise<Members | undefined> {
  const [root, token, userId] = await Promise.all([ROOT, TOKEN, USER_ID].map((key) => AsyncStorage.getItem(key)));
  if (!root) return undefined;
  const members: Members = {};
  for (const [key, member] of Object.entries(readable(root, ROOT) ?? {})) {
    const state = typeof member === 'string' ? readable(member, key) : member;
    if (state) members[key] = state as Members[string];
  }
  const signIn = token ? readable(token, TOKEN) : undefined;
  if (signIn) {
    const draftsOwner = signIn.bookCode && userId ? `${signIn.bookCode}/${userId}` : '';
    members.login = { ...signIn, ...(userId && { userId }), draftsOwner };
  }
  return members;
}

export const removeOlderLayout = (): Promise<void> => AsyncStorage.multiRemove([ROOT, TOKEN, USER_ID]);

function readable(text: string, what: string): Record<string, unknown> | undefined {
  try {
    return parse(text, what);
  } catch (error) {
    processError(error, '本地数据读取异常');
    return undefined;
  }
}
