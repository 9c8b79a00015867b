import { useRequest } from '#/components/hooks/useRequest';
import { CameraScanner } from '#/components/media/CameraScanner';
import { Scanner } from '#/devices/scanner/Scanner';
import { draftOf } from '#/documents/documentStore';
import { useOfferDraft } from '#/documents/unfinished';
import { continueReturn, openReturnGoodsEntry } from '#/screens/vio/return-order/openReturn';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { Preselect, type PreselectResult } from '#/trade/purchase/Preselect';
import { emptyReturn, purchaseBackSlice } from '#/trade/purchase/return/purchaseReturn';
import { splitInternalOrder } from '#/trade/purchase/return/returnService';

/** Reads the returns that are made from an application. */
async function readApplication(orderFid: string) {
  const orders = await splitInternalOrder(orderFid);
  if (!orders.length) throw new Error($t({ defaultMessage: '未查询到相关单据' }));
  return { orderFid, orders };
}

/** Begins a return without a receipt. The number of an application can also be scanned here. */
function ReturnPreselect() {
  const storehouseNum = useSession(({ preferences }) => preferences.storehouse.purchaseBack);
  const document = draftOf(purchaseBackSlice);
  const unfinished = { slice: purchaseBackSlice, goOn: () => continueReturn(document) };
  useOfferDraft(unfinished);

  const start = (header: PreselectResult) => {
    const order = { ...emptyReturn, ...header, orderCreator: getSession().user.userName };
    document.set({ order });
    openReturnGoodsEntry(document);
  };
  const { run } = useRequest(readApplication, { toast: $t({ defaultMessage: '加载中' }) });
  const scan = async (code: string) => {
    const found = await run(code);
    if (!found) return Scanner.error();
    void Scanner.success();
    navigate('vio/return-order/internal-apply-back', found);
  };

  return (
    <>
      <Scanner onSuccess={scan} />
      <Preselect defaultStorehouseNum={storehouseNum} onConfirm={start} unfinished={unfinished} />
    </>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/return-order/preselect',
  component: ReturnPreselect,
  options: { title: $t({ defaultMessage: '采购退货' }), headerRight: () => <CameraScanner /> },
});
