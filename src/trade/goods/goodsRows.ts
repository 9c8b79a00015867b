import { type FormGroup, type FormRow, picked } from '#/components/form/formRows';
import { Modal } from '#/components/overlay/Modal';
import { editImages } from '#/components/picker/pickers';
import type { GalleryImage } from '#/services/documents/images';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { BY_AMOUNT } from '#/trade/goods/markup';

/**
 * What the forms of a shop's and of the company's goods records have in common: the rows with their titles, in their
 * order. Each record says where it keeps what a row is about, what follows from a change, and who may see it.
 */
type RowType = FormRow<object>['type'];
type Own<Row> = Row extends unknown ? Omit<Row, 'type' | 'title'> : never;
type Bound<Draft, Type extends RowType> = Own<Extract<FormRow<Draft>, { type: Type }>>;

const row = <Draft, Type extends RowType>(type: Type, title: string, bound: Bound<Draft, Type>) =>
  ({ type, title, ...bound }) as FormRow<Draft>;

interface StateRows<Draft> {
  isBargained: Bound<Draft, 'switch'>;
  isNotSold: Bound<Draft, 'switch'>;
  isNotBought: Bound<Draft, 'switch'>;
  isDormant: Bound<Draft, 'switch'>;
  isWeighed: Bound<Draft, 'switch'>;
  hasBox: Bound<Draft, 'switch'>;
  earnsPoints: Bound<Draft, 'switch'>;
  isDiscounted: Bound<Draft, 'switch'>;
  sellsWithoutStock: Bound<Draft, 'switch'>;
  needsProductDate?: Bound<Draft, 'switch'>;
  repricing: Omit<Bound<Draft, 'options'>, 'options'>;
  validDays: Bound<Draft, 'number'>;
  remindDays: Bound<Draft, 'number'>;
  isSoldOnline: Bound<Draft, 'switch'>;
  hasPriceTag: Bound<Draft, 'switch'>;
  hasTillLabel: Bound<Draft, 'switch'>;
  isMade: Bound<Draft, 'switch'>;
}

/** How the goods are sold, bought and labelled. */
export function stateRows<Draft>(of: StateRows<Draft>, more: readonly FormRow<Draft>[] = []): FormGroup<Draft> {
  const repricing = {
    ...of.repricing,
    options: [
      { value: 2, label: $t({ defaultMessage: '是' }) },
      { value: 1, label: $t({ defaultMessage: '否' }) },
      { value: 3, label: $t({ defaultMessage: '仅总部可调' }) },
    ],
  } as Bound<Draft, 'options'>;
  return {
    title: $t({ defaultMessage: '状态' }),
    rows: [
      row('switch', $t({ defaultMessage: '是否议价' }), of.isBargained),
      row('switch', $t({ defaultMessage: '是否停售' }), of.isNotSold),
      row('switch', $t({ defaultMessage: '是否停购' }), of.isNotBought),
      row('switch', $t({ defaultMessage: '是否休眠' }), of.isDormant),
      row('switch', $t({ defaultMessage: '是否称重' }), of.isWeighed),
      row('switch', $t({ defaultMessage: '启用包装盒' }), of.hasBox),
      row('switch', $t({ defaultMessage: '是否积分' }), of.earnsPoints),
      row('switch', $t({ defaultMessage: '是否折扣' }), of.isDiscounted),
      row('switch', $t({ defaultMessage: '允许负库存销售' }), of.sellsWithoutStock),
      of.needsProductDate && row('switch', $t({ defaultMessage: '收货单需要输入生产日期' }), of.needsProductDate),
      row('options', $t({ defaultMessage: '允许调价' }), repricing),
      row('number', $t({ defaultMessage: '有效天数' }), { precision: 2, ...of.validDays }),
      row('number', $t({ defaultMessage: '过期催销天数' }), { precision: 2, ...of.remindDays }),
      row('switch', $t({ defaultMessage: '是否允许在线批发' }), of.isSoldOnline),
      row('switch', $t({ defaultMessage: '打印价签' }), of.hasPriceTag),
      row('switch', $t({ defaultMessage: '前台打印标签' }), of.hasTillLabel),
      row('switch', $t({ defaultMessage: '加工商品' }), of.isMade),
      ...more,
    ],
  };
}

interface CommissionRows<Draft> {
  kind: Bound<Draft, 'options'>;
  /** The title says what the amount is in. */
  amount: Bound<Draft, 'number'> & { title: string };
  base: Bound<Draft, 'number'>;
  onlyAtFullPrice: Bound<Draft, 'switch'>;
  place: Bound<Draft, 'text'>;
}

/** What selling the goods earns, and where they lie. */
export const commissionRows = <Draft>(of: CommissionRows<Draft>): FormGroup<Draft> => ({
  title: $t({ defaultMessage: '提成与仓储' }),
  rows: [
    row('options', $t({ defaultMessage: '销售提成' }), of.kind),
    row('number', of.amount.title, of.amount),
    row('number', $t({ defaultMessage: '基准金额' }), of.base),
    row('switch', $t({ defaultMessage: '按标准售价销售时才计算提成' }), of.onlyAtFullPrice),
    row('text', $t({ defaultMessage: '仓储位置' }), {
      placeholder: $t({ defaultMessage: '输入仓储位置' }),
      maxLength: 50,
      ...of.place,
    }),
  ],
});

