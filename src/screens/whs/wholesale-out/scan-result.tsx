import { HeaderOrder } from '#/components/header/HeaderOrder';
import { Toast } from '#/components/overlay/Toast';
import { scanItem } from '#/devices/scanner/scanItem';
import { useDocumentState } from '#/documents/documentStore';
import { keepChange } from '#/documents/keepChange';
import { ScanEntry } from '#/documents/ScanEntry';
import type { LineChange } from '#/services/documents/lineRules';
import { quantityIn } from '#/services/documents/quantityText';
import { navigate } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { quotient, round } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { leftFor } from '#/trade/wholesale/quantityByGoods';
import { ScannedMoney, ScannedPrice } from '#/trade/wholesale/ScannedPrice';
import {
  EDIT_SALE_PRICE,
  removeSaleLine,
  SALE_PRICE,
  type Sale,
  saveSaleLine,
  useSale,
  useSaleOrder,
} from '#/trade/wholesale/sale/sale';
import { wholesaleOutSlice } from '#/trade/wholesale/sale/saleDraft';
import { findSaleGoods, newSaleLine, withChosenLot } from '#/trade/wholesale/sale/saleGoods';
import { changeSold, soldLines, typedQuantity, unscanned } from '#/trade/wholesale/sale/saleLines';
import { isOnlyFree, scannedWholesaleLine, type WholesaleGoods } from '#/trade/wholesale/wholesaleLines';
import { adjustedTo } from '#/trade/wholesale/wholesaleQuantityRules';

/**
 * Adds one use unit of the goods, also beyond the ordered quantity. A saved sale only accepts goods that it already
 * has.
 */
async function addScanned(sale: Sale, goods: WholesaleGoods, itemBarcode: string): Promise<void> {
  const { orderFid, details } = sale.get().order;
  const known = scannedWholesaleLine(details, goods, itemBarcode);
  if (orderFid && !known) {
    throw new Error($t({ defaultMessage: '商品{name}不在批发清单中' }, { name: goods.itemName }));
  }
  const line = await withChosenLot(sale, known ? { ...known, itemBarcode } : newSaleLine(goods));
  if (!line) return;
  const { line: more, problem } = changeSold(line, isOnlyFree(line) ? {} : { more: 1 });
  if (problem) throw new Error(problem);
  const { isUnscanned, ...scanedItem } = more;
  sale.dispatch(wholesaleOutSlice.actions.setState({ scanedItem }));
  saveSaleLine(sale, scanedItem);
}

/** Sells goods by scanning them one after the other. */
function SaleScan() {
  const sale = useSale();
  const order = useSaleOrder(sale);
  const { details } = order;
  const wholesaleQty = useDocumentState(sale, (state) => state.wholesaleQty);
  const scanned = useDocumentState(sale, ({ scanedItem }) => scanedItem?.orderDetailNum);
  const setting = useSession((state) => state.setting);
  const line = details.find(({ orderDetailNum }) => orderDetailNum === scanned);
  const ordered = line && wholesaleQty[line.itemNum];

  // The rest of an order may have endless decimals in the unit of a lot.
  const shownQty = line && round(line.itemUseQty, 3, 'halfUp');
  const changeQuantity = (wanted: number) => {
    if (!line || wanted === shownQty) return;
    const { quantity, message } = typedQuantity(wanted, line, leftFor(line, details, wholesaleQty), setting);
    if (message) Toast.fail(message);
    else if (round(quantity, 3) !== wanted) Toast.info(adjustedTo(quantity, line.itemUseUnit));
    if (quantity === line.itemUseQty) return;
    if (quantity > 0) keepChange(changeSold(line, { useQty: quantity }), (counted) => saveSaleLine(sale, counted));
    else if (ordered) {
      // The line can be scanned again if the wholesale order still has goods left.
      saveSaleLine(sale, unscanned(line));
      sale.dispatch(wholesaleOutSlice.actions.setState({ scanedItem: undefined }));
    } else removeSaleLine(sale, line);
  };

  const seesPrices = may(SALE_PRICE);
  const priced = {
    line,
    buyer: order,
    mayEdit: may(EDIT_SALE_PRICE),
    onChange: (typed: LineChange) => saveSaleLine(sale, changeSold(line!, typed).line),
  };

  return (
    <ScanEntry
      line={line && { ...line, itemUseQty: shownQty! }}
      facts={[
        [
          $t({ defaultMessage: '订货数量' }),
          !!ordered && quantityIn(quotient(ordered, line.itemUseRate), line.itemUseUnit),
        ],
      ]}
      quantityTitle={$t({ defaultMessage: '销售数量' })}
      onChangeQuantity={changeQuantity}
      price={seesPrices && <ScannedPrice {...priced} />}
      below={seesPrices && <ScannedMoney {...priced} />}
      onScan={(code) => scanItem(findSaleGoods(sale.get().order, code), (goods) => addScanned(sale, goods, code), code)}
    />
  );
}

function OpenSale() {
  const { details } = useSaleOrder(useSale());
  return (
    <HeaderOrder amount={soldLines(details).length} onPress={() => navigate('whs/wholesale-out/order', THE_DRAFT)} />
  );
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale-out/scan-result',
  component: SaleScan,
  options: { title: $t({ defaultMessage: '批发销售' }), headerRight: () => <OpenSale /> },
});
