import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useRequest } from '#/components/hooks/useRequest';
import { Page } from '#/components/page/Page';
import { InfoCard } from '#/documents/InfoCard';
import { showCarryDone } from '#/screens/vio/inventory-business/carryDone';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { carryDay, carryState } from '#/trade/stock/carry/stockCarry';
import { cancelInventoryBusiness, type StockCarryOrder } from '#/trade/stock/carry/stockCarryService';

export interface Params {
  order: StockCarryOrder;
}

/** Shows a carry-forward that has run, or is running. */
function DoneCarry({ route }: ScreenProps<Params>) {
  const { order } = route.params;
  const mayCancel = useMay('成本结转反审核');
  const { run: cancel } = useRequest(cancelInventoryBusiness, {
    onSuccess: () => showCarryDone($t({ defaultMessage: '反结转成功' })),
  });
  return (
    <Page>
      <InfoCard
        facts={[
          [
            $t({ defaultMessage: '结转期间' }),
            `${carryDay(order.stockCarryLastCarryDate)} ~ ${carryDay(order.stockCarryDate)}`,
          ],
          [$t({ defaultMessage: '结转门店' }), order.branchName],
          [$t({ defaultMessage: '结转状态' }), carryState(order.stockCarryStatus === 2 ? 2 : 3).text],
        ]}
      />
      {mayCancel && (
        <ConfirmFooter onPress={() => void cancel(order)}>{$t({ defaultMessage: '反结转' })}</ConfirmFooter>
      )}
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/inventory-business/success',
  component: DoneCarry,
  options: { title: $t({ defaultMessage: '成本结转明细' }) },
});
