import { ChartCard, type ChartCardProps } from '#/components/chart/ChartCard';
import { type ChartProps, ChartWrapper } from '#/components/chart/ChartWrapper';

type Props = ChartCardProps & Pick<ChartProps, 'type' | 'source' | 'showMarkPoint' | 'digits'>;

export const CardChart = ({ type, source, showMarkPoint, digits, ...card }: Props) => (
  <ChartCard {...card}>
    <ChartWrapper type={type} source={source} showMarkPoint={showMarkPoint} digits={digits} />
  </ChartCard>
);
