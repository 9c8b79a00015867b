let ahead = 0;
const now = Date.now;
Date.now = () => now() + ahead;
afterEach(() => {
  ahead = 0;
});

/** Moves the time on by six minutes, so that no earlier request can still be under way. */
export function later(): void {
  ahead += 360_000;
}
