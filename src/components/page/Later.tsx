import { type ReactNode, Suspense } from 'react';
import { Fence } from '#/components/page/Fence';

interface Props {
  /** What is drawn, for crash reports. */
  part: string;
  /** Stands in its place until it is here, and where it can't be fetched. */
  instead?: ReactNode;
  children: ReactNode;
}

/** Draws a `lazy` component. Without a network it is missing alone, and the rest of its screen stays. */
export const Later = ({ part, instead, children }: Props) => (
  <Fence screen={part} instead={() => instead}>
    <Suspense fallback={instead}>{children}</Suspense>
  </Fence>
);
