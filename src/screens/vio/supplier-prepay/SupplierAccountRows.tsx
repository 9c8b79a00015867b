import { useLoad } from '#/components/hooks/useLoad';
import { useReturn } from '#/components/hooks/useReturn';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { tellFailure } from '#/components/overlay/tellFailure';
import { PickerItem } from '#/components/picker/PickerItem';
import { useDocumentState } from '#/documents/documentStore';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Prepayment } from '#/trade/purchase/prepayment/prepayDocument';
import { accountChoices, withAccount, withSupplierInfo } from '#/trade/purchase/prepayment/supplierAccounts';
import { getSupplierInfo } from '#/trade/purchase/prepayment/supplierPrepayService';

interface Props {
  navigation: ScreenNavigation;
  prepayment: Prepayment;
  editable: boolean;
}

/** Reads the accounts of the supplier. A newly chosen supplier also sets its usual account. */
function useSupplierInfo({ navigation, prepayment }: Props, supplierNum = 0) {
  const {
    data = {},
    error,
    reload,
  } = useLoad(
    async () => {
      if (!supplierNum) return {};
      const info = (await getSupplierInfo({ supplierNum })) ?? {};
      prepayment.set(withSupplierInfo(prepayment.get(), supplierNum, info));
      return info;
    },
    [prepayment, supplierNum],
    { onError: tellFailure },
  );
  // Choosing the same supplier again reads its accounts again after a failure.
  useReturn(navigation, () => error && reload());
  return data;
}

/** The rows with the account that receives the money. */
export function SupplierAccountRows(props: Props) {
  const { prepayment, editable } = props;
  const record = useDocumentState(prepayment, (state) => state.record);
  const info = useSupplierInfo(props, record.supplierNum);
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
