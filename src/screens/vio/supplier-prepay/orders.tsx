import { supplierOption } from '#/components/picker/optionPickers';
import { moneyFact } from '#/documents/moneyFact';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { AddPreSettlement, PreSettlementList, type PreSettlementListing } from '#/trade/fund/PreSettlementList';
import { beginPrepayment, prepayment } from '#/trade/purchase/prepayment/prepayDocument';
import type { PrepayState } from '#/trade/purchase/prepayment/supplierPrepay';
import { prePayFind } from '#/trade/purchase/prepayment/supplierPrepayService';

/** The list of the branch's advance payments to suppliers. */
const listing = (): PreSettlementListing<PrepayState, { supplier?: Option<number> }> => ({
  kind: prepayment,
  begin: beginPrepayment,
  placeholder: $t({ defaultMessage: '请输入单据号' }),
  partner: { key: 'supplier', type: 'select', label: $t({ defaultMessage: '供应商' }), group: () => supplierOption() },
  find: (asked, orderFid, { supplier }) =>
    prePayFind({
      ...asked,
      branchNum: getSession().user.branchNum,
      orderFid,
      payerNum: supplier?.value,
      sortField: 'preSettlementCreatorTime',
    }),
  money: ({ preSettlementPaid }) => [moneyFact(preSettlementPaid, undefined, $t({ defaultMessage: '单据金额：' }))],
});

const Prepayments = ({ navigation }: ScreenProps) => <PreSettlementList navigation={navigation} listing={listing()} />;

export const StackScreen = defineScreen({
  name: 'vio/supplier-prepay/orders',
  component: Prepayments,
  options: {
    title: $t({ defaultMessage: '供应商预付' }),
    headerRight: () => <AddPreSettlement listing={listing()} />,
  },
});
