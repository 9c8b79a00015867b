import { useState } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { useUnitsByGoods } from '#/components/hooks/useUnitsByGoods';
import { InputItem } from '#/components/input/InputItem';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { DropDown } from '#/components/picker/DropDown';
import { GoodsHead } from '#/documents/GoodsHead';
import { LineEditor } from '#/documents/LineEditor';
import { orderTerms } from '#/documents/OrderTerms';
import { quantityIn } from '#/services/documents/quantityText';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type Cart, isLine } from '#/trade/requisition/cart';
import { centreStockText } from '#/trade/requisition/centreStockText';
import { readRequestGoods } from '#/trade/requisition/goodsQuery';
import { askForKit } from '#/trade/requisition/KitPopup';
import { requestedKitOf } from '#/trade/requisition/kits';
import { pricedLine, requestLineInUnit } from '#/trade/requisition/lineEdit';
import { atRequestPolicyPrice } from '#/trade/requisition/policyPrices';
import { RequestLinePrice } from '#/trade/requisition/RequestLinePrice';
import { getItemReport } from '#/trade/requisition/requestGoodsService';
import { presentOf, type RequestGoods, type RequestOrderLine } from '#/trade/requisition/requestLine';
import { allowedCount, FORCED } from '#/trade/requisition/requestQuantity';
import { quantityRules, type Requisition, requestPrice } from '#/trade/requisition/requisition';

interface Props {
  requisition: Requisition;
  value: RequestOrderLine;
  editable?: boolean;
  /** Receives the changed lines: that of the goods first, then the others of its kit. */
  onChange: (lines: RequestOrderLine[]) => void;
}

async function readGoods(itemNum: number, cart: Cart) {
  const { setting } = getSession();
  const [goods, reportUrl] = await Promise.all([
    readRequestGoods(itemNum, cart, {
      ...(!setting.inItemNoCheckCenterInventory && { queryCategoryParam: true }),
      ...(setting.requestAssembleItem && { queryKit: true }),
      queryRequestOnlineQty: true,
      queryAfloatQty: true,
    }),
    getItemReport({ item_num: itemNum }).catch(() => ''),
  ]);
  return { goods, reportUrl };
}

