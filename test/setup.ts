import { setTransport } from '#/services/http/wire';

/** jsdom measures nothing, so nothing ever changes its size either. */
class NoResizes implements ResizeObserver {
  observe(): void {}
  unobserve(): void {}
  disconnect(): void {}
}
globalThis.ResizeObserver ??= NoResizes;

// A test that forgets to answer a request must not reach the network.
setTransport(async ({ method, url }) => {
  throw new Error(`no answer for ${method} ${url}`);
});
