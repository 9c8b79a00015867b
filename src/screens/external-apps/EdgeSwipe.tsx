import type { EdgeSwipeProps } from '#/screens/external-apps/EdgeSwipe.native';

/** A frame keeps its touches to itself, and browsers have a swipe of their own that steps back. */
export const EdgeSwipe = ({ children }: EdgeSwipeProps) => children;
