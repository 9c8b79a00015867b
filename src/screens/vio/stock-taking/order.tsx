import { ActionFooter } from '#/components/button/ActionFooter';
import { Text } from '#/components/text/Text';
import { Scanner } from '#/devices/scanner/Scanner';
import { DocumentNotes } from '#/documents/DocumentNotes';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { useDocumentState } from '#/documents/documentStore';
import { InfoCard } from '#/documents/InfoCard';
import { showDone } from '#/documents/resultPage';
import { saveAndAudit } from '#/documents/saveAndAudit';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { OrderOperators } from '#/screens/vio/stock-taking/OrderOperators';
import { countedKey } from '#/services/documents/lineKey';
import { orderStatistic } from '#/services/documents/statistics';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { dispatch } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { CountLineCard } from '#/trade/stock/count/CountLineCard';
import {
  changeCountedOrder,
  counting,
  hidesPrices,
  mayAuditCount,
  removeCountedLine,
  useCountedOrder,
  useSeesDifferences,
} from '#/trade/stock/count/countDocument';
import { COUNT_LISTS, savedCount } from '#/trade/stock/count/countDone';
import { asShown } from '#/trade/stock/count/countedQuantity';
import { countKind } from '#/trade/stock/count/countKind';
import { isStored, type StockTakingLine, stockTakingSlice } from '#/trade/stock/count/stockTaking';
import { findScannedLine } from '#/trade/stock/count/stockTakingLookup';

export interface Params {
  /** "orders" for an order that was opened from the list of saved ones. */
  from?: 'orders';
}

const openLine = (item: StockTakingLine) => navigate('vio/stock-taking/detail', { item });

/** Shows the lines of the order that is being counted, and saves it. */
function CountedOrder({ route }: ScreenProps<Params>) {
  const order = useCountedOrder();
  const photos = useDocumentState(counting, (state) => state.photos);
  const seesDifferences = useSeesDifferences();
  const { count, amount } = orderStatistic(order.details.map(asShown));
  const isSaved = !!order.orderFid;
  const submit = useDocumentSubmit(countKind, counting, (saved) =>
    showDone(COUNT_LISTS[route.params?.from ?? 'list'], { document: savedCount(saved), clear: saved.clear }),
  );
  const scan = async (code: string) => {
    const line = await findScannedLine(counting.get().order.details, code);
    if (line) openLine(line);
  };

  return (
    <>
      <Scanner onSuccess={scan} />
      <DocumentScreen
        lines={order.details}
        keyExtractor={countedKey}
        renderLine={(line) => (
          <CountLineCard
            item={line}
            showsDifference={isSaved && seesDifferences}
            showsPrice={isSaved && !hidesPrices(order)}
            onPress={openLine}
            // The device only stores counts, not removed lines. Saved lines are removed in the saved order.
            onRemove={isStored(line) ? undefined : removeCountedLine}
          />
        )}
        head={
          <>
            <InfoCard
              facts={[
                isSaved && [$t({ defaultMessage: '盘点单号' }), order.orderFid],
                [$t({ defaultMessage: '盘点仓库' }), order.storehouseName],
                [$t({ defaultMessage: '盘点类型' }), inWords(order.checkOrderScope)],
                [$t({ defaultMessage: '盘点单位' }), order.checkOrderUnit],
              ]}
            />
            <DocumentNotes
              images={photos}
              onChangeImages={(images) =>
                dispatch(stockTakingSlice.actions.setPhotos(images.map((image) => ({ itemNum: 0, ...image }))))
              }
              memo={order.orderMemo}
              onChangeMemo={(orderMemo) => changeCountedOrder({ orderMemo })}
            />
          </>
        }
        footer={
          <ActionFooter
            left={
              <>
                <Text color="dark">{$t({ defaultMessage: '品项：{count}' }, { count })}</Text>
                <Text color="dark">{$t({ defaultMessage: '数量：{amount}' }, { amount })}</Text>
              </>
            }
            actions={saveAndAudit(submit, { mayAudit: mayAuditCount() })}
          />
        }
      />
    </>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/stock-taking/order',
  component: CountedOrder,
  options: { title: $t({ defaultMessage: '盘点清单' }), headerRight: () => <OrderOperators /> },
});
