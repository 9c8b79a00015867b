import { CardList } from '#/components/chart/CardList';
import { ListItem } from '#/components/list/ListItem';
import { ZORVANE2_PAY_TYPE_TO_NAME } from '#/services/platform/appConstants';
import { $t } from '#/services/text/intl';

/** Amounts by way of payment, such as `weapp`. */
export type ChannelAmounts = Readonly<Record<string, number>>;

const nameOf = (key: string): string => {
  const names: Record<string, string> = { ...ZORVANE2_PAY_TYPE_TO_NAME(), FEE: $t({ defaultMessage: '运费' }) };
  return names[key.toUpperCase()] ?? key;
};

/** The parts of a figure, by way of payment. */
export const ChannelDetails = ({ amounts }: { amounts: ChannelAmounts | undefined }) => (
  <CardList
    title={$t({ defaultMessage: '渠道明细' })}
    data={amounts && Object.entries(amounts).filter(([, amount]) => amount !== 0)}
    renderItem={([key, amount]) => <ListItem key={key} title={nameOf(key)} extra={amount.toFixed(2)} />}
  />
);
