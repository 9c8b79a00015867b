import { useState } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { InputItem } from '#/components/input/InputItem';
import { Modal } from '#/components/overlay/Modal';
import { LotPicker } from '#/components/picker/LotPicker';
import { GoodsHead } from '#/documents/GoodsHead';
import { LineEditor } from '#/documents/LineEditor';
import { LinePhotos } from '#/documents/LinePhotos';
import { photosOf } from '#/documents/photos';
import type { GalleryImage } from '#/services/documents/images';
import { quantityBounds, quantityProblem } from '#/services/documents/quantityBounds';
import { quantityIn } from '#/services/documents/quantityText';
import { isLotItem } from '#/services/goods/isLotItem';
import type { GoodsRecord } from '#/services/goods/records';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may, useMay } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  applicationPrice,
  isAwaitingAudit,
  removeApplicationLine,
  saveApplicationLine,
  useApplicationOrder,
  useTransferApplication,
} from '#/trade/transfer/application/applicationDocument';
import { DeliveryRecordsItem } from '#/trade/transfer/application/DeliveryRecordsItem';
import { getApplicationLotPrice } from '#/trade/transfer/application/innerOrderService';
import {
  type AppliedChange,
  changeApplied,
  type InnerOrderLine,
  internalApplySlice,
} from '#/trade/transfer/application/internalApply';

const { setPhoto } = internalApplySlice.actions;

export interface Params {
  item: GoodsRecord;
  orderItem: InnerOrderLine;
  doc: string | undefined;
}

/** Edits one line of a shop's application. */
function ApplicationLine({ navigation, route }: ScreenProps<Params>) {
  const { item, orderItem } = route.params;
  const application = useTransferApplication();
  const order = useApplicationOrder(application);
  const isEditable = isAwaitingAudit(order);
  const seesPrices = useMay(applicationPrice(order));
  const setting = useSession((state) => state.setting);
  const branchNum = useSession(({ user }) => user.branchNum);
  // A field reports each digit, and each one changes the line as it was opened.
  const [counted, setCounted] = useState<AppliedChange>({});
  const [named, setNamed] = useState<Partial<InnerOrderLine>>({});
  const line = { ...changeApplied(orderItem, counted), ...named };
  const [photos, setPhotos] = useState<GalleryImage[]>(() => photosOf(order.images ?? [], item.itemNum));
  const name = (changes: typeof named) => setNamed((now) => ({ ...now, ...changes }));
  const { run: chooseLot } = useRequest(getApplicationLotPrice, {
    onSuccess({ lotNumber, lotCostPrice, lotProducingDate }) {
      setCounted((now) => ({ ...now, price: lotCostPrice ?? now.price }));
      name({ innerOrderDetailLotNumber: lotNumber, innerOrderDetailProducingDate: lotProducingDate });
    },
  });

  const confirmLine = () => {
    const { innerOrderDetailUseQty: quantity } = line;
    const problem = quantityProblem(quantity, quantityBounds('application', setting));
    if (problem) return Modal.error(problem);
    if (!quantity) {
      removeApplicationLine(application, line);
      return navigation.goBack();
    }
    saveApplicationLine(application, line);
    const images = photos.map((photo) => ({ ...photo, itemNum: item.itemNum }));
    application.dispatch(setPhoto({ itemNum: item.itemNum, images }));
    navigation.goBack();
  };

  return (
    <LineEditor
      head={
        <GoodsHead
          line={item}
          barcode={item.itemBarcode}
          extra={[
            may('库存查询') &&
              $t({ defaultMessage: '库存：{stock}' }, { stock: quantityIn(item.itemInventoryQty ?? 0, item.itemUnit) }),
          ]}
        />
      }
      fields={[
        {
          title: $t({ defaultMessage: '申请数量' }),
          value: line.innerOrderDetailUseQty,
          onChange: (useQty) => setCounted((now) => ({ ...now, useQty })),
          editable: isEditable,
          extra: line.innerOrderDetailUseUnit,
        },
        {
          title: $t({ defaultMessage: '单价' }),
          value: line.innerOrderDetailUsePrice,
          onChange: () => {},
          precision: 4,
          editable: false,
          hidden: !seesPrices,
        },
      ]}
      // The money is calculated from the quantity, and saved lines may lack it.
      entered={[{ ...line, innerOrderDetailMoney: undefined }, photos]}
      onConfirm={isEditable ? confirmLine : undefined}
    >
      {isLotItem({ itemCostMode: item.itemCostMode, branchNum }) && (
        <LotPicker
          value={line.innerOrderDetailLotNumber}
          itemNum={item.itemNum}
          storehouseNum={order.storehouseNum}
          disabled={!isEditable}
          onChangeItem={(lot) => void chooseLot(lot, order, order.storehouseNum)}
        />
      )}
      <InputItem
        title={$t({ defaultMessage: '备注' })}
        placeholder={$t({ defaultMessage: '填写备注' })}
        editable={isEditable}
        maxLength={100}
        value={line.innerOrderDetailMemo}
        onChangeText={(innerOrderDetailMemo) => name({ innerOrderDetailMemo })}
      />
      <DeliveryRecordsItem item={item} order={order} />
      <LinePhotos photos={photos} onChange={setPhotos} editable={isEditable} />
    </LineEditor>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/internal-apply/detail',
  component: ApplicationLine,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
