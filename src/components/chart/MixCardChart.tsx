import { type ComponentProps, useMemo } from 'react';
import { ChartSwitcher } from '#/components/chart/ChartSwitcher';
import { type ChartSource, currentShares } from '#/components/chart/chartSource';

interface Props extends Omit<ComponentProps<typeof ChartSwitcher>, 'data'> {
  source?: ChartSource;
  /** Offers the shares of the current period as well. */
  usePie?: boolean;
  /** The names and amounts of the current period's parts, where these aren't the rows of the comparison. */
  parts?: ChartSource;
}

/** A comparison of two periods: as it is, added up, or in shares. */
export function MixCardChart({ source, usePie, parts, ...card }: Props) {
  const data = useMemo(
    () => [
      { type: 'bar' as const, source },
      { type: 'line' as const, source },
      ...(usePie || parts ? [{ type: 'pie' as const, source: parts ?? (source && currentShares(source)) }] : []),
    ],
    [source, usePie, parts],
  );
  return <ChartSwitcher {...card} data={data} />;
}
