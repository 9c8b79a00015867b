import type { EdgeSwipeProps } from '#/screens/external-apps/EdgeSwipe.native';

/** Browsers have a swipe of their own to go back, and a frame doesn't pass on its touches. */
export const EdgeSwipe = ({ children }: EdgeSwipeProps) => children;
