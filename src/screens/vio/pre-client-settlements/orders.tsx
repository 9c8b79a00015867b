import { pickClients } from '#/components/picker/pickers';
import { moneyFact } from '#/documents/moneyFact';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { beginClientReceipt, clientReceipt } from '#/trade/fund/advanceReceipt/clientReceipt';
import { type ClientReceipt, preClientSettlementFind } from '#/trade/fund/advanceReceipt/preClientSettlementService';
import type { MoneyState } from '#/trade/fund/moneyRecord';
import { AddPreSettlement, PreSettlementList, type PreSettlementListing } from '#/trade/fund/PreSettlementList';

/** The list of advance receipts from wholesale clients. */
const listing = (): PreSettlementListing<MoneyState<ClientReceipt>, { client?: Option[] }> => ({
  kind: clientReceipt,
  begin: beginClientReceipt,
  placeholder: $t({ defaultMessage: '请输入客户预收单号查询' }),
  partner: {
    key: 'client',
    type: 'multi-select',
    label: $t({ defaultMessage: '客户' }),
    group: ({ client }) => pickClients({ value: client }),
  },
  find: (asked, preSettlementNo, { client }) =>
    preClientSettlementFind({
      ...asked,
      branchNums: getSession().user.branchs.map(({ branchNum }) => branchNum),
      preSettlementNo,
      clientFids: client?.length ? client.map(({ value }) => value) : undefined,
      sortField: 'preSettlementCreateTime',
    }),
  money: ({ preSettlementPaid }) => [moneyFact(preSettlementPaid, undefined, $t({ defaultMessage: '单据金额：' }))],
});

const ClientReceipts = ({ navigation }: ScreenProps) => (
  <PreSettlementList navigation={navigation} listing={listing()} />
);

export const StackScreen = defineScreen({
  name: 'vio/pre-client-settlements/orders',
  component: ClientReceipts,
  options: {
    title: $t({ defaultMessage: '客户预收' }),
    headerRight: () => <AddPreSettlement listing={listing()} />,
  },
});
