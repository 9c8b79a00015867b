import type { OutboundStep } from '#/services/http/outbound';
import { getEnv } from '#/services/platform/appEnvironment';
import { hasFeature } from '#/services/session/features';

/** The start waits for its calls. A server that doesn't answer within these milliseconds counts as unreachable. */
export const START_PATIENCE = 15_000;

/** Requests that may take longer. */
const UNLIMITED = ['/inventory/', '/report/', '/basic/login', '/save', '/basic/systemImageUploads'];

/** Ends requests after ten seconds, if the account set asks for it. */
export const limitTime: OutboundStep = (request) =>
  hasFeature('timeout', getEnv().bookCode) && !UNLIMITED.some((part) => request.path.includes(part))
    ? { ...request, timeout: request.timeout ?? 10000 }
    : request;
