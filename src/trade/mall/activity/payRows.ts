import { type FormRow, picked } from '#/components/form/formRows';
import { product, round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { payTypeOptions, pickMallPayTypes } from '#/trade/mall/activity/payTypeService';

export interface Paid {
  pay_types?: string[] | null;
  /** The share of the payment that points may make. */
  point_max_ratio?: number;
}

/** The ways to pay that an activity accepts, and how much of it points may be: some kinds store whole per cents. */
export const payRows = <Draft extends Paid>(
  { pay_types, point_max_ratio }: Draft,
  locked: boolean,
  precision: 0 | 2 = 2,
): FormRow<Draft>[] => {
  const codes = pay_types ?? [];
  return [
    {
      type: 'choice',
      title: $t({ defaultMessage: '支付方式' }),
      required: true,
      locked,
      text: payTypeOptions(codes)
        .map(({ label }) => label)
        .join(','),
      open: () => picked(pickMallPayTypes(codes), (_, chosen) => ({ pay_types: chosen }) as Partial<Draft>),
    },
    {
      type: 'number',
      title: $t({ defaultMessage: '积分支付上限' }),
      unit: '%',
      precision,
      locked,
      value: round(product(point_max_ratio ?? 0, 100), 2),
      follow: (_, percent) => ({ point_max_ratio: round(percent / 100, 4) }) as Partial<Draft>,
    },
  ];
};
