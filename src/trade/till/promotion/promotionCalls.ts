import { isGone, once } from '#/documents/takeOnce';
import { lineKey } from '#/services/documents/lineKey';
import { askEach } from '#/services/http/askEach';
import { backOffice } from '#/services/http/calls';
import { eitherRight, type Right } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { variantNum } from '#/trade/till/posVariant';
import type { PromotedGoods, Promotion, PromotionState, WireRecord } from '#/trade/till/promotion/promotion';
import { type Wire, wireName } from '#/trade/till/promotion/promotionWire';

interface Stop {
  no: string;
  goods: PromotedGoods;
}

export type PromotionRight = '编辑' | '审核' | '作废' | '删除';
export const promotionRight = (kind: string, right: PromotionRight): Right =>
  eitherRight(kind + right, `促销管理-促销活动-${kind}-${right}`);

/** Returns the calls of one kind of promotion. `toPromotion` converts records of the back office. */
export function promotionCalls<Order extends Promotion>(
  { name, object, wire }: { name: string; object: string; wire: Wire },
  toPromotion: (record: WireRecord) => Order,
) {
  const retail = backOffice(`/vireon-retail/quorix.retail.business.${object}.`, 'result');
  const number = wireName(wire, 'no');
  const write = (no: string) => ({ [number]: no });
  const step = (verb: string, right: PromotionRight) =>
    retail.post<WireRecord | undefined, string>(verb, { write, right: promotionRight(name, right) });

  const readRecord = retail.get<WireRecord | undefined, string>('read', { write });
  const read = async (no: string): Promise<Order> => {
    const record = await readRecord(no);
    if (!record) throw new Error($t({ defaultMessage: '未查询到促销单{no}' }, { no }));
    return toPromotion(record);
  };
  const page = retail.postList<WireRecord, WireRecord>('page');
  const is = (state: PromotionState) => async (no: string) => (await read(no)).state === state;

  return {
    read,
    find: async (query: WireRecord): Promise<Order[]> => (await page(query)).map(toPromotion),
    save: retail.post<string | number, WireRecord>('save', { right: promotionRight(name, '编辑') }),
    audit: once(step('audit', '审核'), is('AUDITED')),
    cancel: once(step('cancel', '作废'), is('CANCELED')),
    remove: once(step('delete', '删除'), isGone(readRecord)),
    cancelAll: once(
      retail.post<WireRecord | undefined, readonly string[]>('cancelbatch', {
        right: promotionRight(name, '作废'),
        write: (numbers) => ({ [`${number}s`]: numbers }),
      }),
      async (numbers) => (await askEach(numbers, is('CANCELED'))).every(Boolean),
    ),
    /** Stops one line of an audited promotion. */
    stopLine: once(
      retail.post<WireRecord | undefined, Stop>(`cancel${object}detail`, {
        right: promotionRight(name, '作废'),
        write: ({ no, goods }) => ({ ...write(no), ...variantNum(goods) }),
      }),
      async ({ no, goods }) =>
        (await read(no)).details.some((line) => lineKey(line.posVariant) === lineKey(goods) && !!line.cancel),
    ),
  };
}
