import { OrderItem } from '#/components/goods/OrderItem';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { quantityIn } from '#/services/documents/quantityText';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  type Application,
  applicationPrice,
  appliedUseQty,
  presentUseQty,
  removeApplicationLine,
  saveApplicationLine,
} from '#/trade/transfer/application/applicationDocument';
import { approvedUseQty, changeApplied, type InnerOrderLine } from '#/trade/transfer/application/internalApply';

interface Props {
  application: Application;
  line: InnerOrderLine;
  /** Lets the user remove the line and type a remark. */
  editable?: boolean;
  /** Shows the approved quantity beside the requested one. */
  showsApproved?: boolean;
  onPress?: (line: InnerOrderLine) => void;
}

/** One product of an internal application. */
export function ApplicationLineCard({ application, line, editable = false, showsApproved = false, onPress }: Props) {
  const setting = useSession((state) => state.setting);
  const approved = approvedUseQty(line);
  const applied = quantityIn(line.innerOrderDetailUseQty);
  const save = (changes: Partial<InnerOrderLine>) => saveApplicationLine(application, { ...line, ...changes });
  return (
    <OrderItem
      showAvatar={false}
      editable={editable}
      disabled={!editable}
      itemName={line.innerOrderDetailName}
      itemUseQty={showsApproved ? presentUseQty(line) : appliedUseQty(line)}
      {...quantityBounds('application', setting)}
      itemUseUnit={line.innerOrderDetailUseUnit}
      itemUsePrice={line.innerOrderDetailUsePrice}
      itemLotNumber={line.innerOrderDetailLotNumber}
      itemMemo={editable ? line.innerOrderDetailMemo : undefined}
      footer={[
        { title: $t({ defaultMessage: '申请备注' }), content: line.innerOrderDetailMemo },
        { title: $t({ defaultMessage: '批复备注' }), content: line.innerOrderDetailApproveMemo },
      ]}
      priceAuthority={applicationPrice(application.get().order)}
      barcode={line.itemBarcode}
      extra={[
        showsApproved &&
          (approved === undefined
            ? $t({ defaultMessage: '申请：{applied} 待批复' }, { applied })
            : $t({ defaultMessage: '申请：{applied} 批复：{approved}' }, { applied, approved: quantityIn(approved) })),
      ]}
      onPress={onPress && (() => onPress(line))}
      onRemove={() => removeApplicationLine(application, line)}
      onChangeMemo={(innerOrderDetailMemo) => save({ innerOrderDetailMemo })}
      onChangeUseQty={(useQty) =>
        useQty
          ? saveApplicationLine(application, changeApplied(line, { useQty }))
          : removeApplicationLine(application, line)
      }
    />
  );
}
