import { useState } from 'react';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { GoodsView } from '#/components/goods/GoodsView';
import { useGoodsLayout } from '#/components/hooks/useGoodsLayout';
import { useLoad } from '#/components/hooks/useLoad';
import { ListItem } from '#/components/list/ListItem';
import { Loaded } from '#/components/page/Loaded';
import { LineEditor } from '#/documents/LineEditor';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenNavigation, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { isForHeadOffice, shownBranch } from '#/trade/till/priceAdjustment/adjustableGoods';
import { mayChangeLevel } from '#/trade/till/priceAdjustment/adjustableLevels';
import { CostTabs } from '#/trade/till/priceAdjustment/CostTabs';
import { expectedMargin, readCosts } from '#/trade/till/priceAdjustment/costFigures';
import type { PriceAdjustmentLine } from '#/trade/till/priceAdjustment/priceAdjustment';
import {
  keepTillPriceLine,
  type TillPriceAdjustment,
  useTillPriceOrder,
  useTillPrices,
} from '#/trade/till/priceAdjustment/priceAdjustmentKind';
import { LEVEL_FIELDS, levelNames } from '#/trade/till/priceAdjustment/priceLevels';
import { withTypedPrice } from '#/trade/till/priceAdjustment/priceLines';
import { priceProblem } from '#/trade/till/priceAdjustment/priceRules';

export interface Params {
  item: PriceAdjustmentLine;
  doc: string | undefined;
}

/** Edits the new prices of one product, beside the current ones. */
function PriceLine({ navigation, route }: ScreenProps<Params>) {
  const { item } = route.params;
  const adjustment = useTillPrices();
  const found = useLoad(() => readCosts(item, shownBranch(adjustment.get())));
  return (
    <Loaded from={found}>
      {(known) => <Prices navigation={navigation} adjustment={adjustment} item={item} known={known} />}
    </Loaded>
  );
}

interface PricesProps {
  navigation: ScreenNavigation;
  adjustment: TillPriceAdjustment;
  item: PriceAdjustmentLine;
  known: Awaited<ReturnType<typeof readCosts>>;
}

function Prices({ navigation, adjustment, item, known: { lastInPrice, costs, bounds } }: PricesProps) {
  const order = useTillPriceOrder(adjustment);
  const { level, appliedBranches } = order;
  const [cost, setCost] = useState(0);
  const bounded = (line: PriceAdjustmentLine): PriceAdjustmentLine => ({ ...line, ...bounds });
  const [line, setLine, handBack] = useWorkingCopy(navigation, {
    value: item,
    check: (edited) => priceProblem(bounded(edited), { level, isForHeadOffice: isForHeadOffice(order) }),
    onChange: (edited) =>
      keepTillPriceLine(adjustment, {
        ...bounded(edited),
        lastInPrice,
        oriMinPrice: bounds.itemMinPrice,
        oriMaxPrice: bounds.itemMaxPrice,
      }),
  });
  const facts = useGoodsLayout('adjustPrice', item as Parameters<typeof useGoodsLayout>[1]);

  return (
    <LineEditor
      head={
        <>
          <GoodsView
            itemName={item.itemName}
            itemSpec={facts}
            posImageDTOS={item.posImageDTOS}
            bordered={false}
            extra={[$t({ defaultMessage: '基本单位：{itemUnit}' }, { itemUnit: item.itemUnit })]}
          />
          {appliedBranches.length > 1 && (
            <ListItem
              arrow
              title={$t({ defaultMessage: '其他门店售价' })}
              onPress={() => navigate('retail/pos-price-adjustment/branch-prices', { item, branches: appliedBranches })}
            />
          )}
          {costs && <CostTabs costs={costs} active={cost} onChange={setCost} />}
        </>
      }
      fields={level.map((each) => {
        const [field] = LEVEL_FIELDS[each];
        const price = line[field] ?? 0;
        const isLimit = each === 'MIN' || each === 'MAX';
        const change = (typed?: number) => setLine((held) => withTypedPrice(held, each, typed));
        return {
          title: levelNames()[each],
          value: isLimit ? price : line[field],
          // A limit of 0 is no limit, while a price of 0 is valid.
          required: !isLimit,
          onChange: change,
          onClear: () => change(),
          precision: 2,
          editable: mayChangeLevel(each),
          note: costs && $t({ defaultMessage: '预计毛利率：{margin}' }, { margin: expectedMargin(price, costs[cost]) }),
        };
      })}
      entered={line}
      onConfirm={handBack}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-price-adjustment/detail',
  component: PriceLine,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
