import { confirm } from '#/components/overlay/ask';
import { checkBarcode } from '#/services/goods/goodsInfoService';
import { isUnanswered, messageOf } from '#/services/http/reply';
import { isSupermarket } from '#/services/session/productLine';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

type Asked = Parameters<typeof checkBarcode>[0];

/**
 * Returns the problem that a check has found, or nothing if the code is free. A failed check counts as a problem, which
 * the user can ignore. With `mustAnswer` it throws instead.
 */
export const objectionOf = (check: Promise<void>, mustAnswer = false): Promise<string | undefined> =>
  check.then(
    () => undefined,
    (error) => {
      if (mustAnswer && isUnanswered(error)) throw error;
      return messageOf(error);
    },
  );

/**
 * Returns the back office's objection to the barcodes. Throws it if the account set forbids repeated barcodes, which
 * doesn't apply to supermarkets.
 */
export async function barcodeWarning(asked: Asked): Promise<string | undefined> {
  const objection = await objectionOf(checkBarcode(asked));
  if (objection && getSession().setting.itemBarcodeCannotRepeat && !isSupermarket()) throw new Error(objection);
  return objection;
}

/** Asks whether to save despite a warning. */
export const confirmDespite = (warning: string, title?: string): Promise<boolean> =>
  confirm($t({ defaultMessage: '{warning}，是否继续保存?' }, { warning }), { title });

/** Asks before a product is saved, and shows the warning if there is one. */
export const confirmGoods = (warning: string | undefined): Promise<boolean> => {
  const title = $t({ defaultMessage: '保存商品' });
  return warning ? confirmDespite(warning, title) : confirm($t({ defaultMessage: '请确认是否保存商品?' }), { title });
};
