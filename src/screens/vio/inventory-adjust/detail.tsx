import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GoodsView } from '#/components/goods/GoodsView';
import { InputItem } from '#/components/input/InputItem';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { light_color } from '#/components/theme/themeTokens';
import { acceptFiles } from '#/devices/pictures/acceptFiles';
import { Camera } from '#/devices/pictures/Camera';
import { ImagesGallery } from '#/devices/pictures/ImagesGallery';
import { addFiles } from '#/devices/pictures/pictureList';
import type { PickedFile } from '#/devices/pictures/takeFiles';
import { LineEditor } from '#/documents/LineEditor';
import { lineFields } from '#/documents/lineFields';
import type { GalleryImage } from '#/services/commonService/images';
import { isLotItem } from '#/services/goods/isLotItem';
import { quantityBounds, quantityProblem } from '#/services/goods/quantityBounds';
import type { OrderLine } from '#/services/goods/records';
import { useLineEdit } from '#/services/goods/useItemState';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { authUser } from '#/services/rules/authority';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { LineImage } from '#/documents/linePhotos';
import {
  STOCK_PRICE,
  saveAdjustmentLine,
  savePhotos,
  useAdjustment,
  useAdjustOrder,
} from '#/trade/inventory/adjustmentDocument';
import { ItemInventory } from '#/trade/inventory/ItemInventory';

export interface Params {
  item: OrderLine;
  /** The photos of the line's goods. */
  photos: LineImage[];
}

const MAX_PHOTOS = 5;

/** One line of an adjustment in full, with the photos of its goods. */
function AdjustmentLine({ navigation, route }: ScreenProps<Params>) {
  const { item } = route.params;
  const adjustment = useAdjustment();
  const { branchNum, storehouseNum } = useAdjustOrder(adjustment);
  const setting = useSession((state) => state.setting);
  const user = useSession((state) => state.user);
  const branch = user.branchs.find((each) => each.branchNum === branchNum);
  const [photos, setPhotos] = useState<GalleryImage[]>(route.params.photos);
  const isLotLine = isLotItem({ itemCostMode: item.itemCostMode, branchNum });
  const { line, setLine, change, adjusted } = useLineEdit(item, { kind: 'adjustment', isLotLine });

  /** Some account sets only count upwards; the reason says which way the goods go. */
  const counted = (edit: (value: number) => void) => (value: number) => {
    const problem = quantityProblem(value, quantityBounds('adjustment', setting));
    if (problem) Modal.error(problem);
    else edit(value);
  };
  const guarded = (edit: (value: number) => void) => (value: number) => {
    if (value < 0 && setting.orderForbidNegative) Modal.error($t({ defaultMessage: '不允许录入负数' }));
    else edit(value);
  };
  const addPhotos = (files: PickedFile[]) => {
    if (acceptFiles(files)) setPhotos((current) => addFiles(current, files, MAX_PHOTOS));
  };
  const removePhoto = async (image: GalleryImage) => {
    if (await confirm($t({ defaultMessage: '确认移除图片?' }), { type: 'clear' })) {
      setPhotos((current) => current.filter(({ id }) => id !== image.id));
    }
  };
  const confirmLine = () => {
    const countsAssisted =
      branch && !branch.branchRdc && setting.enableAssistUnit && setting.enableAssistQty && !!line.itemAssistUnit;
    saveAdjustmentLine(adjustment, {
      ...item,
      ...adjusted(),
      ...(countsAssisted && { itemAssistQty: line.itemUseQty }),
    });
    savePhotos(
      adjustment,
      item.itemNum,
      photos.map((photo) => ({ ...photo, itemNum: item.itemNum })),
    );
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
      fields={lineFields(
        line,
        {
          useQty: counted(change.useQty),
          usePrice: guarded(change.usePrice),
          qty: counted(change.qty),
          price: guarded(change.price),
          money: guarded(change.money),
        },
        {
          quantityTitle: $t({ defaultMessage: '调整数量' }),
          unit: line.itemUseUnit,
          hidden: !authUser(user.privileges, STOCK_PRICE),
        },
      )}
      onConfirm={confirmLine}
    >
      <InputItem
        title={$t({ defaultMessage: '备注' })}
        value={line.itemMemo ?? ''}
        onChangeText={(itemMemo) => setLine({ ...line, itemMemo })}
      />
      <Card>
        <View style={styles.title}>
          <Text size="h3" color="dark">
            {$t({ defaultMessage: '商品照片' })}
          </Text>
          <Camera amount={photos.length} color={light_color} maxFiles={MAX_PHOTOS} onSelect={addPhotos} />
        </View>
        <ImagesGallery images={photos} imageStyle={styles.photo} onRemove={(image) => void removePhoto(image)} />
      </Card>
    </LineEditor>
  );
}

const styles = StyleSheet.create({
  title: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  photo: { width: scaleSize(220), height: scaleSize(220), padding: 2 },
});

export const StackScreen = defineScreen<Params>({
  name: 'vio/inventory-adjust/detail',
  component: AdjustmentLine,
  options: { title: $t({ defaultMessage: '商品详情' }) },
});
