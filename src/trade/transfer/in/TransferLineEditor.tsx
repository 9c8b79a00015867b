import { GoodsView } from '#/components/goods/GoodsView';
import { useLoad } from '#/components/hooks/useLoad';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { Balance } from '#/devices/scale/Balance';
import { AS_PRICE, LineEditor } from '#/documents/LineEditor';
import { LineMemo } from '#/documents/LineMemo';
import { giftField } from '#/documents/lineFields';
import { quantityIn } from '#/services/documents/quantityText';
import { showLotNumber } from '#/services/goods/isLotItem';
import type { GoodsRecord } from '#/services/goods/records';
import { unitsOf } from '#/services/goods/units';
import { useMay } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { useArrivingLine } from '#/trade/receiving/useArrivingLine';
import type { TransferInOrder } from '#/trade/transfer/in/chainTransferService';
import { loadReceivedLine } from '#/trade/transfer/in/loadReceivedLine';
import { receiptPriceAuthority } from '#/trade/transfer/in/receiptDocument';
import { arrivingTransfers } from '#/trade/transfer/in/receiptLines';
import { depositOf, packPriceOf, type ReceivedLine, withDeposit } from '#/trade/transfer/in/receivedLine';
import { receivedProblem } from '#/trade/transfer/in/receivedProblem';

interface Props {
  item: ReceivedLine;
  order: Pick<TransferInOrder, 'branchNum' | 'outBranchNum' | 'orderSource'>;
  /** Also finds goods that are no longer offered. */
  queryAll?: boolean;
  /** The field of the line that holds the production date. */
  dateField: 'itemProductDate' | 'itemProducingDate';
  /** False makes all fields read-only, and the next props have no effect. */
  editable: boolean;
  /** The fields that can be changed on an editable line. */
  enableUseQty: boolean;
  enableQty: boolean;
  enablePrice: boolean;
  /** All other fields: presents, tare, deposit, date and remark. */
  enableRest?: boolean;
  enableTare?: boolean;
  enableScale?: boolean;
  enablePresentUnit?: boolean;
  onSave: (line: ReceivedLine) => void;
}

/** The editor of a received line. It compares the received quantity with the sent one. */
export function TransferLineEditor(props: Props) {
  const { item, order, queryAll } = props;
  const loaded = useLoad(() => loadReceivedLine(item, order, queryAll), [item, order, queryAll]);
  return <Loaded from={loaded}>{({ line, goods }) => <LoadedLine {...props} item={line} goods={goods} />}</Loaded>;
}

function LoadedLine({
  item,
  goods,
  order,
  dateField,
  editable,
  enableUseQty,
  enableQty,
  enablePrice,
  enableRest = true,
  enableTare = false,
  enableScale = false,
  enablePresentUnit = false,
  onSave,
}: Props & { goods: GoodsRecord }) {
  const mayPrice = useMay(receiptPriceAuthority(order));
  const { enableAssistUnit, purchaseUseBoxDeposit } = useSession(({ setting }) => setting);
  const { line, setLine, change, scale, problem, isCounted } = useArrivingLine(arrivingTransfers, item, {
    isLotLine: showLotNumber(item.itemCostMode),
  });
  const editsRest = editable && enableRest;
  const units = unitsOf(goods, { enableAssistUnit });
  const { itemUseUnit, itemUnit, maxItemUseQty } = line;

  const save = () => {
    const reason = receivedProblem(line) ?? problem;
    if (reason) return Modal.error(reason);
    const packPrice = line.packPrice ?? packPriceOf(line);
    onSave({ ...line, packPrice, confirmed: !!(line.itemQty || line.itemPresentQty), isCounted });
  };

  return (
    <LineEditor
      head={
        <GoodsView
          itemName={line.itemName}
          itemSpec={line.itemSpec ?? '--'}
          posImageDTOS={goods.posImageDTOS}
          bordered={false}
          barcode={line.itemBarcode || line.itemBarcodes}
          extra={[
            maxItemUseQty !== undefined &&
              maxItemUseQty < 1_000_000 &&
              $t({ defaultMessage: '配送数量：{quantity}' }, { quantity: quantityIn(maxItemUseQty, itemUseUnit) }),
          ]}
        />
      }
      fields={[
        {
          title: $t({ defaultMessage: '实收数量' }),
          value: line.itemUseQty,
          onChange: change.useQty,
          extra: itemUseUnit,
          editable: editable && enableUseQty,
          autoFocus: !enableScale,
        },
        {
          title: $t({ defaultMessage: '基本数量' }),
          value: line.itemQty,
          onChange: change.qty,
          extra: itemUnit,
          editable: editable && enableQty,
        },
        {
          title: $t({ defaultMessage: '单价' }),
          value: line.itemUsePrice,
          onChange: change.usePrice,
          ...AS_PRICE,
          hidden: !mayPrice,
          editable: editable && enablePrice,
        },
        {
          ...giftField(line, change, units, editsRest),
          ...(!(enablePresentUnit && editsRest) && { extra: line.itemPresentUnit || itemUseUnit }),
        },
        enableTare && {
          title: $t({ defaultMessage: '皮重' }),
          value: line.itemTare ?? 0,
          onChange: (itemTare) => setLine({ ...line, itemTare }),
          extra: itemUnit,
          editable: editsRest,
        },
        purchaseUseBoxDeposit && {
          title: $t({ defaultMessage: '筐押金' }),
          value: depositOf(line) ?? 0,
          onChange: (otherFee) => setLine(withDeposit(line, otherFee)),
          hidden: !mayPrice,
          editable: editsRest,
        },
      ]}
      entered={[line, scale.entries > 0]}
      onConfirm={editable ? save : undefined}
    >
      {enableScale && editable && enableUseQty && <Balance {...scale} />}
      {!!line.itemLotNumber && <ListItem title={$t({ defaultMessage: '批次' })} extra={line.itemLotNumber} />}
      <DatePickerItem
        title={$t({ defaultMessage: '生产日期' })}
        mode="date"
        // Several dates of merged lines are joined by ",".
        value={line[dateField]?.split(',')[0]}
        maxDate="today"
        disabled={!editsRest}
        onChange={(date) => setLine({ ...line, [dateField]: date })}
      />
      <LineMemo line={line} editable={editsRest} onChange={setLine} />
    </LineEditor>
  );
}
