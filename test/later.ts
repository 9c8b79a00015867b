let ahead = 0;
const now = Date.now;
Date.now = () => now() + ahead;
afterEach(() => {
  ahead = 0;
});

/** Time passes on the device, so that nothing which was sent before can still be under way. */
export function later(): void {
  ahead += 360_000;
}
