import { shallowEqual } from 'react-redux';
import { type SessionState, useSession } from '#/services/session/session';

/**
 * Reads several things of the store at once: `const [user, setting] = useAppInfo(({ user, setting }) => [user, setting])`.
 * The screen draws again only when one of them changes.
 */
export const useAppInfo = <const Selected>(selector: (state: SessionState) => Selected): Selected =>
  useSession(selector, shallowEqual);
