import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { AdvancedOrders } from '#/trade/fund/advanceReceipt/AdvancedOrders';
import { type AdvancedRequest, requestOrderFind } from '#/trade/fund/advanceReceipt/preSettlementService';

export interface Params {
  centerBranchNum: number;
  branchNum: number;
  value?: readonly AdvancedRequest[];
  onChange: (orders: AdvancedRequest[], amount: number) => void;
}

/** Chooses the requisitions that a branch pays in advance. */
const RequestOrders = ({ navigation, route }: ScreenProps<Params>) => {
  const { branchNum, centerBranchNum, value = [], onChange } = route.params;
  return (
    <AdvancedOrders
      load={() => requestOrderFind({ inBranchNums: [branchNum], centerBranchNum })}
      chosen={value}
      advanceOf={(order) => ({
        number: order.requestOrderFid,
        creator: order.requestOrderCreator,
        createTime: order.requestOrderCreateTime,
        total: order.requestOrderTotalMoney,
        paid: order.requestOrderPreMoney,
      })}
      onChange={(orders, amount) => {
        closeScreen(navigation, route);
        onChange(orders, amount);
      }}
    />
  );
};

export const StackScreen = defineScreen<Params>({
  name: 'vio/pre-settlement/request-orders',
  component: RequestOrders,
  options: { title: $t({ defaultMessage: '要货单' }) },
});
