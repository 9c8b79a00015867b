import { $t } from '#/services/text/intl';
import type { ItemBar, ProductEditorValues } from '#/trade/goods/company/companyGoods';

/** Returns the units for barcodes, without repeated names. */
export function barUnits(item: Partial<ProductEditorValues>): { unit: string; rate: number }[] {
  const rates = new Map<string, number>();
  const offered: [unit?: string, rate?: number][] = [
    [item.unit_name, 1],
    [item.item_purchase_unit, item.item_purchase_rate],
    [item.item_inventory_unit, item.item_inventory_rate],
    [item.item_transfer_unit, item.item_transfer_rate],
    [item.item_wholesale_unit, item.item_wholesale_rate],
  ];
  for (const [unit, rate = 1] of offered) if (unit && !rates.has(unit)) rates.set(unit, rate);
  return [...rates].map(([unit, rate]) => ({ unit, rate }));
}

const ratesIn = (item: Partial<ProductEditorValues>) => new Map(barUnits(item).map(({ unit, rate }) => [unit, rate]));

/** Returns the barcodes after a change of the units. They follow the rates of their units, unless another one was typed. */
export function withBarRates(
  before: ProductEditorValues,
  after: ProductEditorValues,
): Pick<ProductEditorValues, 'item_bars'> {
  const [was, is] = [ratesIn(before), ratesIn(after)];
  const item_bars = after.item_bars?.map((bar) => {
    const { item_bar_unit: unit = '', item_bar_rate: rate } = bar;
    return was.get(unit) === rate ? { ...bar, item_bar_rate: is.get(unit) ?? rate } : bar;
  });
  return { item_bars };
}

function lineProblem({ item_bar_code: code, item_bar_rate: rate }: ItemBar): string | undefined {
  if (!code) return $t({ defaultMessage: '请输入条码' });
  if (!/^[A-Za-z0-9-]+$/.test(code)) return $t({ defaultMessage: '条码只能输入数字、字母和-' });
  return rate > 0 ? undefined : $t({ defaultMessage: '换算率不正确' });
}

/** Returns the problem of the additional barcodes. `own` is the main barcode of the product. */
export function productBarProblem(bars: readonly ItemBar[], own: string | undefined): string | undefined {
  for (const bar of bars) {
    const problem = lineProblem(bar);
    if (problem) return problem;
  }
  const codes = bars.map(({ item_bar_code }) => item_bar_code);
  if (own && codes.includes(own)) return $t({ defaultMessage: '输入条码与商品条码{code}重复' }, { code: own });
  return new Set(codes).size < codes.length ? $t({ defaultMessage: '输入条码重复' }) : undefined;
}
