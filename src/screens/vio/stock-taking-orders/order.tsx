import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { InputItem } from '#/components/input/InputItem';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { whitespace } from '#/components/theme/themeTokens';
import { Scanner } from '#/devices/scanner/Scanner';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { changeOrder } from '#/documents/documentHandle';
import { useDocumentState } from '#/documents/documentStore';
import { InfoCard } from '#/documents/InfoCard';
import { markStored, useDocument } from '#/documents/openDocument';
import { showDone, showResult } from '#/documents/resultPage';
import { KeepChanges } from '#/documents/SavedDocument';
import { saveAndAudit } from '#/documents/saveAndAudit';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { SavedCountActions } from '#/screens/vio/stock-taking-orders/SavedCountActions';
import type { GalleryImage } from '#/services/documents/images';
import { quantitiesByUnit, quantityIn, unbroken } from '#/services/documents/quantityText';
import { shownTotals } from '#/services/documents/statistics';
import { isTimedOut } from '#/services/http/isTimedOut';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { CountLineCard } from '#/trade/stock/count/CountLineCard';
import {
  hidesPrices,
  mayAuditCount,
  mayCount,
  savedCountSlice,
  useSeesDifferences,
} from '#/trade/stock/count/countDocument';
import { COUNT_LISTS, savedCount } from '#/trade/stock/count/countDone';
import { asShown, countDifference } from '#/trade/stock/count/countedQuantity';
import { savedCountKind } from '#/trade/stock/count/countKind';
import type { StockTakingLine, StockTakingOrder } from '#/trade/stock/count/stockTaking';
import { findScannedLine } from '#/trade/stock/count/stockTakingLookup';
import { STOCK_PRICE } from '#/trade/stock/stockQuery';

export type { DocumentParams as Params } from '#/services/navigation/routes';

const { setState, removeItem } = savedCountSlice.actions;

/** Whether the order counts a whole range, so that no line can be removed. */
const isWhole = ({ checkOrderScope }: StockTakingOrder): boolean =>
  ['全场盘点', '类别盘点', '部门盘点'].includes(checkOrderScope);

/** Shows that a long order is still being saved after the connection has timed out. */
const showInWork = (): void =>
  showResult({
    type: 'fail',
    title: $t({ defaultMessage: '请稍等' }),
    message: $t({ defaultMessage: '单据正在处理中' }),
    again: { route: 'vio/stock-taking-orders/orders' },
  });

/** Shows a saved count, which can be corrected and audited. No goods can be added. */
function SavedCount() {
  const document = useDocument(savedCountSlice);
  const { order, photos } = useDocumentState(document, (state) => state);
  const seesDifferences = useSeesDifferences();
  const [adds, setAdds] = useState(false);
  const isPending = order.orderState === 1;
  const isEditable = mayCount(order);
  const seesMoney = !hidesPrices(order) && may(STOCK_PRICE);
  const differences = quantitiesByUnit(order.details, countDifference, ({ itemUseUnit }) => itemUseUnit).map(
    ([unit, total]) => unbroken(quantityIn(total, unit, 4)),
  );

  const submit = useDocumentSubmit(
    savedCountKind,
    document,
    (saved) => showDone(COUNT_LISTS.orders, { document: savedCount(saved) }),
    (error) => {
      if (!isTimedOut(error)) return false;
      markStored(document);
      showInWork();
      return true;
    },
  );
  const openLine = (item: StockTakingLine) =>
    navigate('vio/stock-taking-orders/detail', {
      item,
      editable: isEditable,
      switchValue: adds,
      onSwitchChange: setAdds,
      doc: document.key,
    });
  const scan = async (code: string) => {
    const line = await findScannedLine(document.get().order.details, code);
    if (line) openLine(line);
  };
  const changePhotos = (images: GalleryImage[]) =>
    document.dispatch(setState({ photos: images.map((image) => ({ itemNum: 0, ...image })) }));

  return (
    <KeepChanges document={document}>
      <Scanner onSuccess={scan} />
      <DocumentScreen
        lines={order.details}
        keyExtractor={({ orderDetailNum }) => String(orderDetailNum)}
        renderLine={(line) => (
          <CountLineCard
            item={line}
            showsDifference={seesDifferences}
            showsPrice={!hidesPrices(order)}
            onPress={openLine}
            onRemove={isEditable && !isWhole(order) ? (removed) => document.dispatch(removeItem(removed)) : undefined}
          />
        )}
        head={
          <>
            <InfoCard
              facts={[
                [$t({ defaultMessage: '盘点单号' }), order.orderFid],
                [$t({ defaultMessage: '盘点门店' }), order.branchName],
                [$t({ defaultMessage: '盘点仓库' }), order.storehouseName],
                [$t({ defaultMessage: '盘点类型' }), inWords(order.checkOrderScope)],
                seesDifferences && [$t({ defaultMessage: '盈亏数量' }), differences.join('，') || '0'],
                isPending
                  ? [
                      $t({ defaultMessage: '制单人' }),
                      [order.orderCreator, order.orderCreateTime].filter(Boolean).join(' · '),
                    ]
                  : [
                      $t({ defaultMessage: '审核人' }),
                      [order.orderAuditor, order.orderAuditTime].filter(Boolean).join(' · '),
                    ],
                !isEditable && [$t({ defaultMessage: '单据备注：' }), order.orderMemo],
              ]}
            />
            <List style={styles.notes}>
              {isEditable && (
                <InputItem
                  title={$t({ defaultMessage: '单据备注' })}
                  placeholder={$t({ defaultMessage: '填写单据备注' })}
                  maxLength={125}
                  value={order.orderMemo}
                  onChangeText={(orderMemo) => changeOrder(document, { orderMemo })}
                />
              )}
              <ListItem
                arrow
                title={$t({ defaultMessage: '上传照片' })}
                extra={String(photos.filter(({ deleted }) => !deleted).length)}
                onPress={() =>
                  navigate('common/upload-images', { images: photos, onChange: changePhotos, editable: isEditable })
                }
              />
            </List>
          </>
        }
        footer={
          <ActionFooter
            {...shownTotals(order.details.map(asShown), seesMoney)}
            actions={
              isPending
                ? saveAndAudit(submit, { mayAudit: mayAuditCount(), disabled: !isEditable || !order.details.length })
                : [{ text: $t({ defaultMessage: '已审核' }), type: 'primary', disabled: true }]
            }
          />
        }
      />
    </KeepChanges>
  );
}

const styles = StyleSheet.create({ notes: { marginBottom: whitespace } });

export const StackScreen = defineScreen({
  name: 'vio/stock-taking-orders/order',
  component: SavedCount,
  options: { title: $t({ defaultMessage: '盘点单明细' }), headerRight: () => <SavedCountActions /> },
});
