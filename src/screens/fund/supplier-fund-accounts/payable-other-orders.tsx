import { useRequest } from '#/components/hooks/useRequest';
import { InfoCard } from '#/documents/InfoCard';
import { OrderPicker } from '#/documents/OrderPicker';
import { twoDecimals } from '#/services/fund/money';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { conversionOf, quickOrderLabel } from '#/trade/fund/supplier/quickOrderTypes';
import {
  type FundSupplier,
  findPayableOtherOrderService,
  type OtherPayableQuery,
  otherToPayableOrderService,
  type SupplierBusinessDocument,
} from '#/trade/fund/supplier/supplierFundService';

export interface Params {
  supplier: FundSupplier;
  queries: OtherPayableQuery;
}

const refuse = (documents: readonly SupplierBusinessDocument[], amount: number): string | undefined => {
  if (!documents.length) return $t({ defaultMessage: '请选择业务单据' });
  if (amount > 0) return undefined;
  return $t({ defaultMessage: '当前业务单据应付金额小于等于0,不允许生成应付单,请核对后再提交' });
};

/** Chooses the business documents for a new payable. */
function BusinessDocuments({ route }: ScreenProps<Params>) {
  const { supplier, queries } = route.params;
  const { run: convert } = useRequest(
    async (documents: SupplierBusinessDocument[]) => {
      const otherToPayableParams = conversionOf(documents, queries);
      return { payableOrder: await otherToPayableOrderService(otherToPayableParams), otherToPayableParams, supplier };
    },
    { onSuccess: (preview) => navigate('fund/supplier-fund-accounts/payable-order-detail', preview) },
  );
  return (
    <OrderPicker
      head={
        <InfoCard
          facts={[
            [$t({ defaultMessage: '单据类型' }), inWords(quickOrderLabel(queries.quick_order_type))],
            [$t({ defaultMessage: '业务日期' }), queries.date],
            [$t({ defaultMessage: '业务单据审核时间' }), `${queries.begin_date}~${queries.end_date}`],
          ]}
        />
      }
      load={() => findPayableOtherOrderService(queries)}
      numberOf={({ ref_bill_id }) => ref_bill_id}
      titleOf={({ type_name, ref_bill_id }) =>
        $t({ defaultMessage: '{label}：{value}' }, { label: inWords(type_name), value: ref_bill_id })
      }
      amountOf={({ amount }) => amount}
      facts={({ amount }) => [[$t({ defaultMessage: '应付金额：' }), twoDecimals(amount)]]}
      amountTitle={$t({ defaultMessage: '应付金额：' })}
      check={refuse}
      submit={$t({ defaultMessage: '提交' })}
      onSubmit={(documents) => void convert(documents)}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'fund/supplier-fund-accounts/payable-other-orders',
  component: BusinessDocuments,
  options: { title: $t({ defaultMessage: '供应商资金账务' }) },
});
