import { RequestError } from '#/services/http/reply';

/** The back office is still at work when the gateway in front of it has lost its patience. */
export const isTimedOut = (error: unknown): boolean => error instanceof RequestError && error.response?.status === 504;
