import { type FormGroup, type FormRow, picked } from '#/components/form/formRows';
import { Modal } from '#/components/overlay/Modal';
import { editImages } from '#/components/picker/pickers';
import type { GalleryImage } from '#/services/documents/images';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { BY_AMOUNT } from '#/trade/goods/markup';

/**
 * Form rows that the goods records of shops and of the company share, with their titles and order. Each record defines
 * the fields, the effects of a change and the rights.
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

/** Returns the rows for selling, buying and labelling the goods. */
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
  /** The title contains the unit of the amount. */
  amount: Bound<Draft, 'number'> & { title: string };
  base: Bound<Draft, 'number'>;
  onlyAtFullPrice: Bound<Draft, 'switch'>;
  place: Bound<Draft, 'text'>;
}

/** Returns the rows for commissions and storage. */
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

/** Returns the rows for a fixed markup on the cost price. */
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
      // An emptied markup must not become 0, as the goods would be delivered at cost.
      row('number', amount, { emptyAs: 'before', ...of.amount }),
    ],
  };
}

interface TermRows<Draft> {
  supplier: Bound<Draft, 'choice'>;
  contract: Bound<Draft, 'choice'>;
  /** The form of business with the supplier. A contract defines it; without one the user chooses it. */
  style: { inContract?: Bound<Draft, 'text'> | false; chosen: Bound<Draft, 'options'> };
  isMain: Bound<Draft, 'switch'>;
  discount: Bound<Draft, 'number'>;
  specialDiscount: Bound<Draft, 'number'>;
  least: Bound<Draft, 'number'>;
  price: Bound<Draft, 'number'>;
}

/** Returns the rows for the terms between the shops and the supplier. */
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

/** Asks the user to choose a supplier first, as a contract belongs to one supplier. */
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

/** Returns the row for an additional attribute of an account set or a company. */
export function attributeRow<Draft>(attribute: Attribute<Draft>): FormRow<Draft> {
  const { kind, options = [], maxLength, value = '', follow, ...head } = attribute;
  const bound = { ...head, value, follow: (held: Draft, text: string | number) => follow(held, String(text)) };
  if (kind === 'date') return { type: 'date', ...bound };
  if (kind === 'text') return { type: 'text', ...bound, maxLength };
  return { type: 'options', ...bound, options: [{ value: '', label: $t({ defaultMessage: '请选择' }) }, ...options] };
}

/** Returns the length of a list, or an empty text for an empty one. */
export const countOrNothing = (list: readonly unknown[] | undefined): string =>
  list?.length ? String(list.length) : '';
export const joinedNames = (names: (string | undefined)[] | undefined): string =>
  names?.filter(Boolean).join($t({ defaultMessage: '、' })) ?? '';
