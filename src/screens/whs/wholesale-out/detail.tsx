import { useState } from 'react';
import { GoodsView } from '#/components/goods/GoodsView';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { InputItem } from '#/components/input/InputItem';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { DropDown } from '#/components/picker/DropDown';
import { LotPicker } from '#/components/picker/LotPicker';
import { LineEditor } from '#/documents/LineEditor';
import { lineFields } from '#/documents/lineFields';
import { isLotItem } from '#/services/goods/isLotItem';
import { unitsOf } from '#/services/goods/units';
import { useLineEdit } from '#/services/goods/useItemState';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { quotient, round } from '#/services/numbers/round';
import { authUser } from '#/services/rules/authority';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { isPriceAllowed } from '#/trade/wholesale/lowestPrice';
import {
  getSalePolicyStatus,
  type WholesaleGoods,
  type WholesaleLine,
  withMoney,
} from '#/trade/wholesale/wholesaleLines';
import { getLotWholesalePrice, searchItems } from '#/trade/wholesale/wholesaleService';
import {
  EDIT_SALE_PRICE,
  mayEditSale,
  SALE_PRICE,
  type Sale,
  saveSaleLine,
  useSale,
  useSaleOrder,
} from '#/trade/wholesaleOut/sale';
import { saleScope } from '#/trade/wholesaleOut/saleGoods';
import { inLot, promotionProblem, sameLot } from '#/trade/wholesaleOut/saleLines';

export interface Params {
  item: WholesaleLine;
  /** Read anew unless given. */
  goods?: WholesaleGoods;
}

interface Props extends ScreenProps<Params> {
  sale: Sale;
  goods: WholesaleGoods;
}

/** One line of a sale in full. */
function SaleLine({ navigation, route, sale, goods }: Props) {
  const opened = route.params.item;
  const order = useSaleOrder(sale);
  const { setting, user } = useSession((state) => state);
  const isEditable = mayEditSale(order, user);
  const isLotLine = isLotItem({ itemCostMode: goods.itemCostMode, branchNum: order.branchNum });
  const { line: edited, setLine, change } = useLineEdit(opened, { kind: 'wholesale', goods, isLotLine });
  const [stock, setStock] = useState(isLotLine ? undefined : goods.itemInventoryQty);
  const hasNewPrice = edited.itemPrice !== opened.itemPrice && edited.itemLotNumber === opened.itemLotNumber;
  // A price that somebody has typed stays. Any other one follows the promotion.
  const line = getSalePolicyStatus({ ...edited, hasOwnPrice: edited.hasOwnPrice || hasNewPrice });
  const units = unitsOf(goods, { enableAssistUnit: setting.enableAssistUnit });
  const unitNames = units.map(({ label }) => ({ label, value: label }));

  const { run: confirmLine } = useRequest(async () => {
    if (hasNewPrice && !(await isPriceAllowed(line, order, change.price))) return;
    if (isLotLine && !line.itemLotNumber) return Modal.error($t({ defaultMessage: '请选择批次' }));
    if (isLotLine && sameLot(order.details, line)) return Modal.error($t({ defaultMessage: '批次已存在' }));
    const problem = promotionProblem(line);
    if (problem) return Modal.error(problem);
    saveSaleLine(sale, withMoney(line));
    navigation.goBack();
  });

  return (
    <LineEditor
      head={
        <GoodsView
          itemName={line.itemName}
          itemSpec={line.itemSpec ?? ''}
          posImageDTOS={goods.posImageDTOS}
          bordered={false}
          extra={[
            $t({ defaultMessage: '条码：{barcode}' }, { barcode: line.itemBarcode ?? '' }),
            stock !== undefined &&
              $t(
                { defaultMessage: '库存：{stock}' },
                { stock: `${round(quotient(stock, line.itemUseRate || 1), 3, 'halfUp')}${line.itemUseUnit}` },
              ),
          ]}
        />
      }
      fields={[
        ...lineFields(line, change, {
          quantityTitle: $t({ defaultMessage: '销售数量' }),
          unit: <DropDown value={line.itemUseUnit} data={unitNames} onChange={([name]) => change.unit(name!, units)} />,
          hidden: !authUser(user.privileges, SALE_PRICE),
          pricesEditable: isEditable && authUser(user.privileges, EDIT_SALE_PRICE),
        }),
        {
          title: $t({ defaultMessage: '赠品数量' }),
          value: line.itemPresentUseQty ?? 0,
          onChange: change.presentUseQty,
          extra: (
            <DropDown
              value={line.itemPresentUnit || line.itemUseUnit}
              data={unitNames}
              onChange={([name]) => change.presentUnit(name!, units)}
            />
          ),
        },
      ]}
      onConfirm={isEditable ? () => void confirmLine() : undefined}
    >
      {isLotLine && (
        <LotPicker
          value={line.itemLotNumber}
          itemNum={line.itemNum}
          storehouseNum={order.storehouseNum}
          onChangeItem={async (chosen) => {
            const lot = await getLotWholesalePrice(chosen, order);
            setStock(lot.lotAmount);
            setLine(inLot(edited, lot));
          }}
        />
      )}
      <InputItem
        title={$t({ defaultMessage: '备注' })}
        value={line.itemMemo ?? ''}
        editable={isEditable}
        onChangeText={(itemMemo) => setLine({ ...edited, itemMemo })}
      />
    </LineEditor>
  );
}

async function readGoods(sale: Sale, { itemNum }: WholesaleLine): Promise<WholesaleGoods> {
  const [goods] = await searchItems(' ', 1, 1, {
    ...saleScope(sale.get().order, { enableOnlineWholesale: false, filterNoStock: false }),
    queryCategoryParam: true,
    itemNumString: String(itemNum),
  });
  if (!goods) throw new Error($t({ defaultMessage: '未查询到相关商品，请稍后再试' }));
  return goods;
}

function SaleLineScreen(props: ScreenProps<Params>) {
  const sale = useSale();
  const { item, goods } = props.route.params;
  const found = useLoad(async () => goods ?? readGoods(sale, item), [sale, item, goods]);
  return <Loaded from={found}>{(loaded) => <SaleLine {...props} sale={sale} goods={loaded} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale-out/detail',
  component: SaleLineScreen,
  options: { title: $t({ defaultMessage: '商品详情' }) },
});
