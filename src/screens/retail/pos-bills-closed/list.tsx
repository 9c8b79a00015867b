import { useState } from 'react';
import { ownBranchOption, usersShop } from '#/components/picker/optionPickers';
import { PickerRow } from '#/components/picker/PickerItem';
import { Text } from '#/components/text/Text';
import { DocumentList } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import type { Total } from '#/documents/list/DocumentTotals';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { billFields, billQuery, type PosBillFilter, usualBillFilter } from '#/trade/till/bills/billFilter';
import { billTag, billYuan, type ClosedPosBill, type PosBillSummary } from '#/trade/till/bills/posBill';
import { type PosBillPage, posOrderPage } from '#/trade/till/bills/posOrderService';

const total = (title: string, key: keyof PosBillSummary, unit?: string): Total<PosBillPage> => ({
  title,
  of: ({ summary }) => summary?.[key] ?? 0,
  unit,
});
const totals = (): Total<PosBillPage>[] => [
  total($t({ defaultMessage: '商家实收' }), 'receive_money_sum'),
  total($t({ defaultMessage: '收款金额' }), 'sale_money_sum'),
  total($t({ defaultMessage: '收款笔数' }), 'sale_count_sum', ''),
  total($t({ defaultMessage: '退款金额' }), 'return_money_sum'),
  total($t({ defaultMessage: '退款笔数' }), 'return_count_sum', ''),
  total($t({ defaultMessage: '经理折扣' }), 'order_mgr_discount_money_sum'),
  total($t({ defaultMessage: '消费券抵扣金额' }), 'order_coupon_total_money_sum'),
];

/** Shows the bills that the tills of a branch have closed. */
function ClosedBills({ navigation }: ScreenProps) {
  const [branch, setBranch] = useState<Option<number> | undefined>(usersShop);
  const chooseBranch = async () => {
    const chosen = await ownBranchOption(branch);
    if (chosen) setBranch(chosen);
  };
  return (
    <DocumentList<ClosedPosBill, PosBillFilter, PosBillPage>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入单据号查询' }) }}
      filter={{ defaultValue: usualBillFilter, data: billFields(branch?.value) }}
      inputs={[branch?.value]}
      bar={
        <PickerRow title={$t({ defaultMessage: '门店' })} extra={branch?.label} onPress={() => void chooseBranch()} />
      }
      totals={totals()}
      fetch={async (query) => (branch ? await posOrderPage(billQuery(branch.value, query)) : undefined) ?? {}}
      rowsOf={({ content }) => content ?? []}
      keyExtractor={({ order_no }) => order_no}
      renderItem={(bill) => (
        <DocumentRow
          number={bill.order_no}
          state={billTag(bill)}
          facts={[
            [
              '',
              <Text key="money" size="h1" color="dark" fontWeight="bold">
                {billYuan(bill.order_pay_money)}
              </Text>,
            ],
          ]}
          memo={['', bill.order_time]}
          onPress={() => navigate('retail/pos-bills-closed/detail', { id: bill.order_no, order_time: bill.order_time })}
        />
      )}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'retail/pos-bills-closed/list',
  component: ClosedBills,
  options: { title: $t({ defaultMessage: '已结账单' }) },
});
