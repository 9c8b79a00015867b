import { useState } from 'react';
import { InputItem } from '#/components/input/InputItem';
import { Modal } from '#/components/overlay/Modal';
import { DropDown } from '#/components/picker/DropDown';
import { LotPicker } from '#/components/picker/LotPicker';
import { PickItem } from '#/components/picker/PickItem';
import { pickStorehouse } from '#/components/picker/pickers';
import { ImagesGallery } from '#/devices/pictures/ImagesGallery';
import { GoodsHead } from '#/documents/GoodsHead';
import { AS_PRICE, LineEditor } from '#/documents/LineEditor';
import { photosOf } from '#/documents/photos';
import { quantityBounds, quantityProblem } from '#/services/documents/quantityBounds';
import { quantityIn } from '#/services/documents/quantityText';
import { showLotNumber } from '#/services/goods/isLotItem';
import type { GoodsRecord } from '#/services/goods/records';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  applicationPrice,
  approvedQty,
  isAwaitingReply,
  presentUseQty,
  saveApplicationLine,
  useApplicationOrder,
  useTransferApplication,
} from '#/trade/transfer/application/applicationDocument';
import { DeliveryRecordsItem } from '#/trade/transfer/application/DeliveryRecordsItem';
import { approvedUseQty, basePriceOf, type InnerOrderLine } from '#/trade/transfer/application/internalApply';

export interface Params {
  item: GoodsRecord;
  orderItem: InnerOrderLine;
  doc: string | undefined;
}

const decisionOn = (line: InnerOrderLine) => ({
  auditUseQty: presentUseQty(line),
  auditUnit: line.innerOrderDetailUseUnit,
  auditPrice: line.innerOrderDetailUsePrice,
  auditMemo: line.innerOrderDetailApproveMemo ?? '',
  auditLotNumber: line.innerOrderDetailLotNumber ?? '',
  storehouseNum: line.innerOrderDetailStockNum,
  storehouseName: line.innerOrderDetailStockName,
});

/** Edits the centre's decision about one line. */
function LineApproval({ navigation, route }: ScreenProps<Params>) {
  const { item, orderItem: line } = route.params;
  const application = useTransferApplication();
  const order = useApplicationOrder(application);
  const setting = useSession((state) => state.setting);
  const seesPrices = useMay(applicationPrice(order));
  const isWaiting = isAwaitingReply(order);
  const [form, setForm] = useState(() => decisionOn(line));
  const change = (changes: Partial<typeof form>) => setForm((now) => ({ ...now, ...changes }));
  const hasAssistUnit = !!item.itemAssistUnit;
  const units = [line.innerOrderDetailUseUnit, hasAssistUnit && setting.enableAssistUnit && line.innerOrderDetailUnit];

  const confirmLine = () => {
    if (!isWaiting) return navigation.goBack();
    const isLotLine = showLotNumber(item.itemCostMode);
    if (isLotLine && !form.auditLotNumber) return Modal.error($t({ defaultMessage: '批次不可以为空' }));
    const decided = { quantity: form.auditUseQty, unit: form.auditUnit };
    const problem = quantityProblem(decided.quantity, quantityBounds('application', setting));
    if (problem) return Modal.error(problem);
    // The earlier decision keeps all its decimals if only the remark changes.
    const isKept = decided.quantity === approvedUseQty(line) && decided.unit === line.innerOrderDetailUseUnit;
    const innerOrderDetailAuditQty = isKept
      ? line.innerOrderDetailAuditQty
      : approvedQty(line, hasAssistUnit, decided, setting);
    if (innerOrderDetailAuditQty === undefined)
      return Modal.error($t({ defaultMessage: '批复数量不可以超过调拨数量' }));
    const priced = { ...line, innerOrderDetailUsePrice: form.auditPrice };
    saveApplicationLine(application, {
      ...priced,
      innerOrderDetailAuditQty,
      innerOrderDetailPrice: basePriceOf(priced),
      innerOrderDetailApproveMemo: form.auditMemo,
      innerOrderDetailLotNumber: form.auditLotNumber,
      innerOrderDetailStockNum: form.storehouseNum,
      innerOrderDetailStockName: form.storehouseName,
    });
    navigation.goBack();
  };

  const storehouse = form.storehouseNum ? { value: form.storehouseNum, label: form.storehouseName } : undefined;
  const photos = photosOf(order.images ?? [], item.itemNum);
  return (
    <LineEditor
      head={
        <GoodsHead
          line={item}
          barcode={item.itemBarcode}
          extra={[
            $t(
              { defaultMessage: '申请数量：{quantity}{unit}' },
              { quantity: quantityIn(line.innerOrderDetailUseQty), unit: line.innerOrderDetailUseUnit },
            ),
            $t(
              { defaultMessage: '申请门店库存：{stock}' },
              { stock: quantityIn(item.itemCenterInventoryQty ?? 0, item.itemUnit) },
            ),
            !!line.innerOrderDetailMemo &&
              $t({ defaultMessage: '申请备注：{memo}' }, { memo: line.innerOrderDetailMemo }),
          ]}
        />
      }
      fields={[
        {
          title: $t({ defaultMessage: '批复数量' }),
          value: form.auditUseQty,
          onChange: (auditUseQty) => change({ auditUseQty }),
          required: true,
          editable: isWaiting,
          extra: (
            <DropDown
              disabled={!isWaiting}
              value={form.auditUnit}
              data={[...new Set(units)].flatMap((unit) => (unit ? [{ label: unit, value: unit }] : []))}
              onChange={([auditUnit]) => auditUnit && change({ auditUnit })}
            />
          ),
        },
        {
          title: $t({ defaultMessage: '批复单价' }),
          value: form.auditPrice,
          onChange: (auditPrice) => change({ auditPrice }),
          ...AS_PRICE,
          editable: isWaiting,
          hidden: !seesPrices,
        },
      ]}
      entered={form}
      onConfirm={confirmLine}
    >
      {showLotNumber(item.itemCostMode) && (
        <LotPicker
          value={form.auditLotNumber}
          itemNum={item.itemNum}
          storehouseNum={order.storehouseNum}
          disabled={!isWaiting}
          onChange={(auditLotNumber) => change({ auditLotNumber })}
        />
      )}
      <PickItem
        title={$t({ defaultMessage: '仓库' })}
        extra={form.storehouseName}
        disabled={!isWaiting}
        pick={() => pickStorehouse({ branchNum: order.outBranchNum, value: storehouse })}
        onChange={({ value, label }) => change({ storehouseNum: Number(value), storehouseName: label })}
      />
      <InputItem
        title={$t({ defaultMessage: '批复备注' })}
        placeholder={$t({ defaultMessage: '填写备注' })}
        editable={isWaiting}
        maxLength={100}
        value={form.auditMemo}
        onChangeText={(auditMemo) => change({ auditMemo })}
      />
      <DeliveryRecordsItem item={item} order={order} />
      {photos.length > 0 && <ImagesGallery images={photos} />}
    </LineEditor>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/center-internal-apply/detail',
  component: LineApproval,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
