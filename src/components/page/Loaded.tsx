import type { ReactNode } from 'react';
import type { Load } from '#/components/hooks/useLoad';
import { LoadAgain } from '#/components/page/LoadAgain';
import { LoadFailure } from '#/components/page/LoadFailure';
import { Spin } from '#/components/page/Spin';
import { messageOf } from '#/services/http/reply';

interface Props<Data> {
  /** The result of `useLoad`. */
  from: Load<Data>;
  /** Shown when the answer is absent or an empty list. */
  empty?: ReactNode;
  children: (data: NonNullable<Data>) => ReactNode;
}

/**
 * Draws a screen or a part of it from loaded data. Shows a cover while loading, and the error after a failure. Data that
 * couldn't be renewed stays, with a line above it that says so.
 */
export function Loaded<Data>({ from: { data, error, isLoading, reload }, empty, children }: Props<Data>) {
  const hasNothing = data === undefined || data === null || (!!empty && Array.isArray(data) && data.length === 0);
  if (!hasNothing)
    return (
      <>
        {error !== undefined && <LoadAgain onPress={() => void reload()} />}
        {children(data)}
      </>
    );
  if (isLoading) return <Spin />;
  return error === undefined ? empty : <LoadFailure message={messageOf(error)} onRetry={() => void reload()} />;
}
