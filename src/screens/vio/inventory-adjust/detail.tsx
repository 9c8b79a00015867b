import { useState } from 'react';
import { Modal } from '#/components/overlay/Modal';
import { GoodsHead } from '#/documents/GoodsHead';
import { LineEditor } from '#/documents/LineEditor';
import { LineMemo } from '#/documents/LineMemo';
import { LinePhotos } from '#/documents/LinePhotos';
import { lineFields } from '#/documents/lineFields';
import type { LineImage } from '#/documents/photos';
import type { GalleryImage } from '#/services/documents/images';
import { useLineEdit } from '#/services/documents/useLineEdit';
import type { OrderLine } from '#/services/goods/records';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  saveAdjustmentLine,
  savePhotos,
  useAdjustment,
  useAdjustOrder,
} from '#/trade/stock/adjustment/adjustmentDocument';
import { adjustedAt } from '#/trade/stock/adjustment/adjustmentLines';
import { ItemInventory } from '#/trade/stock/ItemInventory';
import { STOCK_PRICE } from '#/trade/stock/stockQuery';

export interface Params {
  doc: string | undefined;
  item: OrderLine;
  /** The photos of the line's goods. */
  photos: LineImage[];
}

/** Edits one line of an adjustment, with the photos of its goods. */
function AdjustmentLine({ navigation, route }: ScreenProps<Params>) {
  const { item } = route.params;
  const adjustment = useAdjustment();
  const { branchNum, storehouseNum } = useAdjustOrder(adjustment);
  const setting = useSession((state) => state.setting);
  const user = useSession((state) => state.user);
  const branch = user.branchs.find((each) => each.branchNum === branchNum);
  const [photos, setPhotos] = useState<GalleryImage[]>(route.params.photos);
  const { line, setLine, change, problem, adjusted } = useLineEdit(item, adjustedAt(branchNum, item));

  const confirmLine = () => {
    if (problem) return Modal.error(problem);
    saveAdjustmentLine(adjustment, { ...item, ...adjusted() });
    savePhotos(adjustment, item.itemNum, photos);
    navigation.goBack();
  };

  return (
    <LineEditor
      head={
        <GoodsHead
          line={item}
          barcode={item.itemBarcode}
          extra={[
            <ItemInventory
              key="stock"
              itemNum={item.itemNum}
              itemLotNumber={item.itemLotNumber}
              itemUnit={item.itemUnit}
              itemUseUnit={line.itemUseUnit}
              itemUseRate={line.itemUseRate}
              storehouseNum={storehouseNum}
              branchNum={branchNum}
              branchRdc={!!branch?.branchRdc}
              showItemAssistAmount={setting.enableAssistUnit && !!item.itemAssistUnit}
            />,
          ]}
        />
      }
      fields={lineFields(line, change, {
        quantityTitle: $t({ defaultMessage: '调整数量' }),
        unit: line.itemUseUnit,
        hidden: !may(STOCK_PRICE),
      })}
      entered={[line, photos]}
      onConfirm={confirmLine}
    >
      <LineMemo line={line} onChange={setLine} />
      <LinePhotos photos={photos} onChange={setPhotos} />
    </LineEditor>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/inventory-adjust/detail',
  component: AdjustmentLine,
  options: { title: $t({ defaultMessage: '商品详情' }) },
});