function Editor({ requisition, value, editable = true, onChange, goods, reportUrl }: Props & LoadedGoods) {
  const [line, setLine] = useState<RequestOrderLine>({
    ...value,
    requestOverCenterInventoryQty: value.requestOverCenterInventoryQty || goods.requestOverCenterInventoryQty,
  });
  const cart = requisition.get();
  /** The quantity in the cart. It is 0 for a scanned product, which opens with a proposed quantity. */
  const [held] = useState(() => cart.details.find(isLine(value))?.count ?? 0);
  /**
   * The typed quantity. Its limits are only checked when typing ends. A proposed quantity is checked in the same way.
   */
  const [typed, setTyped] = useState(value.count === held ? undefined : value.count);
  const setting = useSession((state) => state.setting);
  const units = useUnitsByGoods(goods, {
    enableAssistUnit: setting.enableAssistUnit,
    requestOrderNotAllowBasicUnit: setting.requestOrderNotAllowBasicUnit,
  });
  /** Returns the line with the typed quantity, or nothing when the limits have changed or refused it. */
  const settle = (): RequestOrderLine | undefined => {
    if (typed === undefined) return line;
    setTyped(undefined);
    const allowed = allowedCount(line, typed, 'input', quantityRules(cart, line));
    if (typeof allowed === 'string') return void Modal.error(allowed);
    const changed = pricedLine({ ...line, count: allowed.count }, cart);
    setLine(changed);
    if (allowed.notice) return void Modal.error(allowed.notice);
    return changed;
  };
  /**
   * The line before and after its unit was changed. Another unit starts from the line before, as the quantity may have
   * been raised to the least one of the last unit: 1 box to 40 pieces, which must not become 40 boxes.
   */
  const [packed, setPacked] = useState({ from: line, to: line });
  const changeUnit = (name: string | undefined) => {
    const unit = units.find(({ label }) => label === name);
    const settled = unit && settle();
    if (!settled) return;
    const from = settled.count === packed.to.count ? { ...packed.from, notes: settled.notes } : settled;
    const to = requestLineInUnit(from, unit, cart);
    if (typeof to === 'string') return Modal.error(to);
    setPacked({ from, to });
    setLine(to);
  };
  const { run: confirm } = useRequest(
    async (changed: RequestOrderLine) => {
      const { itemNum, count, notes } = changed;
      const kit = count !== held && (await requestedKitOf(goods, cart));
      if (!kit) return [changed];
      const parts = await askForKit({ requisition, kit, line: changed });
      return parts?.map((part) => (part.itemNum === itemNum ? { ...part, notes } : part));
    },
    { onSuccess: (lines) => lines && onChange(lines) },
  );
  const finish = () => {
    const changed = settle();
    if (!changed) return undefined;
    // A new price is stored in its rounded form, even if the user has restored the old unit and quantity.
    const isPricedAnew = changed.itemPrice !== value.itemPrice;
    return confirm(isPricedAnew ? atRequestPolicyPrice(changed, cart.policy, setting) : changed);
  };
  const present = presentOf(line);
  const inUnits = (stock: number) => quantityIn(stock, goods.itemUnit);
  const { itemInventoryQty: own, itemCenterInventoryQty: centre } = goods;
  const facts = [
    [$t({ defaultMessage: '门店库存' }), own !== undefined && inUnits(own)],
    [$t({ defaultMessage: '中心库存' }), centre !== undefined && centreStockText(centre, inUnits)],
  ] as const;
  return (
    <LineEditor
      head={
        <GoodsHead
          line={goods}
          barcode={goods.itemBarcode}
          extra={[
            ...facts.map(
              ([title, stock]) => stock && $t({ defaultMessage: '{label}：{value}' }, { label: title, value: stock }),
            ),
          ]}
        >
          <RequestLinePrice line={line} authority={requestPrice(cart)} />
        </GoodsHead>
      }
      fields={[
        {
          title: $t({ defaultMessage: '要货数量' }),
          value: typed ?? line.count,
          onChange: setTyped,
          onBlur: settle,
          required: true,
          editable,
          note:
            cart.requestOrderType === FORCED
              ? undefined
              : orderTerms({ multiple: line.dcmRequestMultiple, least: line.requestLowerLimit }),
          extra: (
            <DropDown
              disabled={!editable || setting.requestOrderNotAllowEditUnit}
              value={line.itemUseUnit}
              data={units.map(({ label }) => ({ label, value: label }))}
              onChange={([name]) => changeUnit(name)}
            />
          ),
        },
      ]}
      entered={{ ...line, count: typed ?? line.count }}
      onConfirm={editable ? finish : undefined}
    >
      {present && <ListItem title={$t({ defaultMessage: '赠品' })} extra={present} />}
      <InputItem
        title={$t({ defaultMessage: '备注' })}
        placeholder={$t({ defaultMessage: '填写备注' })}
        editable={editable}
        maxLength={100}
        value={line.notes}
        onChangeText={(notes) => setLine({ ...line, notes })}
      />
      {!!reportUrl && (
        <ListItem
          title={$t({ defaultMessage: '商品分析' })}
          arrow
          onPress={() => navigate('external-apps/index', { name: goods.itemName, url: reportUrl })}
        />
      )}
    </LineEditor>
  );
}

interface LoadedGoods {
  goods: RequestGoods;
  reportUrl: string;
}

/** The editor of a requisition's line. Changes are stored when the user confirms them. */
export function RequestLineEditor(props: Props) {
  const { requisition, value } = props;
  const found = useLoad(() => readGoods(value.itemNum, requisition.get()), [value.itemNum, requisition]);
  return <Loaded from={found}>{(loaded) => <Editor {...props} {...loaded} />}</Loaded>;
}
