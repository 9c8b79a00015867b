import { confirm } from '#/components/overlay/ask';
import { checkBarcode } from '#/services/goods/goodsInfoService';
import { isUnanswered, messageOf } from '#/services/http/reply';
import { isSupermarket } from '#/services/session/productLine';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

type Asked = Parameters<typeof checkBarcode>[0];

/**
 * Returns what a check has against a code; nothing when it is free. A check without an answer is an objection, too, which the
 * user may overrule. It rejects with `mustAnswer`, for whoever has to know that the code is taken.
 */
export const objectionOf = (check: Promise<void>, mustAnswer = false): Promise<string | undefined> =>
  check.then(
    () => undefined,
    (error) => {
      if (mustAnswer && isUnanswered(error)) throw error;
      return messageOf(error);
    },
  );

/** Returns what the back office has against the barcodes, or rejects with it where barcodes must not repeat. */
export async function barcodeWarning(asked: Asked): Promise<string | undefined> {
  const objection = await objectionOf(checkBarcode(asked));
  if (objection && getSession().setting.itemBarcodeCannotRepeat && !isSupermarket()) throw new Error(objection);
  return objection;
}

/** Asks before something is saved that the user has been warned about. */
export const confirmDespite = (warning: string, title?: string): Promise<boolean> =>
  confirm($t({ defaultMessage: '{warning}，是否继续保存?' }, { warning }), { title });

/** Asks before a product is saved, with what the user should know about it. */
export const confirmGoods = (warning: string | undefined): Promise<boolean> => {
  const title = $t({ defaultMessage: '保存商品' });
  return warning ? confirmDespite(warning, title) : confirm($t({ defaultMessage: '请确认是否保存商品?' }), { title });
};
