import { useState } from 'react';
import { type DateQueryValue, Queries } from '#/components/filter/Queries';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow, type Fact } from '#/documents/DocumentRow';
import { where } from '#/services/fund/fundQuery';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { moneyText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import {
  betweenGroups,
  type ContactOrder,
  type ContactOrderPage,
  contactOrders,
} from '#/trade/fund/contact/contactOrderService';
import { behindTitle, type OrderType } from '#/trade/fund/contact/sides';
import { fundOrderTag } from '#/trade/fund/fundOrderTag';
import { businessTypeNames } from '#/trade/payment/businessType';

export interface Params {
  /** "应收明细", "应付明细", "收款明细" or "付款明细", which selects the list. */
  title: string;
  businessType: string;
  /** The group at head office. */
  groupId: number | string;
  /** The settlement unit of the documents; all units unless given. */
  unitId?: number | string;
  defaultDate: DateQueryValue;
}

const PAGE = 100;

/** Returns the facts of a document between its number and the time of its audit. */
function factsOf(order: ContactOrder, type: OrderType | undefined): Fact[] {
  const business = businessTypeNames(order);
  const { total_amount, fids, settlement_account, src_account, settlement_unit } = order;
  const amount = moneyText(total_amount);
  const behind: Fact[] = [
    [$t({ defaultMessage: '关联单据类型：' }), business],
    [$t({ defaultMessage: '关联单据号：' }), fids?.join(',') ?? ''],
  ];
  switch (type) {
    case '应收单':
      return [...behind, [$t({ defaultMessage: '应收金额：' }), amount]];
    case '应付单':
      return [...behind, [$t({ defaultMessage: '应付金额：' }), amount]];
    case '收款单':
      return [
        [$t({ defaultMessage: '单据类型：' }), business],
        [$t({ defaultMessage: '收款账户：' }), settlement_account?.name],
        [$t({ defaultMessage: '付款往来单位：' }), settlement_unit?.name],
        [$t({ defaultMessage: '实付金额：' }), amount],
      ];
    default:
      return [
        [$t({ defaultMessage: '单据类型：' }), business],
        [$t({ defaultMessage: '付款账户：' }), src_account?.name],
        [$t({ defaultMessage: '收款往来单位：' }), settlement_unit?.name],
        [$t({ defaultMessage: '实收金额：' }), amount],
      ];
  }
}

/** Shows the documents behind a figure of the current account. */
function OrdersBehind({ navigation, route }: ScreenProps<Params>) {
  const { title, businessType, groupId, unitId, defaultDate } = route.params;
  const [range, setRange] = useState(defaultDate);
  const type = behindTitle(title);
  const find = ({ page, limit: size, keywords }: DocumentQuery) =>
    contactOrders(type)({
      page,
      size,
      query_dtos: [
        where('audit_at', 'BETWEEN', [range.start, range.end]),
        ...betweenGroups(businessType, groupId, unitId),
        ...(keywords ? [where('id', 'EQUAL', keywords)] : []),
      ],
    });
  return (
    <>
      <Queries value={range} onChange={setRange} />
      <DocumentList<ContactOrder, object, ContactOrderPage>
        navigation={navigation}
        search={{ placeholder: $t({ defaultMessage: '输入收款单号查询' }), delay: 800 }}
        inputs={[range.start, range.end, title, businessType, groupId, unitId]}
        limit={PAGE}
        fetch={find}
        rowsOf={({ orders }) => orders}
        keyExtractor={({ id }) => id}
        totals={[
          {
            title: $t({ defaultMessage: '{kind}总额：' }, { kind: inWords(title).replace(/明[细細]$/, '') }),
            of: ({ amount }) => amount,
          },
          { title: $t({ defaultMessage: '单据数量：' }), of: ({ count }) => count, unit: '' },
        ]}
        renderItem={(order) => (
          <DocumentRow
            number={order.id}
            state={fundOrderTag(order)}
            facts={[...factsOf(order, type), [$t({ defaultMessage: '审核时间：' }), order.audit_at || '-']]}
          />
        )}
      />
    </>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'fund/contact/order-list',
  component: OrdersBehind,
  options: ({ route }) => ({ title: inWords(route.params.title) }),
});
