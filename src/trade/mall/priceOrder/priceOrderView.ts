import type { Fact, StateTag } from '#/documents/DocumentRow';
import { namesFact } from '#/documents/namesFact';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import { inWords } from '#/services/text/storedWords';
import { effectText, typeText } from '#/trade/mall/priceOrder/PriceOrderLine';
import {
  chosenKinds,
  type MallPriceOrder,
  type ProductVariantBranchOrderDetail,
} from '#/trade/mall/priceOrder/priceOrder';
import type { PriceOrderRow, ProductVariantBranchOrder } from '#/trade/mall/priceOrder/priceOrderService';

/** Lines of an order whose name, barcode or code holds the text. */
export const findPriceLines = <Line extends ProductVariantBranchOrderDetail>(lines: Line[], text: string): Line[] =>
  lines.filter(({ product_name, barcode, code }) => mentions(text, product_name, barcode, code));

type Shown = Pick<MallPriceOrder, 'type' | 'effective_type' | 'scopes'> &
  Partial<Pick<ProductVariantBranchOrder, 'id' | 'effective_time' | 'effective_state' | 'memo'>>;

/** The facts of an order, saved or not. */
export const priceOrderFacts = (order: Shown, shops: readonly string[]): (Fact | false)[] => {
  const { id, type, effective_type, effective_time = '', effective_state, memo } = order;
  const changes = chosenKinds(order);
  return [
    !!id && [$t({ defaultMessage: '单据号' }), id],
    [$t({ defaultMessage: '调价类型' }), typeText(type)],
    changes.length > 0 && [
      $t({ defaultMessage: '调整内容' }),
      changes.map(({ title }) => title).join($t({ defaultMessage: '、' })),
    ],
    [$t({ defaultMessage: '生效类型' }), effectText(effective_type)],
    effective_type === 'DELAY' && [$t({ defaultMessage: '生效时间' }), effective_time],
    !!effective_state && [$t({ defaultMessage: '生效状态' }), inWords(effective_state)],
    namesFact($t({ defaultMessage: '应用门店' }), shops.join($t({ defaultMessage: '，' }))),
    !!memo && [$t({ defaultMessage: '备注' }), memo],
  ];
};

/** The mall's texts for the states, by which the app compares them. */
export const IN_FORCE = '已生效';
const PENDING = '未生效';

export const priceOrderTag = ({ effective_state, canceled_at }: PriceOrderRow): StateTag | undefined => {
  if (canceled_at) return { type: 'error', text: $t({ defaultMessage: '已中止' }) };
  if (effective_state === IN_FORCE) return { type: 'process', text: $t({ defaultMessage: '已生效' }) };
  return effective_state === PENDING ? { type: 'warning', text: $t({ defaultMessage: '未生效' }) } : undefined;
};
