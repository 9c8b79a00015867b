import type { OutboundStep } from '#/services/http/outbound';
import { getEnv } from '#/services/platform/appEnvironment';
import { hasFeature } from '#/services/session/features';

/** The start waits for its calls, so a server that doesn't answer within so many milliseconds counts as away. */
export const START_PATIENCE = 15_000;

/** Work that may well take longer. */
const UNLIMITED = ['/inventory/', '/report/', '/basic/login', '/save', '/basic/systemImageUploads'];

/** Gives up after ten seconds where the account set asks for it. */
export const limitTime: OutboundStep = (request) =>
  hasFeature('timeout', getEnv().bookCode) && !UNLIMITED.some((part) => request.path.includes(part))
    ? { ...request, timeout: request.timeout ?? 10000 }
    : request;
