import { moveDates } from '#backoffice/clock';
import { closeBrowsers } from '#test/browser/openApp';
import { ahead } from '#test/day';

moveDates(ahead);
afterAll(closeBrowsers);

// Browsers sometimes fail by themselves, so a failed test runs again. The first failure is printed, too.
jest.retryTimes(1, { logErrorsBeforeRetry: true });
