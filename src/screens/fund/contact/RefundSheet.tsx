import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormFields } from '#/components/form/FormFields';
import type { FormGroup } from '#/components/form/formRows';
import { useRequest } from '#/components/hooks/useRequest';
import { Popup } from '#/components/overlay/Popup';
import { draftOf, recordChanger, useDocumentState } from '#/documents/documentStore';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { type FundReceiptOrder, getUncheckedReceiptOrders } from '#/services/fund/fundPaymentService';
import { navigate, replace } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import type { UnitBalance } from '#/trade/fund/contact/contactService';
import { refundable, refundKind } from '#/trade/fund/contact/refund';
import { type Refund, refundSlice } from '#/trade/fund/requestDrafts';

/** Returns the texts about the refundable and the other part of a unit's balance. */
const hintsOf = (unit: UnitBalance): string => {
  const { frozen_balance = 0, relation_balance = 0 } = unit;
  return [
    $t({ defaultMessage: '1.允许退款金额{amount}元' }, { amount: refundable(unit) }),
    $t({ defaultMessage: '2.收款冻结金额{amount}元，无法申请' }, { amount: frozen_balance || 0 }),
    relation_balance < 0 &&
      $t({ defaultMessage: '3.未审核收付款{amount}元，无法申请' }, { amount: Math.abs(relation_balance) }),
  ]
    .filter(Boolean)
    .join('\n');
};

const groupsOf = ({ balances, amounts }: Refund): FormGroup<Refund>[] =>
  balances.map((unit, index) => ({
    title: $t({ defaultMessage: '申请单位：{unit}' }, { unit: unit.dst_unit_name }),
    rows: [
      {
        type: 'number',
        title: $t({ defaultMessage: '退款金额：' }),
        required: true,
        precision: 2,
        value: amounts[index],
        follow: (refund, typed) => ({ amounts: refund.amounts.map((amount, i) => (i === index ? typed : amount)) }),
        error: hintsOf(unit),
      },
    ],
  }));

/** Shows that the request was sent, and offers to pay its payment order if there is one. */
function showApplied(order: FundReceiptOrder | undefined): void {
  const goOn = { text: $t({ defaultMessage: '继续操作' }), onPress: () => navigate('fund/contact/list') };
  const pay = {
    text: $t({ defaultMessage: '前往付款' }),
    onPress: () => order && replace('fund/receipts/order', { order }),
  };
  navigate('fund/contact/result', {
    type: 'success',
    title: $t({ defaultMessage: '操作成功' }),
    actions: order ? [goOn, pay] : [goOn],
  });
}

interface Props {
  /** The name of the business type. */
  type: string;
  onClose: () => void;
}

/** Requests the refund of balances from head office, by unit. */
export function RefundSheet({ type, onClose }: Props) {
  const refund = draftOf(refundSlice);
  const record = useDocumentState(refund, (state) => state.record);
  const finish = (order?: FundReceiptOrder) => {
    onClose();
    showApplied(order);
  };
  const { run: findOrder } = useRequest(
    async (id: string) => (await getUncheckedReceiptOrders({ id })).find((order) => order.id === id),
    { onSuccess: finish, onError: () => finish() },
  );
  const submit = useDocumentSubmit(refundKind, refund, ({ number, clear }) => {
    clear();
    void findOrder(number);
  });
  return (
    <Popup
      visible
      closeIcon
      title={$t({ defaultMessage: '申请退款({type})' }, { type })}
      onClose={onClose}
      footer={<ConfirmFooter onPress={() => void submit({ audit: false })} />}
    >
      <FormFields draft={record} onChange={recordChanger(refund)} groups={groupsOf(record)} />
    </Popup>
  );
}
