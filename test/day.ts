/**
 * The time at which every test begins, so that the data of a week or month is the same on any day.
 * `TEST_TIME='2027-01-01 11:10' npx jest` tries another time. What fails then may only count on this day.
 */
const began = new Date(process.env.TEST_TIME ?? '2026-12-24 10:00:00').getTime();

/** The difference between that time and the machine's clock, in milliseconds. */
export const ahead = began - Date.now();
