import { useMemo, useState } from 'react';
import { CardChart } from '#/components/chart/CardChart';
import type { ChartCardProps } from '#/components/chart/ChartCard';
import { ChartTitle, type ChartTitles } from '#/components/chart/ChartTitle';
import type { ChartKind } from '#/components/chart/chartOption';
import { type ChartSource, runningSums } from '#/components/chart/chartSource';
import { $t } from '#/services/text/intl';

interface ChartEntry {
  type: ChartKind;
  source?: ChartSource;
}

interface Props extends Omit<ChartCardProps, 'title'> {
  title?: string;
  /** The first one is shown first. */
  data: readonly ChartEntry[];
  /** False draws the values of a line as they are, for figures that can't be added up. Default: their running sums. */
  runningSums?: false;
  /** Words behind the title for each kind of chart. */
  titles?: ChartTitles;
  /** The decimals that the chart keeps; 2 unless given. */
  digits?: number;
}

/** A card with several charts, of which the user chooses one. */
export function ChartSwitcher({ data, title, runningSums: adds, titles, digits, ...card }: Props) {
  const [chosen, setChosen] = useState(0);
  const active = chosen < data.length ? chosen : 0;
  const { type, source } = data[active] ?? { type: 'bar' };
  const isSummed = type === 'line' && adds !== false;
  const shown = useMemo(() => (isSummed && source ? runningSums(source) : source), [isSummed, source]);
  const words = { ...(adds === false && { line: $t({ defaultMessage: '折线图' }) }), ...titles };
  return (
    <CardChart
      {...card}
      type={type}
      source={shown}
      digits={digits}
      showMarkPoint={type === 'bar'}
      title={
        <ChartTitle
          title={title}
          titles={words}
          kinds={data.map((entry) => entry.type)}
          active={active}
          onChange={setChosen}
        />
      }
    />
  );
}
