import { ChartCard, type ChartCardProps } from '#/components/chart/ChartCard';
import { type ChartProps, ChartWrapper } from '#/components/chart/ChartWrapper';

type Props = ChartCardProps & Pick<ChartProps, 'type' | 'source' | 'showMarkPoint'>;

export const CardChart = ({ type, source, showMarkPoint, ...card }: Props) => (
  <ChartCard {...card}>
    <ChartWrapper type={type} source={source} showMarkPoint={showMarkPoint} />
  </ChartCard>
);