interface MarkupRows<Draft> {
  isFixed: Bound<Draft, 'switch'>;
  kind: Omit<Bound<Draft, 'options'>, 'options'>;
  amount: Bound<Draft, 'number'>;
}

/** Whether a price keeps to a markup above the cost price, and to which. */
export function markupRows<Draft>(
  of: MarkupRows<Draft>,
  { isTransfer, isAmount }: { isTransfer: boolean; isAmount: boolean },
): FormGroup<Draft> {
  const kind = {
    ...of.kind,
    options: [
      { value: 1, label: $t({ defaultMessage: '按比例' }) },
      { value: BY_AMOUNT, label: $t({ defaultMessage: '按金额' }) },
    ],
  } as Bound<Draft, 'options'>;
  const fixed = isTransfer ? $t({ defaultMessage: '锁定配送加点' }) : $t({ defaultMessage: '锁定批发加点' });
  const amount = isAmount ? $t({ defaultMessage: '加点金额' }) : $t({ defaultMessage: '加点比例%' });
  return {
    rows: [
      row('switch', fixed, of.isFixed),
      row('options', $t({ defaultMessage: '加点方式' }), kind),
      row('number', amount, of.amount),
    ],
  };
}

interface TermRows<Draft> {
  supplier: Bound<Draft, 'choice'>;
  contract: Bound<Draft, 'choice'>;
  /** How the goods are dealt in. A contract says so; without one somebody has to. */
  style: { inContract?: Bound<Draft, 'text'> | false; chosen: Bound<Draft, 'options'> };
  isMain: Bound<Draft, 'switch'>;
  discount: Bound<Draft, 'number'>;
  specialDiscount: Bound<Draft, 'number'>;
  least: Bound<Draft, 'number'>;
  price: Bound<Draft, 'number'>;
}

/** How the shops deal with the supplier of the goods. */
export function termRows<Draft>(of: TermRows<Draft>): FormRow<Draft>[] {
  const style = $t({ defaultMessage: '经营方式' });
  const { inContract, chosen } = of.style;
  return [
    row('choice', $t({ defaultMessage: '供应商' }), { ...of.supplier, required: true }),
    row('choice', $t({ defaultMessage: '合同' }), of.contract),
    inContract
      ? row('text', style, { ...inContract, locked: true })
      : row('options', style, { ...chosen, required: true }),
    row('switch', $t({ defaultMessage: '主供应商' }), of.isMain),
    row('number', $t({ defaultMessage: '正价折扣率%' }), of.discount),
    row('number', $t({ defaultMessage: '特价折扣率%' }), of.specialDiscount),
    row('number', $t({ defaultMessage: '起订量' }), { precision: 2, ...of.least }),
    row('number', $t({ defaultMessage: '约定价格' }), { precision: 2, ...of.price }),
  ];
}

/** A contract is made with one supplier. */
export function askForSupplier(): undefined {
  Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '请先选择供应商' }), [
    { text: $t({ defaultMessage: '确定' }) },
  ]);
  return undefined;
}

export const pictureRows = <Draft extends { images: GalleryImage[] }>({ images }: Draft): FormGroup<Draft> => ({
  rows: [
    {
      type: 'link',
      title: $t({ defaultMessage: '上传照片' }),
      text: String(images.filter(({ deleted }) => !deleted).length),
      readable: true,
      open: (editable) =>
        picked(editImages({ images, editable }), (_, edited) => ({ images: edited }) as Partial<Draft>),
    },
  ],
});

interface Attribute<Draft> {
  title: string;
  required?: boolean;
  kind: 'text' | 'date' | 'options';
  options?: readonly Option[];
  maxLength: number;
  value: string | undefined;
  follow: (draft: Draft, value: string) => Partial<Draft>;
}

/** An attribute that an account set or a company has added to its goods. */
export function attributeRow<Draft>(attribute: Attribute<Draft>): FormRow<Draft> {
  const { kind, options = [], maxLength, value = '', follow, ...head } = attribute;
  const bound = { ...head, value, follow: (held: Draft, text: string | number) => follow(held, String(text)) };
  if (kind === 'date') return { type: 'date', ...bound };
  if (kind === 'text') return { type: 'text', ...bound, maxLength };
  return { type: 'options', ...bound, options: [{ value: '', label: $t({ defaultMessage: '请选择' }) }, ...options] };
}

/** How many there are, and nothing for none. */
export const countOrNothing = (list: readonly unknown[] | undefined): string =>
  list?.length ? String(list.length) : '';
export const joinedNames = (names: (string | undefined)[] | undefined): string =>
  names?.filter(Boolean).join($t({ defaultMessage: '、' })) ?? '';
