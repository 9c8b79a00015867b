import { OrderItem } from '#/components/goods/OrderItem';
import { $t } from '#/services/text/intl';
import {
  type Application,
  applicationPrice,
  approvedUseQty,
  removeApplicationLine,
  saveApplicationLine,
} from '#/trade/transfer/application/applicationDocument';
import { type InnerOrderLine, internalApplySlice } from '#/trade/transfer/application/internalApply';

const { modifyItem } = internalApplySlice.actions;

interface Props {
  application: Application;
  line: InnerOrderLine;
  /** The line can be removed and remarked on. */
  editable?: boolean;
  /** What was approved counts, once something was. */
  showsApproved?: boolean;
  onPress?: (line: InnerOrderLine) => void;
}

/** One product of an internal application. */
export function ApplicationLineCard({ application, line, editable = false, showsApproved = false, onPress }: Props) {
  const approved = approvedUseQty(line);
  const useQty = showsApproved && approved ? approved : line.innerOrderDetailUseQty;
  const save = (changes: Partial<InnerOrderLine>) => saveApplicationLine(application, { ...line, ...changes });
  return (
    <OrderItem
      showAvatar={false}
      editable={editable}
      disabled={!editable}
      itemName={line.innerOrderDetailName}
      itemUseQty={useQty}
      itemUseUnit={line.innerOrderDetailUseUnit}
      itemUsePrice={line.innerOrderDetailUsePrice}
      itemLotNumber={line.innerOrderDetailLotNumber}
      itemMemo={line.innerOrderDetailMemo}
      priceAuthority={applicationPrice(application.get().order)}
      extra={[
        $t({ defaultMessage: '条码：{barcode}' }, { barcode: line.itemBarcode ?? '' }),
        showsApproved &&
          $t(
            { defaultMessage: '申请：{applied} 批复：{approved}' },
            { applied: line.innerOrderDetailUseQty, approved },
          ),
      ]}
      onPress={onPress && (() => onPress(line))}
      onRemove={() => removeApplicationLine(application, line)}
      onChangeMemo={(innerOrderDetailMemo) => save({ innerOrderDetailMemo })}
      onChangeUseQty={(quantity) =>
        application.dispatch(modifyItem({ key: line.innerOrderDetailNum, itemUseQty: quantity }))
      }
    />
  );
}
