import { ActionFooter } from '#/components/button/ActionFooter';
import { OrderItem, ofLine } from '#/components/goods/OrderItem';
import { PickerRow } from '#/components/picker/PickerItem';
import { DocumentNotes } from '#/documents/DocumentNotes';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { useDocumentState } from '#/documents/documentStore';
import { InfoCard } from '#/documents/InfoCard';
import { photosOf } from '#/documents/photos';
import { KeepChanges } from '#/documents/SavedDocument';
import { saveAndAudit } from '#/documents/saveAndAudit';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { AdjustActions } from '#/screens/vio/inventory-adjust/AdjustActions';
import { showAdjustmentDone } from '#/screens/vio/inventory-adjust/adjustmentDone';
import type { RelatedGoods } from '#/screens/vio/inventory-adjust/useRelatedGoods';
import { adjustmentKey } from '#/services/documents/lineKey';
import { shownTotals } from '#/services/documents/statistics';
import { barcodeText } from '#/services/goods/barcode';
import type { OrderLine } from '#/services/goods/records';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { inWords } from '#/services/text/storedWords';
import {
  changeAdjustment,
  removeAdjustmentLine,
  useAdjustment,
  useAdjustOrder,
} from '#/trade/stock/adjustment/adjustmentDocument';
import { adjustmentKind } from '#/trade/stock/adjustment/adjustmentKind';
import { STOCK_PRICE } from '#/trade/stock/stockQuery';

export type { DocumentParams as Params } from '#/services/navigation/routes';

function AdjustmentOrder() {
  const adjustment = useAdjustment();
  const order = useAdjustOrder(adjustment);
  const photos = useDocumentState(adjustment, (state) => state.photos);
  const isOpen = order.orderState === 1;
  const submit = useDocumentSubmit(adjustmentKind, adjustment, (saved) =>
    showAdjustmentDone(adjustment, $t({ defaultMessage: '提交成功' }), saved),
  );

  const openLine = (item: OrderLine) =>
    navigate('vio/inventory-adjust/detail', {
      item,
      photos: photosOf(adjustment.get().photos, item.itemNum),
      doc: adjustment.key,
    });
  /** An audited line can't be edited, but its photos still say why. */
  const photosOpening = ({ itemNum }: OrderLine) => {
    const images = photosOf(photos, itemNum);
    return images.length ? () => navigate('common/upload-images', { images, editable: false }) : undefined;
  };
  const chooseRelated = () =>
    navigate('vio/inventory-adjust/related-goods', {
      onChange: ({ itemNum, itemName }: RelatedGoods) => changeAdjustment(adjustment, { itemNum, itemName }),
      doc: adjustment.key,
    });

  return (
    <KeepChanges document={adjustment}>
      <DocumentScreen
        lines={order.details}
        extraData={photos}
        keyExtractor={adjustmentKey}
        renderLine={(line) => (
          <OrderItem
            {...ofLine(line)}
            editable={false}
            disabled={!isOpen}
            showAvatar={false}
            attached={photosOf(photos, line.itemNum).length > 0}
            itemUnit={line.itemUnit}
            precision={4}
            priceAuthority={STOCK_PRICE}
            barcode={undefined}
            extra={[
              $t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec: line.itemSpec ?? '' }),
              barcodeText(line.itemBarcode ?? ''),
            ]}
            onPress={isOpen ? () => openLine(line) : photosOpening(line)}
            onRemove={() => removeAdjustmentLine(adjustment, line)}
          />
        )}
        head={
          <>
            <InfoCard
              facts={[
                !!order.orderFid && [$t({ defaultMessage: '调整单号' }), order.orderFid],
                [$t({ defaultMessage: '调整门店' }), order.branchName],
                [$t({ defaultMessage: '调整仓库' }), order.storehouseName],
                [
                  $t({ defaultMessage: '调整原因' }),
                  joined('|', order.adjustmentReasonName, inWords(order.adjustmentOrderDirection)),
                ],
              ]}
            />
            <PickerRow
              title={$t({ defaultMessage: '关联商品' })}
              extra={order.itemName || undefined}
              disabled={!isOpen}
              onPress={chooseRelated}
            />
            <DocumentNotes
              editable={isOpen}
              memo={order.orderMemo}
              onChangeMemo={(orderMemo) => changeAdjustment(adjustment, { orderMemo })}
            />
          </>
        }
        footer={
          <ActionFooter
            {...shownTotals(order.details, may(STOCK_PRICE))}
            actions={isOpen ? saveAndAudit(submit, { disabled: !order.details.length }) : []}
          />
        }
      />
    </KeepChanges>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/inventory-adjust/order',
  component: AdjustmentOrder,
  options: { title: $t({ defaultMessage: '清单' }), headerRight: () => <AdjustActions /> },
});
