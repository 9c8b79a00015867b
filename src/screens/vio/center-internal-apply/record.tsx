import dayjs from 'dayjs';
import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { GoodsView, ofGoods } from '#/components/goods/GoodsView';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { InfoCard } from '#/documents/InfoCard';
import type { GoodsRecord } from '#/services/goods/records';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { moneyText } from '#/services/numbers/moneyText';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { DeliveryRecord } from '#/trade/transfer/application/innerOrderService';

export interface Params {
  item: GoodsRecord;
  records: DeliveryRecord[];
  /** Whether the records are transfers in, instead of transfers out. */
  isTransferIn: boolean;
  showPrice?: boolean;
}

const MOST = 10;
const day = (date: string): string => dayjs(date).format('YYYY-MM-DD');

/** Returns the names of the figures for the direction of the transfer. */
const labels = (isTransferIn: boolean) =>
  isTransferIn
    ? {
        date: $t({ defaultMessage: '调入日期' }),
        quantity: $t({ defaultMessage: '调入数量' }),
        price: $t({ defaultMessage: '调入单价' }),
        money: $t({ defaultMessage: '调入金额' }),
      }
    : {
        date: $t({ defaultMessage: '调出日期' }),
        quantity: $t({ defaultMessage: '调出数量' }),
        price: $t({ defaultMessage: '调出单价' }),
        money: $t({ defaultMessage: '调出金额' }),
      };

/** Shows the latest transfers of a product. */
function DeliveryRecords({ navigation, route }: ScreenProps<Params>) {
  const { item, records, showPrice = true, isTransferIn } = route.params;
  const right = isTransferIn ? '调入价查看' : '配送价查看';
  const seesPrices = useMay(right) && showPrice;
  const shown = records.filter(({ posOrderType }) => isTransferIn || posOrderType === '调出单').slice(0, MOST);
  const label = labels(isTransferIn);
  const moneyOf = ({ inMoney, outMoney }: DeliveryRecord) => (isTransferIn ? inMoney : outMoney);
  return (
    <Page>
      <ScrollView>
        <GoodsView
          {...ofGoods(item)}
          extra={[
            $t(
              { defaultMessage: '标准售价：{price}/{unit}' },
              { price: unitPriceText(item.itemBranchSalePrice), unit: item.itemUnit },
            ),
          ]}
        />
        {shown.map((record) => (
          <InfoCard
            key={record.id}
            facts={[
              [label.date, day(record.saleTime)],
              [label.quantity, record.baseAmount],
              [label.price, seesPrices ? unitPriceText(record.basePrice) : '***'],
              [label.money, seesPrices ? moneyText(moneyOf(record)) : '***'],
              !!record.lotNumber && [$t({ defaultMessage: '批次' }), record.lotNumber],
              !!record.productDate && [$t({ defaultMessage: '生产日期' }), day(record.productDate)],
            ]}
          />
        ))}
        {!shown.length && <NoData text={$t({ defaultMessage: '没有配送记录' })} />}
      </ScrollView>
      <ConfirmFooter onPress={() => navigation.goBack()} />
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/center-internal-apply/record',
  component: DeliveryRecords,
  options: { title: $t({ defaultMessage: '配送记录' }) },
});
