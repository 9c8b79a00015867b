import { closeBrowsers } from '#test/browser/openApp';
import { ahead, moveDates } from '#test/day';

moveDates(ahead);
afterAll(closeBrowsers);

// A browser has moments of its own. A second failure is one of the app; the first is printed all the same, and counted.
jest.retryTimes(1, { logErrorsBeforeRetry: true });
