import { type Change, type FormRow, picked } from '#/components/form/formRows';
import { choose } from '#/components/overlay/ask';
import { pickBranches, pickCategories, pickSuppliers } from '#/components/picker/pickers';
import type { Fact } from '#/documents/DocumentRow';
import { hasAllBranches } from '#/services/branch/branchRange';
import { openBranches } from '#/services/branch/receivingBranches';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { optionsOf } from '#/services/text/sharedEnums';
import { yesOrNo } from '#/services/text/yesOrNo';
import { type Promotion, type Repeated, WEEKDAYS, type Weekday } from '#/trade/till/promotion/promotion';
import { activeWeekdays, pickWeekdays } from '#/trade/till/promotion/weekdays';
import { pickCardTypes, pickMemberLevels, pickSchedules } from '#/trade/till/retailPickers';

/** Form rows for all promotions. The casts are needed, as the row types can't be checked for a generic kind. */
const rowsFor = <Order extends Promotion>(rows: readonly FormRow<Promotion>[]) => rows as unknown as FormRow<Order>[];
const rowFor = <Order extends Promotion>(row: FormRow<Promotion>) => row as unknown as FormRow<Order>;

export const nameList = (names: readonly string[]): string => names.join($t({ defaultMessage: '、' }));

export const repeatTypes = () => ({
  EVERY_YEAR: $t({ defaultMessage: '每年' }),
  EVERY_MONTH: $t({ defaultMessage: '每月' }),
  EVERY_DAY: $t({ defaultMessage: '每日' }),
});

export const repeatFacts = ({ repeatType, repeatEnd }: Repeated): (Fact | false)[] => [
  !!repeatType && [$t({ defaultMessage: '重复' }), repeatTypes()[repeatType]],
  !!repeatEnd && [$t({ defaultMessage: '直到' }), repeatEnd.slice(0, 10)],
];

export const onceFact = ({ cardOnce }: Repeated): Fact => [$t({ defaultMessage: '会员仅使用一次' }), yesOrNo(cardOnce)];

/** Returns a row that opens a sheet of options. `refusal` explains why the value can't be changed now. */
export const sheetRow = <Order, Value extends string>(
  title: string,
  names: Record<Value, string>,
  value: Value,
  follow: (value: Value) => Partial<Order>,
  { sheet = title, refusal }: { sheet?: string; refusal?: () => string | undefined } = {},
): FormRow<Order> => ({
  type: 'choice',
  title,
  text: names[value],
  async open(): Promise<Change<Order> | undefined> {
    const problem = refusal?.();
    if (problem) throw new Error(problem);
    return picked(choose(sheet, optionsOf(names)), (_, chosen) => follow(chosen));
  },
});

export const categoriesRow = <Order extends Promotion>({ itemCategory }: Order) =>
  rowFor<Order>({
    type: 'choice',
    title: $t({ defaultMessage: '应用类别' }),
    required: true,
    text: nameList(itemCategory.map(({ posItemTypeName }) => posItemTypeName)),
    open: () =>
      picked(pickCategories({ value: itemCategory.map(({ posItemTypeCode }) => posItemTypeCode) }), (_, chosen) => ({
        itemCategory: chosen.map(({ categoryCode, categoryName }) => ({
          posItemTypeCode: categoryCode,
          posItemTypeName: categoryName,
        })),
      })),
  });

export const suppliersRow = <Order extends Promotion>({ suppliers }: Order) =>
  rowFor<Order>({
    type: 'choice',
    title: $t({ defaultMessage: '应用供应商' }),
    required: true,
    text: nameList(suppliers.map(({ supplierName }) => supplierName)),
    open: () =>
      picked(pickSuppliers({ value: suppliers as never }), (held, chosen) => ({
        suppliers: chosen.map(
          ({ supplierNum, supplierName }) =>
            held.suppliers.find((each) => each.supplierNum === supplierNum) ?? { supplierNum, supplierName },
        ),
      })),
  });

