import { useMemo, useState } from 'react';
import { CardChart } from '#/components/chart/CardChart';
import type { ChartCardProps } from '#/components/chart/ChartCard';
import { ChartTitle } from '#/components/chart/ChartTitle';
import type { ChartKind } from '#/components/chart/chartOption';
import { type ChartSource, runningSums } from '#/components/chart/chartSource';

export interface ChartEntry {
  type: ChartKind;
  /** A line chart shows the running sums. */
  source?: ChartSource;
}

interface Props extends Omit<ChartCardProps, 'title'> {
  title?: string;
  /** The first one is shown first. */
  data: readonly ChartEntry[];
}

/** A card with several charts, of which the user chooses one. */
export function ChartSwitcher({ data, title, ...card }: Props) {
  const [chosen, setChosen] = useState(0);
  const active = chosen < data.length ? chosen : 0;
  const { type, source } = data[active] ?? { type: 'bar' };
  const shown = useMemo(() => (type === 'line' && source ? runningSums(source) : source), [type, source]);
  return (
    <CardChart
      {...card}
      type={type}
      source={shown}
      showMarkPoint={type === 'bar'}
      title={<ChartTitle title={title} kinds={data.map((entry) => entry.type)} active={active} onChange={setChosen} />}
    />
  );
}
