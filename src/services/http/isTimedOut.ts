import { RequestError } from '#/services/http/reply';

/** Whether the gateway has given up waiting. The back office may still be working on the request. */
export const isTimedOut = (error: unknown): boolean => error instanceof RequestError && error.response?.status === 504;