export const rateRow = <Order extends Promotion>() =>
  rowFor<Order>({
    type: 'number',
    title: $t({ defaultMessage: '折扣率' }),
    field: 'discount',
    precision: 2,
    required: true,
    help: $t({ defaultMessage: '顾客支付原价的比例，例如八折填写0.8' }),
  });

/** An emptied price must not become 0, as tills would give the product away. */
export const specialPriceRow = <Line extends { specialPrice?: number }>(): FormRow<Line> => {
  const row: FormRow<{ specialPrice?: number }> = {
    type: 'number',
    title: $t({ defaultMessage: '特价' }),
    field: 'specialPrice',
    required: true,
    precision: 2,
    emptyAs: 'nothing',
  };
  return row as unknown as FormRow<Line>;
};

export const timeRows = <Order extends Promotion>(order: Order) =>
  rowsFor<Order>([
    {
      type: 'date',
      title: $t({ defaultMessage: '开始日期' }),
      field: 'dateFrom',
      // A start after the end moves the end, too.
      follow: ({ dateTo }, dateFrom) => ({ dateFrom, dateTo: [dateFrom, dateTo].sort()[1]! }),
    },
    { type: 'date', title: $t({ defaultMessage: '结束日期' }), field: 'dateTo' },
    { type: 'date', mode: 'time', title: $t({ defaultMessage: '每日开始时间' }), field: 'timeFrom' },
    { type: 'date', mode: 'time', title: $t({ defaultMessage: '每日结束时间' }), field: 'timeTo' },
    {
      type: 'choice',
      title: $t({ defaultMessage: '星期' }),
      text: activeWeekdays(order),
      open: () =>
        picked(
          pickWeekdays(WEEKDAYS.filter((day) => order[day])),
          (_, days) => Object.fromEntries(WEEKDAYS.map((day) => [day, days.includes(day)])) as Record<Weekday, boolean>,
        ),
    },
    {
      type: 'choice',
      title: $t({ defaultMessage: '促销档期' }),
      text: nameList(order.schedules.map(({ label }) => label)),
      open: () => picked(pickSchedules({ value: order.schedules }), (_, schedules) => ({ schedules })),
    },
  ]);

/** Returns the text for an empty choice of branches. */
function noBranchText(exceptBranch: boolean): string {
  if (exceptBranch) return $t({ defaultMessage: '无' });
  return hasAllBranches(getSession())
    ? $t({ defaultMessage: '全部门店' })
    : $t({ defaultMessage: '管理范围内的全部门店' });
}

export const branchesRow = <Order extends Promotion>({ appliedBranch, exceptBranch }: Order) =>
  rowFor<Order>({
    type: 'choice',
    title: exceptBranch ? $t({ defaultMessage: '例外门店' }) : $t({ defaultMessage: '应用门店' }),
    text: nameList(appliedBranch.map(({ branchName }) => branchName)) || noBranchText(exceptBranch),
    open: () =>
      picked(pickBranches({ data: openBranches(), value: appliedBranch, required: false }), (_, chosen) => ({
        appliedBranch: chosen.map(({ branchNum, branchName, branchCode }) => ({ branchNum, branchName, branchCode })),
      })),
  });

export const memberRows = <Order extends Promotion>({ levels, cardType }: Order) =>
  rowsFor<Order>([
    { type: 'switch', title: $t({ defaultMessage: '仅会员参与' }), field: 'cardOnly' },
    {
      type: 'choice',
      title: $t({ defaultMessage: '应用会员等级' }),
      text: nameList(levels.map(({ label }) => label)),
      open: () =>
        picked(pickMemberLevels({ value: levels }), (_, chosen) => ({
          levels: chosen.map(({ value, label }) => ({ value, label })),
        })),
    },
    {
      type: 'choice',
      title: $t({ defaultMessage: '储值卡类型' }),
      text: nameList(cardType.map(({ typeName }) => typeName)),
      open: () =>
        picked(pickCardTypes({ value: cardType }), (_, chosen) => ({
          cardType: chosen.map(({ typeCode, typeName }) => ({ typeCode, typeName })),
        })),
    },
  ]);
