import { type ComponentProps, useMemo } from 'react';
import { ChartSwitcher } from '#/components/chart/ChartSwitcher';
import { type ChartSource, currentShares } from '#/components/chart/chartSource';

interface Props extends Omit<ComponentProps<typeof ChartSwitcher>, 'data'> {
  source?: ChartSource;
  /** Offers the shares of the current period as well. */
  usePie?: boolean;
}

/** A comparison of two periods: as it is, added up, or in shares. */
export function MixCardChart({ source, usePie, ...card }: Props) {
  const data = useMemo(
    () => [
      { type: 'bar' as const, source },
      { type: 'line' as const, source },
      ...(usePie ? [{ type: 'pie' as const, source: source && currentShares(source) }] : []),
    ],
    [source, usePie],
  );
  return <ChartSwitcher {...card} data={data} />;
}
