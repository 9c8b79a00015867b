import { type ReactNode, Suspense } from 'react';
import { Fence } from '#/components/page/Fence';

interface Props {
  /** Names the component in crash reports. */
  part: string;
  /** Shown until the component is loaded, and when loading fails. */
  instead?: ReactNode;
  children: ReactNode;
}

/** Draws a `lazy` component. Without a network only this component is missing, and the rest of its screen stays. */
export const Later = ({ part, instead, children }: Props) => (
  <Fence screen={part} instead={() => instead}>
    <Suspense fallback={instead}>{children}</Suspense>
  </Fence>
);
