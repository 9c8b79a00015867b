import type { FormRow } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';
import { discounted } from '#/trade/till/promotion/promotionChecks';
import {
  LADDER_PRICES,
  type LadderStep,
  type QuantityLine,
  type QuantityOffer,
} from '#/trade/till/promotion/quantityRules';

const STEPS = [0, 1, 2];
export const stepsOf = ({ ladder }: QuantityOffer): LadderStep[] => STEPS.map((place) => ladder[place] ?? {});

const stepTitle = ({ ladderSpecialPrice }: QuantityOffer, step: number): string =>
  ladderSpecialPrice
    ? $t({ defaultMessage: '阶梯{step}数量上限' }, { step })
    : $t({ defaultMessage: '阶梯{step}起始数量' }, { step });

/** Returns the quantities from which the offer applies, where the goods are counted together. */
export function startsIn(order: QuantityOffer): (string | false)[] {
  if (order.type === 'SCOPE') return [`${$t({ defaultMessage: '起始数量' })} ${order.minAmount}`];
  if (order.type !== 'LADDER') return [];
  return stepsOf(order).map(
    ({ limitAmount }, place) => !!limitAmount && `${stepTitle(order, place + 1)} ${limitAmount}`,
  );
}

/** Returns the form rows for the quantity of each step, and for its rate where steps have no prices. */
export function ladderRows(order: QuantityOffer): FormRow<QuantityOffer>[] {
  const put = (held: QuantityOffer, place: number, change: LadderStep) => ({
    ladder: stepsOf(held).map((step, each) => (each === place ? { ...step, ...change } : step)),
  });
  return stepsOf(order).flatMap(({ limitAmount, discount }, place) => {
    const step = place + 1;
    const quantity: FormRow<QuantityOffer> = {
      type: 'number',
      title: stepTitle(order, step),
      value: limitAmount,
      placeholder: $t({ defaultMessage: '输入阶梯{step}数量' }, { step }),
      precision: 3,
      emptyAs: 'nothing',
      follow: (held, value) => put(held, place, { limitAmount: value }),
    };
    const rate: FormRow<QuantityOffer> = {
      type: 'number',
      title: $t({ defaultMessage: '阶梯{step}折扣率' }, { step }),
      value: discount,
      placeholder: $t({ defaultMessage: '请输入阶梯{step}折扣率' }, { step }),
      help: $t({ defaultMessage: '顾客支付原价的比例，例如八折填写0.8' }),
      precision: 2,
      emptyAs: 'nothing',
      follow: (held, value) => put(held, place, { discount: value }),
    };
    return order.priceType === 'DISCOUNT' ? [quantity, rate] : [quantity];
  });
}

/** Returns the part of the price that the customer pays, for each step if there are steps. */
export const ratesIn = (order: QuantityOffer): (number | undefined)[] =>
  order.type === 'LADDER' ? stepsOf(order).map(({ discount }) => discount) : [order.discount];

/** Returns the price of a product above the quantity, or for each step. */
export function pricesIn(line: QuantityLine, order: QuantityOffer): (number | undefined)[] {
  if (order.priceType === 'PRICE')
    return order.type === 'LADDER' ? LADDER_PRICES.map((price) => line[price]) : [line.specialPrice];
  return ratesIn(order).map((rate) => (rate ? discounted(line.posVariant.itemRegularPrice, rate) : undefined));
}
