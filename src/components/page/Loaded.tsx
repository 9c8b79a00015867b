import type { ReactNode } from 'react';
import type { Load } from '#/components/hooks/useLoad';
import { LoadFailure } from '#/components/page/LoadFailure';
import { Spin } from '#/components/page/Spin';
import { messageOf } from '#/services/http/reply';

interface Props<Data> {
  /** What `useLoad` has returned. */
  from: Load<Data>;
  /** Takes the place of an answer that is absent, and of an empty list. */
  empty?: ReactNode;
  children: (data: NonNullable<Data>) => ReactNode;
}

/** Draws a screen, or a part of it, from what was loaded. Until then it covers the place, or says what went wrong. */
export function Loaded<Data>({ from: { data, error, isLoading, reload }, empty, children }: Props<Data>) {
  const hasNothing = data === undefined || data === null || (!!empty && Array.isArray(data) && data.length === 0);
  if (!hasNothing) return children(data);
  if (isLoading) return <Spin />;
  return error === undefined ? empty : <LoadFailure message={messageOf(error)} onRetry={() => void reload()} />;
}
