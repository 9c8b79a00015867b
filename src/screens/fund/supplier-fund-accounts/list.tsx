import { useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { getDuration } from '#/components/filter/getDuration';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { AccountEntry, AccountTotals, SupplierDayHeading } from '#/screens/fund/supplier-fund-accounts/SupplierAccount';
import { PRESET } from '#/services/dates/presets';
import { where } from '#/services/fund/fundQuery';
import { navigate } from '#/services/navigation/rootNavigation';
import type { RouteName } from '#/services/navigation/routes';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { fundRight, useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { dateTypes } from '#/services/text/sharedEnums';
import { fundOrderTag } from '#/trade/fund/fundOrderTag';
import { withRowKeys } from '#/trade/fund/rowKeys';
import { between, findOwnUnit, supplierOrderFacts, supplierRights } from '#/trade/fund/supplier/ledger';
import {
  type FundSupplier,
  findCurrentaccountsService,
  findPayableOrderService,
  findPaymentOrderService,
  type SupplierAccountEntry,
  type SupplierAccountSums,
  type SupplierFundOrder,
} from '#/trade/fund/supplier/supplierFundService';

export interface Params {
  supplier: FundSupplier;
}

type Tab = 'payables' | 'payments' | 'account';
type Row = { key: string } & ({ order: SupplierFundOrder; kind: string } | { entry: SupplierAccountEntry });
interface Answer {
  rows: readonly Row[];
  sums?: SupplierAccountSums;
}
interface Filter {
  /** A date preset. */
  audit_at: number;
}

/** The fund server's name for payables among the entries of the account. */
const PAYABLE = '应付单';
const PAYMENT = '付款单';
/** The screens for single orders. Entries of other kinds have none. */
const screens: Record<string, RouteName> = {
  [PAYABLE]: 'fund/supplier-fund-accounts/payable-order-detail',
  [PAYMENT]: 'fund/supplier-fund-accounts/payment-order-detail',
};

const rowsOf = (kind: string, orders: readonly SupplierFundOrder[]): Answer => ({
  rows: orders.map((order) => ({ key: order.id, order, kind })),
});

/** Returns the request of each tab. */
const questions = (
  unit: number | string,
  supplier: FundSupplier,
): Record<Tab, (query: DocumentQuery<Filter>) => Promise<Answer>> => {
  const partners = between(unit, supplier);
  return {
    payables: async ({ page, limit: size }) =>
      rowsOf(PAYABLE, await findPayableOrderService({ page, size, ...partners })),
    payments: async ({ page, limit: size }) =>
      rowsOf(PAYMENT, await findPaymentOrderService({ page, size, ...partners })),
    account: async ({ page, limit: size, filter }) => {
      const found = await findCurrentaccountsService({
        page,
        size,
        query_dtos: [
          where('audit_at', 'BETWEEN', getDuration(filter.audit_at)),
          where('dst_unit_id', 'EQUAL', supplier.settlement_unit_id),
          where('src_unit_id', 'EQUAL', unit),
        ],
      });
      const entries = withRowKeys(found?.content ?? []);
      return { rows: entries.map(({ key, ...entry }) => ({ key, entry })), sums: found?.responses };
    },
  };
};

/** Shows the branch's payables to a supplier, its payments, and both by day. */
function Ledger({ navigation, supplier, unit }: ScreenProps<Params> & Params & { unit: number | string }) {
  const [tab, setTab] = useState<Tab>('payables');
  const mayAdd = useMay(fundRight(supplierRights.editPayables));
  const ask = questions(unit, supplier);
  const open = (kind: string, id: string) => {
    const route = screens[kind];
    return route && (() => navigate(route, { id, supplier }));
  };
  return (
    <DocumentList<Row, Filter, Answer>
      navigation={navigation}
      tabs={[
        { key: 'payables', title: $t({ defaultMessage: '应付单' }) },
        { key: 'payments', title: $t({ defaultMessage: '付款单' }) },
        { key: 'account', title: $t({ defaultMessage: '往来账款' }) },
      ]}
      onTab={(key) => setTab(key as Tab)}
      filter={{
        defaultValue: { audit_at: PRESET.thisMonth },
        data: [
          { key: 'audit_at', type: 'radio', label: $t({ defaultMessage: '制单时间' }), group: dateTypes().slice(0, 7) },
        ],
      }}
      filterTab="account"
      fetch={(query) => ask[query.tab as Tab](query)}
      rowsOf={({ rows }) => rows}
      keyExtractor={({ key }) => key}
      bar={(answer) => tab === 'account' && <AccountTotals sums={answer?.sums} />}
      groups={(answer) => ({
        of: (row) => ('entry' in row ? row.entry.audit_at.slice(0, 10) : ''),
        heading: (day) => <SupplierDayHeading day={day} sums={answer?.sums} />,
      })}
      gap={tab === 'account' ? 0 : undefined}
      renderItem={(row) =>
        'entry' in row ? (
          <AccountEntry entry={row.entry} onPress={open(row.entry.order_type, row.entry.id)} />
        ) : (
          <DocumentRow
            number={row.order.id}
            state={fundOrderTag(row.order)}
            facts={supplierOrderFacts(row.order)}
            onPress={open(row.kind, row.order.id)}
          />
        )
      }
      footer={
        tab === 'payables' && (
          <ConfirmFooter
            disabled={!mayAdd}
            onPress={() => navigate('fund/supplier-fund-accounts/payable-other-orders-params', { supplier })}
          >
            {$t({ defaultMessage: '新增应付单' })}
          </ConfirmFooter>
        )
      }
    />
  );
}

function SupplierLedger(props: ScreenProps<Params>) {
  const unit = useLoad(findOwnUnit);
  return (
    <Loaded from={unit}>{(found) => <Ledger {...props} supplier={props.route.params.supplier} unit={found} />}</Loaded>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'fund/supplier-fund-accounts/list',
  component: SupplierLedger,
  options: { title: $t({ defaultMessage: '供应商资金账务' }) },
});
