import type { FilterField } from '#/components/filter/filterField';
import { getDuration } from '#/components/filter/getDuration';
import { HeaderAdd } from '#/components/header/HeaderAdd';
import { Money } from '#/components/money/Money';
import { supplierOption } from '#/components/picker/optionPickers';
import { pickOptions } from '#/components/picker/pickers';
import { Authorized } from '#/components/session/Authorized';
import { auditTag } from '#/documents/auditTag';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow, type StateTag } from '#/documents/DocumentRow';
import { stateField } from '#/documents/list/filterFields';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { mayStartAnew, useOfferDraft } from '#/documents/unfinished';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { getAccounts } from '#/services/fund/accounts';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import {
  beginPrepayment,
  isPrepaymentPending,
  PREPAY_EDIT,
  prepayOpening,
} from '#/trade/purchase/prepayment/prepayDocument';
import { type SupplierPreSettlement, supplierPrepaySlice } from '#/trade/purchase/prepayment/supplierPrepay';
import { prePayFind } from '#/trade/purchase/prepayment/supplierPrepayService';

interface Filter {
  dateType: number;
  /** 0 all, 1 pending, 2 audited. */
  state: number;
  supplier?: Option<number>;
  banks?: Option<number>[];
}

async function accountOptions(): Promise<Option<number>[]> {
  const accounts = await getAccounts({});
  return accounts.map(({ accountBankNum, accountBankName }) => ({ value: accountBankNum, label: accountBankName }));
}

const fields = (): FilterField<Filter>[] => [
  { key: 'dateType', type: 'radio', label: $t({ defaultMessage: '制单日期' }), group: dateTypes() },
  stateField('state'),
  { key: 'supplier', type: 'select', label: $t({ defaultMessage: '供应商' }), group: () => supplierOption() },
  {
    key: 'banks',
    type: 'multi-select',
    label: $t({ defaultMessage: '现金银行' }),
    group: ({ banks }) =>
      pickOptions({ title: $t({ defaultMessage: '现金银行' }), value: banks, fetch: accountOptions }),
  },
];

function findPrepayments({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<SupplierPreSettlement[]> {
  const { dateType, state, supplier, banks } = filter;
  const [dateFrom, dateTo] = getDuration(dateType, 'YYYY-MM-DD HH:mm:ss');
  return prePayFind({
    dateFrom,
    dateTo,
    dateType: '制单时间',
    ...paging(page, limit),
    branchNum: getSession().user.branchNum,
    stateCode: state || undefined,
    orderFid: keywords,
    payerNum: supplier?.value,
    sortType: 'desc',
    sortField: 'preSettlementCreatorTime',
    accountBankNums: banks?.length ? banks.map(({ value }) => value) : undefined,
  });
}

function stateOf({ state }: SupplierPreSettlement): StateTag {
  if (state.stateCode === 5) return { type: 'disabled', text: $t({ defaultMessage: '已作废' }) };
  return auditTag(isPrepaymentPending({ state }));
}

const PrepaymentRow = ({ record, onPress }: { record: SupplierPreSettlement; onPress: () => void }) => (
  <DocumentRow
    number={record.preSettlementNo}
    state={stateOf(record)}
    facts={[
      [$t({ defaultMessage: '供应商：' }), record.preSettlementSupplierName],
      ...(isPrepaymentPending(record)
        ? ([
            [$t({ defaultMessage: '制单人：' }), record.preSettlementCreator],
            [$t({ defaultMessage: '制单时间：' }), record.preSettlementCreatorTime],
          ] as const)
        : ([
            [$t({ defaultMessage: '审核人：' }), record.preSettlementAuditor],
            [$t({ defaultMessage: '审核时间：' }), record.preSettlementAuditTime],
          ] as const)),
      [$t({ defaultMessage: '单据金额：' }), <Money key="money" size="sm" price={record.preSettlementPaid} />],
    ]}
    onPress={onPress}
  />
);

const openEditor = (doc?: string) => navigate('vio/supplier-prepay/order', { doc });
const unfinished = { slice: supplierPrepaySlice, goOn: () => openEditor() };

/** Money that the branch has paid to suppliers in advance. */
function Prepayments({ navigation }: ScreenProps) {
  useOfferDraft(unfinished);
  const open = useOpenDocument({ opening: prepayOpening, show: ({ key }) => openEditor(key) });
  return (
    <DocumentList<SupplierPreSettlement, Filter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '请输入单据号' }) }}
      filter={{ defaultValue: { dateType: 1, state: 0 }, data: fields(), scrollable: true }}
      fetch={findPrepayments}
      bar={<UnfinishedCard {...unfinished} />}
      keyExtractor={({ preSettlementNo }) => preSettlementNo}
      renderItem={(record) => <PrepaymentRow record={record} onPress={() => open(record)} />}
    />
  );
}

async function begin(): Promise<void> {
  if (!(await mayStartAnew(unfinished))) return;
  beginPrepayment();
  openEditor();
}

const AddPrepayment = () => (
  <Authorized authority={PREPAY_EDIT}>
    <HeaderAdd onPress={begin} />
  </Authorized>
);

export const StackScreen = defineScreen({
  name: 'vio/supplier-prepay/orders',
  component: Prepayments,
  options: { title: $t({ defaultMessage: '供应商预付' }), headerRight: () => <AddPrepayment /> },
});
