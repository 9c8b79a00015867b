import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useAppInfo } from '#/components/hooks/useAppInfo';
import { useLatest } from '#/components/hooks/useLatest';
import { useRequest } from '#/components/hooks/useRequest';
import type {
  GeneratedCodes,
  ProductCategory,
  ProductEditorValues,
  ProductSettingParams,
} from '#/trade/goods/company/companyGoods';
import { aligned, withGeneratedCodes } from '#/trade/goods/company/mainSpec';
import { cn2py, fetchProductCodes } from '#/trade/goods/company/newGoodsInfoService';
import type { ProductContext } from '#/trade/goods/company/productContext';
import { productLineOf } from '#/trade/goods/company/productKinds';
import { useBarcodeLookup, withProperty } from '#/trade/goods/company/useBarcodeLookup';

interface Options {
  settings: ProductSettingParams;
  /** The record is applied for. Its codes are made when it is passed. */
  itemApplication?: boolean;
}

interface ShortCode {
  name: string;
  /** The one that stood there when it was asked for. */
  before?: string;
  pinyin: string;
}
const withShortCode = <Values extends ProductEditorValues>(
  held: Values,
  { name, before, pinyin }: ShortCode,
): Values => (pinyin && held.item_name === name && held.pinyin === before ? { ...held, pinyin } : held);

/**
 * What an editor of company goods holds: the values, whether the user has changed them, and the codes of the goods
 * centre. `ProductForm` draws it.
 */
export function useProductEditor<Values extends ProductEditorValues>(
  open: () => Values,
  { settings, itemApplication = false }: Options,
) {
  const session = useAppInfo(({ user, setting, unionUser }) => ({ user, setting, unionUser }));
  const [opened, setOpened] = useState(open);
  const [values, setValues] = useState(opened);
  const [isChanged, setChanged] = useState(false);
  const [autoCode, setAutoCode] = useState<ProductContext['autoCode']>();
  const latest = useLatest(values);
  const line = productLineOf(session.user);

  const change = useCallback(
    (update: (held: Values) => Values) => {
      setChanged(true);
      setValues((held) => aligned(held, update(held), line));
    },
    [line],
  );
  /** Shows a record that was read anew. */
  const reopen = (read: Values) => {
    setOpened(read);
    setValues(read);
    setChanged(false);
  };

  /** Codes and barcodes that nobody has typed: those of the opened record, and those of its categories. */
  const given = useRef(new Set([values.item_code, values.bar_code]));
  const isTyped = (code?: string) => !!code && !given.current.has(code);
  const quietly = { toast: false, throttleInterval: 0, onError: console.warn } as const;
  const { run: askForCodes } = useRequest(fetchProductCodes, {
    ...quietly,
    onSuccess: (codes?: GeneratedCodes) => {
      if (!codes) return;
      setAutoCode(codes);
      given.current.add(codes.item_code).add(codes.item_bar);
      setValues((held) => (held.item_num ? held : { ...held, ...withGeneratedCodes(held, codes, settings, isTyped) }));
    },
  });
  const numberBy = (category: ProductCategory | undefined) => {
    if (!category || itemApplication) return;
    void askForCodes({ current_category_code: category.category_code, current_category_id: category.id });
  };
  const opening = useEffectEvent(() => numberBy(values.item_category?.[0]));
  useEffect(() => opening(), []);

  /** The one that is still on its way. */
  const shortCode = useRef<Promise<ShortCode | undefined>>(undefined);
  /** The short code of a new name, unless the user has typed one meanwhile. */
  const { run: askForShortCode } = useRequest(
    async (name: string, before: string | undefined) => ({ name, before, pinyin: await cn2py(name) }),
    {
      ...quietly,
      onSuccess: (answer) => {
        shortCode.current = undefined;
        if (answer.pinyin) change((held) => withShortCode(held, answer));
      },
    },
  );
  const abbreviate = (name: string) => {
    shortCode.current = askForShortCode(name, latest.current.pinyin);
  };
  /** The values once the name has its short code, which may still be on its way when they are saved. */
  const settled = async (): Promise<Values> => {
    const answer = await shortCode.current;
    const held = latest.current;
    return answer ? aligned(held, withShortCode(held, answer), line) : held;
  };
  const lookUp = useBarcodeLookup(latest, settings, (found, brand) => {
    change((held) => ({ ...held, ...withProperty(held, found, brand) }));
    if (found.goods_name) abbreviate(found.goods_name);
  });

  const context: ProductContext = { settings, session, itemApplication, autoCode };
  const lookups = {
    onBarcode: lookUp,
    onName: abbreviate,
    onCategory: numberBy,
  };
  return { values, opened, latest, settled, change, reopen, isChanged, context, lookups };
}

export type ProductEditor<Values extends ProductEditorValues = ProductEditorValues> = ReturnType<
  typeof useProductEditor<Values>
>;
