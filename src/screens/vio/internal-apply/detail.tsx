import { useState } from 'react';
import { GoodsView } from '#/components/goods/GoodsView';
import { useRequest } from '#/components/hooks/useRequest';
import { InputItem } from '#/components/input/InputItem';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { LotPicker } from '#/components/picker/LotPicker';
import { LineEditor } from '#/documents/LineEditor';
import { LinePhotos } from '#/documents/LinePhotos';
import { photosOf } from '#/documents/photos';
import type { GalleryImage } from '#/services/documents/images';
import { isLotItem } from '#/services/goods/isLotItem';
import type { GoodsRecord } from '#/services/goods/records';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { product, round } from '#/services/numbers/round';
import { authUser } from '#/services/rights/authority';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  applicationPrice,
  isAwaitingAudit,
  saveApplicationLine,
  useApplicationOrder,
  useTransferApplication,
} from '#/trade/transfer/application/applicationDocument';
import { readDeliveries } from '#/trade/transfer/application/deliveryRecords';
import { getApplicationLotPrice } from '#/trade/transfer/application/innerOrderService';
import { type InnerOrderLine, internalApplySlice } from '#/trade/transfer/application/internalApply';

const { setPhoto } = internalApplySlice.actions;

export interface Params {
  item: GoodsRecord;
  orderItem: InnerOrderLine;
  doc?: string;
}

/** One product that a shop asks to move, in full. */
function ApplicationLine({ navigation, route }: ScreenProps<Params>) {
  const { item, orderItem } = route.params;
  const application = useTransferApplication();
  const order = useApplicationOrder(application);
  const isEditable = isAwaitingAudit(order);
  const seesPrices = useSession(({ user }) => authUser(user.privileges, applicationPrice(order)));
  const branchNum = useSession(({ user }) => user.branchNum);
  const [line, setLine] = useState(orderItem);
  const [photos, setPhotos] = useState<GalleryImage[]>(() => photosOf(order.images ?? [], item.itemNum));
  const change = (changes: Partial<InnerOrderLine>) => setLine((now) => ({ ...now, ...changes }));
  const { run: chooseLot } = useRequest(getApplicationLotPrice, {
    onSuccess: ({ lotNumber, lotCostPrice, lotProducingDate }) =>
      change({
        innerOrderDetailLotNumber: lotNumber,
        innerOrderDetailUsePrice: lotCostPrice,
        innerOrderDetailProducingDate: lotProducingDate,
      }),
  });
  const { run: openRecords } = useRequest(() => readDeliveries(item, order), {
    onSuccess: (found) =>
      navigate('vio/center-internal-apply/record', { ...found, showPrice: !order.innerOrderDirectFlag }),
  });

  const confirmLine = () => {
    if (!(line.innerOrderDetailUseQty > 0)) return Modal.error($t({ defaultMessage: '请填写正确数量' }));
    saveApplicationLine(application, {
      ...line,
      innerOrderDetailQty: product(line.innerOrderDetailUseQty, line.innerOrderDetailUseRate),
      innerOrderDetailMoney: round(product(line.innerOrderDetailUseQty, line.innerOrderDetailUsePrice), 2),
    });
    const images = photos.map((photo) => ({ ...photo, itemNum: item.itemNum }));
    application.dispatch(setPhoto({ itemNum: item.itemNum, images }));
    navigation.goBack();
  };

  return (
    <LineEditor
      head={
        <GoodsView
          itemName={item.itemName}
          itemSpec={item.itemSpec}
          posImageDTOS={item.posImageDTOS}
          bordered={false}
          extra={[
            $t({ defaultMessage: '条码：{barcode}' }, { barcode: item.itemBarcode ?? '' }),
            $t({ defaultMessage: '库存：{stock}' }, { stock: `${item.itemInventoryQty ?? 0}${item.itemUnit}` }),
          ]}
        />
      }
      fields={[
        {
          title: $t({ defaultMessage: '申请数量' }),
          value: line.innerOrderDetailUseQty,
          onChange: (innerOrderDetailUseQty) => change({ innerOrderDetailUseQty }),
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
        onChangeText={(innerOrderDetailMemo) => change({ innerOrderDetailMemo })}
      />
      <ListItem title={$t({ defaultMessage: '配送记录' })} arrow onPress={() => void openRecords()} />
      <LinePhotos photos={photos} onChange={setPhotos} editable={isEditable} />
    </LineEditor>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/internal-apply/detail',
  component: ApplicationLine,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
