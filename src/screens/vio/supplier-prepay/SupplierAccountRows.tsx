import { useLoad } from '#/components/hooks/useLoad';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { tellFailure } from '#/components/overlay/tellFailure';
import { PickerItem } from '#/components/picker/PickerItem';
import { useDocumentState } from '#/documents/documentStore';
import { $t } from '#/services/text/intl';
import type { Prepayment } from '#/trade/purchase/prepayment/prepayDocument';
import { accountChoices, withAccount, withSupplierInfo } from '#/trade/purchase/prepayment/supplierAccounts';
import { getSupplierInfo } from '#/trade/purchase/prepayment/supplierPrepayService';

interface Props {
  prepayment: Prepayment;
  editable: boolean;
}

/** The accounts of the supplier. One that was chosen just now brings its usual one. */
function useSupplierInfo(prepayment: Prepayment, supplierNum = 0) {
  const { data = {} } = useLoad(
    async () => {
      if (!supplierNum) return {};
      const info = (await getSupplierInfo({ supplierNum })) ?? {};
      prepayment.set(withSupplierInfo(prepayment.get(), supplierNum, info));
      return info;
    },
    [prepayment, supplierNum],
    { onError: tellFailure },
  );
  return data;
}

/** Where the money goes. */
export function SupplierAccountRows({ prepayment, editable }: Props) {
  const record = useDocumentState(prepayment, (state) => state.record);
  const info = useSupplierInfo(prepayment, record.supplierNum);
  const rows = [
    ['supplierBankAccountName', $t({ defaultMessage: '收款户名' }), record.supplierBankAccountName],
    ['supplierBank', $t({ defaultMessage: '收款银行' }), record.preSettlementBank],
    ['supplierBankAccount', $t({ defaultMessage: '收款账号' }), record.preSettlementBankAccount],
  ] as const;
  return (
    <List renderHeader={$t({ defaultMessage: '供应商账户' })}>
      {rows.map(([key, title, value]) => {
        const choices = accountChoices(info, key).filter((choice) => choice !== value);
        const options = [...(value ? [value] : []), ...choices];
        return editable && options.length ? (
          <PickerItem
            key={key}
            title={title}
            value={value}
            data={options.map((option) => ({ value: option, label: option }))}
            onChange={(chosen) => prepayment.set(withAccount(prepayment.get(), info, key, chosen))}
          />
        ) : (
          <ListItem key={key} title={title} extra={value || '--'} />
        );
      })}
      <ListItem title={$t({ defaultMessage: '税号' })} extra={record.preSettlementTaxNo || '--'} />
    </List>
  );
}
