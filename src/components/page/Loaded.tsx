import type { ReactNode } from 'react';
import type { Load } from '#/components/hooks/useLoad';
import { LoadFailure } from '#/components/page/LoadFailure';
import { NoData } from '#/components/page/NoData';
import { Spin } from '#/components/page/Spin';
import { messageOf } from '#/services/http/reply';

interface Props<Data> {
  /** What `useLoad` has returned. */
  from: Load<Data>;
  /** Shown in place of an answer that is absent or an empty list. */
  empty?: ReactNode;
  children: (data: NonNullable<Data>) => ReactNode;
}

/** Draws what was loaded. Until then a spinner, a failure with "重试", or that there is nothing. */
export function Loaded<Data>({ from, empty = <NoData />, children }: Props<Data>) {
  const { data, error, isLoading, reload } = from;
  if (data !== undefined && data !== null && !(Array.isArray(data) && data.length === 0)) {
    return children(data);
  }
  if (isLoading) return <Spin />;
  return error === undefined ? empty : <LoadFailure message={messageOf(error)} onRetry={() => void reload()} />;
}
