import { useMemo } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { useUnitsByGoods } from '#/components/hooks/useUnitsByGoods';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { LotPicker } from '#/components/picker/LotPicker';
import { LineEditor } from '#/documents/LineEditor';
import { LineMemo } from '#/documents/LineMemo';
import { giftField, lineFields, unitChoice } from '#/documents/lineFields';
import { useLineEdit } from '#/services/documents/useLineEdit';
import type { LotRecord } from '#/services/goods/records';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { isSupermarket } from '#/services/session/productLine';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { isPriceAllowed } from '#/trade/wholesale/lowestPrice';
import { pricedForClient } from '#/trade/wholesale/pricedForClient';
import { SoldGoods } from '#/trade/wholesale/sale/SoldGoods';
import {
  EDIT_SALE_PRICE,
  mayEditSale,
  SALE_PRICE,
  type Sale,
  saveSaleLine,
  useSale,
  useSaleOrder,
} from '#/trade/wholesale/sale/sale';
import { saleNeedsLot } from '#/trade/wholesale/sale/saleGoods';
import { fromLot, lotFor, promotionProblem, sameLot, soldAs } from '#/trade/wholesale/sale/saleLines';
import { goodsOfLines } from '#/trade/wholesale/wholesaleGoodsService';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { getSalePolicyStatus } from '#/trade/wholesale/wholesalePrices';

/** The parameters of the editor. */
export interface SaleLineParams {
  doc: string | undefined;
  item: WholesaleLine;
  /** Read again if absent. */
  goods?: WholesaleGoods;
}

/** The details of a line of a sale. */
function SaleLine({
  navigation,
  route,
  sale,
  goods,
}: ScreenProps<SaleLineParams> & { sale: Sale; goods: WholesaleGoods }) {
  const { item } = route.params;
  // A new line starts with the price of its promotion. A stored one keeps its price.
  const opened = useMemo(() => (item.itemUseQty ? item : getSalePolicyStatus(item)), [item]);
  const order = useSaleOrder(sale);
  const setting = useSession((state) => state.setting);
  const isEditable = mayEditSale(order);
  const isLotLine = saleNeedsLot(sale, goods);
  // A sale of an order keeps the ordered quantity in base units, whatever lot or unit is chosen.
  const isSettled = !!order.wholesaleBookFid;
  const {
    line,
    setLine,
    change,
    problem: quantityProblem,
  } = useLineEdit(opened, soldAs({ goods, isLotLine, isSettled }));

  const units = useUnitsByGoods(goods, {
    itemNum: line.itemNum,
    itemLotNumber: line.itemLotNumber,
    enableAssistUnit: setting.enableAssistUnit,
    isLotItem: isLotLine,
    storehouseNum: order.storehouseNum,
  });
  const offered =
    opened.itemGradeNum && isSupermarket() ? [{ label: opened.itemUseUnit, value: opened.itemUseRate }] : units;

  const chooseLot = async (chosen: LotRecord) => {
    const lot = await pricedForClient(sale, chosen);
    if (lot) change.lot(lotFor(line, lot), fromLot(lot));
  };
  const { run: confirmLine } = useRequest(async () => {
    const isTyped = line.hasOwnPrice && line.itemPrice !== opened.itemPrice;
    if (isTyped && !(await isPriceAllowed(line, order, change.price))) return;
    if (isLotLine && !line.itemLotNumber) return Modal.error($t({ defaultMessage: '请选择批次' }));
    if (isLotLine && sameLot(order.details, line)) return Modal.error($t({ defaultMessage: '批次已存在' }));
    const problem = quantityProblem ?? promotionProblem(line, opened);
    if (problem) return Modal.error(problem);
    saveSaleLine(sale, line);
    navigation.goBack();
  });

  const [useQty, usePrice, qty, ...prices] = lineFields(line, change, {
    quantityTitle: $t({ defaultMessage: '销售数量' }),
    unit: unitChoice(line, change, offered, isEditable),
    hidden: !may(SALE_PRICE),
    pricesEditable: isEditable && may(EDIT_SALE_PRICE),
  });
  return (
    <LineEditor
      head={<SoldGoods sale={sale} line={line} goods={goods} />}
      fields={[
        { ...useQty, editable: isEditable },
        usePrice,
        { ...qty, editable: isEditable },
        ...prices,
        giftField(line, change, offered, isEditable),
      ]}
      entered={line}
      onConfirm={isEditable ? () => confirmLine() : undefined}
    >
      {isLotLine && isEditable && (
        <LotPicker
          value={line.itemLotNumber}
          itemNum={line.itemNum}
          storehouseNum={order.storehouseNum}
          onChangeItem={(lot) => void chooseLot(lot)}
        />
      )}
      {!!line.itemLotNumber && !(isLotLine && isEditable) && (
        <ListItem title={$t({ defaultMessage: '批次号' })} extra={line.itemLotNumber} />
      )}
      <LineMemo line={line} editable={isEditable} onChange={setLine} />
    </LineEditor>
  );
}

async function readGoods(sale: Sale, line: WholesaleLine): Promise<WholesaleGoods> {
  const { clientFid, storehouseNum, branchNum } = sale.get().order;
  const asked = { clientFid, storehouseNum, branchNum, filterType: '批发销售' };
  const [goods] = await goodsOfLines([line], { ...asked, queryInventory: true, queryCategoryParam: true });
  if (!goods) throw new Error($t({ defaultMessage: '未查询到相关商品，请稍后再试' }));
  return goods;
}

/** The editor for a line of a sale, used by several routes. */
export function SaleLineScreen(props: ScreenProps<SaleLineParams>) {
  const sale = useSale();
  const { item, goods } = props.route.params;
  const found = useLoad(async () => goods ?? readGoods(sale, item), [sale, item, goods]);
  return <Loaded from={found}>{(loaded) => <SaleLine {...props} sale={sale} goods={loaded} />}</Loaded>;
}
