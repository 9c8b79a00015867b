import { branchesField } from '#/documents/list/filterFields';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { moneyText } from '#/services/numbers/moneyText';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { preSettlementFind, type StoreReceipt } from '#/trade/fund/advanceReceipt/preSettlementService';
import { beginStoreReceipt, storeReceipt } from '#/trade/fund/advanceReceipt/storeReceipt';
import type { MoneyState } from '#/trade/fund/moneyRecord';
import { AddPreSettlement, PreSettlementList, type PreSettlementListing } from '#/trade/fund/PreSettlementList';

/** The list of the centre's advance receipts from franchise branches. */
const listing = (): PreSettlementListing<MoneyState<StoreReceipt>, { branches?: Option<number>[] }> => ({
  kind: storeReceipt,
  begin: beginStoreReceipt,
  placeholder: $t({ defaultMessage: '请输入门店预收单号查询' }),
  partner: branchesField($t({ defaultMessage: '门店' }), { required: false }),
  find: (asked, orderFid, { branches }) =>
    preSettlementFind({
      ...asked,
      branchNum: getSession().user.branchNum,
      branchNums: branches?.length ? branches.map(({ value }) => value) : undefined,
      orderFid,
      sortField: 'preSettlementCreateTime',
    }),
  money: ({ preSettlementPaid, preSettlementMoney }) => [
    [$t({ defaultMessage: '预收金额：' }), moneyText(preSettlementPaid)],
    [$t({ defaultMessage: '结算金额：' }), moneyText(preSettlementMoney)],
  ],
});

const StoreReceipts = ({ navigation }: ScreenProps) => (
  <PreSettlementList navigation={navigation} listing={listing()} />
);

export const StackScreen = defineScreen({
  name: 'vio/pre-settlement/orders',
  component: StoreReceipts,
  options: {
    title: $t({ defaultMessage: '门店预收' }),
    headerRight: () => <AddPreSettlement listing={listing()} />,
  },
});
