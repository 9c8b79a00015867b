import { quantityIn } from '#/services/documents/quantityText';
import type { PosItemParam } from '#/services/goods/goodsInfo';
import { perUnit, unitPriceText } from '#/services/numbers/unitPriceText';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { itemTypes } from '#/services/text/sharedEnums';
import { inWords } from '#/services/text/storedWords';
import {
  type FactGroup,
  factSheet,
  type MaybeFact,
  priceFacts,
  recordStateFacts,
  unitFact,
} from '#/trade/goods/factSheet';
import type { ShownGoods } from '#/trade/goods/record/goodsDraft';

const HIDDEN = '***';

/** Returns the facts of a product's master record, without empty ones. Prices require their right. */
export function goodsRecordFacts(item: ShownGoods, itemExtends: readonly PosItemParam[] = []): FactGroup[] {
  const priced = (price: number | undefined, right: string) =>
    price === undefined || price === null
      ? undefined
      : perUnit(`¥${may(right) ? unitPriceText(price) : HIDDEN}`, item.itemUnit);
  const retail = (price?: number) => priced(price, '商品档案零售价查询');
  const wholesale = (price?: number) => priced(price, '商品档案批发价查询');
  const unit = (name?: string, rate?: number) => unitFact(name, rate, item.itemUnit);

  return factSheet([
    [
      $t({ defaultMessage: '基本信息' }),
      [
        [$t({ defaultMessage: '商品代码' }), item.itemCode],
        [$t({ defaultMessage: '条码' }), item.itemBarcode],
        [$t({ defaultMessage: '速记码' }), item.itemPinyin],
        [$t({ defaultMessage: '规格' }), item.itemSpec],
        [$t({ defaultMessage: '产地' }), item.itemPlace],
        [$t({ defaultMessage: '类别' }), item.itemCategory],
        [$t({ defaultMessage: '部门' }), item.itemDepartment],
        [$t({ defaultMessage: '商品类型' }), itemTypes()[item.itemType ?? 0]],
        [$t({ defaultMessage: '经营方式' }), inWords(item.itemMethod)],
        [$t({ defaultMessage: '仓储位置' }), item.itemStorePlace],
        [$t({ defaultMessage: '有效天数' }), item.itemValidPeriod || undefined],
        [
          $t({ defaultMessage: '商品标签' }),
          item.itemLabelList
            ?.map(({ itemLabelName, paramName }) => itemLabelName || paramName)
            .join($t({ defaultMessage: '、' })),
        ],
        [
          $t({ defaultMessage: '要货模板' }),
          item.requestTemplates?.map(({ branchItemName }) => branchItemName).join($t({ defaultMessage: '、' })),
        ],
        ...itemExtends.map(({ id, itemExtendName }): MaybeFact => [itemExtendName, item.posItemMatrix?.[id]]),
      ],
    ],
    [
      $t({ defaultMessage: '价格' }),
      priceFacts({
        regular: retail(item.itemRegularPrice),
        level2: retail(item.itemLevel2Price),
        level3: retail(item.itemLevel3Price),
        level4: retail(item.itemLevel4Price),
        lowest: retail(item.itemMinPrice || undefined),
        highest: retail(item.itemMaxPrice || undefined),
        cost: priced(item.itemCostPrice, '商品档案进货价格查看'),
        transfer: priced(item.itemTransferPrice, '商品档案配送价查询'),
        wholesale: wholesale(item.itemWholesalePrice),
        wholesale2: wholesale(item.itemLevel2Wholesale),
        wholesale3: wholesale(item.itemLevel3Wholesale),
        wholesale4: wholesale(item.itemLevel4Wholesale),
      }),
    ],
    [
      $t({ defaultMessage: '单位' }),
      [
        [$t({ defaultMessage: '基本单位' }), item.itemUnit],
        [$t({ defaultMessage: '采购单位' }), unit(item.itemPurchaseUnit, item.itemPurchaseRate)],
        [$t({ defaultMessage: '配送单位' }), unit(item.itemTransferUnit, item.itemTransferRate)],
        [$t({ defaultMessage: '批发单位' }), unit(item.itemWholesaleUnit, item.itemWholesaleRate)],
        [$t({ defaultMessage: '库存单位' }), unit(item.itemInventoryUnit, item.itemInventoryRate)],
        [$t({ defaultMessage: '辅助单位' }), unit(item.itemAssistUnit, item.itemAssistRate)],
      ],
    ],
    [
      $t({ defaultMessage: '分级明细' }),
      (item.posItemGrades ?? []).map(
        ({ itemGradeName, itemGradeBarcode, itemGradeRegularPrice }): MaybeFact => [
          itemGradeName,
          [itemGradeBarcode, retail(itemGradeRegularPrice)].filter(Boolean).join('\n'),
        ],
      ),
    ],
    [
      $t({ defaultMessage: '组合明细' }),
      (item.posItemKits ?? []).map(
        ({ kitItemNum, posItem, posItemKitAmount }): MaybeFact => [
          posItem?.itemName ?? String(kitItemNum),
          quantityIn(posItemKitAmount, posItem?.itemUnit),
        ],
      ),
    ],
    [$t({ defaultMessage: '状态' }), recordStateFacts(item)],
  ]);
}
