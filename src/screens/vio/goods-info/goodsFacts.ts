import type { Fact } from '#/documents/DocumentRow';
import type { PosItemParam } from '#/services/goods/goodsInfo';
import { authUser } from '#/services/rights/authority';
import { $t } from '#/services/text/intl';
import { itemTypes } from '#/services/text/sharedEnums';
import type { ShownGoods } from '#/trade/goods/record/goodsDraft';

export interface FactGroup {
  title: string;
  facts: Fact[];
}

const HIDDEN = '***';

const yesOrNo = (value: unknown): string => (value ? $t({ defaultMessage: '是' }) : $t({ defaultMessage: '否' }));

/** The master record of a product in words. What it doesn't hold is left out; prices need their right. */
export function goodsRecordFacts(
  item: ShownGoods,
  privileges: readonly string[],
  itemExtends: readonly PosItemParam[] = [],
): FactGroup[] {
  const priced = (price: number | undefined, right: string) =>
    price === undefined || price === null
      ? undefined
      : `¥${authUser(privileges, right) ? price : HIDDEN}/${item.itemUnit}`;
  const retail = (price?: number) => priced(price, '商品档案零售价查询');
  const wholesale = (price?: number) => priced(price, '商品档案批发价查询');
  const unit = (name?: string, rate?: number) =>
    name && (name === item.itemUnit ? name : `${name} = ${rate ?? 1}${item.itemUnit}`);

  const groups: [title: string, facts: [label: string, value: string | number | undefined][]][] = [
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
        [$t({ defaultMessage: '经营方式' }), item.itemMethod],
        [$t({ defaultMessage: '仓储位置' }), item.itemStorePlace],
        [$t({ defaultMessage: '有效天数' }), item.itemValidPeriod || undefined],
        [
          $t({ defaultMessage: '商品标签' }),
          item.itemLabelList?.map(({ itemLabelName, paramName }) => itemLabelName || paramName).join('、'),
        ],
        [
          $t({ defaultMessage: '要货模板' }),
          item.requestTemplates?.map(({ branchItemName }) => branchItemName).join('、'),
        ],
        ...itemExtends.map(({ id, itemExtendName }): [string, string | undefined] => [
          itemExtendName,
          item.posItemMatrix?.[id],
        ]),
      ],
    ],
    [
      $t({ defaultMessage: '价格' }),
      [
        [$t({ defaultMessage: '标准售价' }), retail(item.itemRegularPrice)],
        [$t({ defaultMessage: '售价2' }), retail(item.itemLevel2Price)],
        [$t({ defaultMessage: '售价3' }), retail(item.itemLevel3Price)],
        [$t({ defaultMessage: '售价4' }), retail(item.itemLevel4Price)],
        [$t({ defaultMessage: '最低售价' }), retail(item.itemMinPrice || undefined)],
        [$t({ defaultMessage: '最高售价' }), retail(item.itemMaxPrice || undefined)],
        [$t({ defaultMessage: '进货价' }), priced(item.itemCostPrice, '商品档案进货价格查看')],
        [$t({ defaultMessage: '配送价' }), priced(item.itemTransferPrice, '商品档案配送价查询')],
        [$t({ defaultMessage: '批发价' }), wholesale(item.itemWholesalePrice)],
        [$t({ defaultMessage: '批发价2' }), wholesale(item.itemLevel2Wholesale)],
        [$t({ defaultMessage: '批发价3' }), wholesale(item.itemLevel3Wholesale)],
        [$t({ defaultMessage: '批发价4' }), wholesale(item.itemLevel4Wholesale)],
      ],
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
      (item.posItemGrades ?? []).map(({ itemGradeName, itemGradeBarcode, itemGradeRegularPrice }) => [
        itemGradeName,
        [itemGradeBarcode, retail(itemGradeRegularPrice)].filter(Boolean).join('\n'),
      ]),
    ],
    [
      $t({ defaultMessage: '组合明细' }),
      (item.posItemKits ?? []).map(({ kitItemNum, posItem, posItemKitAmount }) => [
        posItem?.itemName ?? String(kitItemNum),
        `${posItemKitAmount ?? 0}${posItem?.itemUnit ?? ''}`,
      ]),
    ],
    [
      $t({ defaultMessage: '状态' }),
      [
        [$t({ defaultMessage: '是否停售' }), yesOrNo(item.itemSaleCeaseFlag)],
        [$t({ defaultMessage: '是否停购' }), yesOrNo(item.itemStockCeaseFlag)],
        [$t({ defaultMessage: '是否休眠' }), yesOrNo(item.itemStatus)],
        [$t({ defaultMessage: '是否称重' }), yesOrNo(item.itemWeightFlag)],
        [$t({ defaultMessage: '是否议价' }), yesOrNo(item.itemPosChangePriceFlag)],
        [$t({ defaultMessage: '是否积分' }), yesOrNo(item.itemPointActived)],
        [$t({ defaultMessage: '是否折扣' }), yesOrNo(item.itemDiscounted)],
      ],
    ],
  ];
  return groups
    .map(([title, facts]) => ({
      title,
      facts: facts.filter((fact): fact is [string, string | number] => fact[1] !== undefined && fact[1] !== ''),
    }))
    .filter(({ facts }) => facts.length > 0);
}
