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

  /** The short code of a new name, unless the user has typed one meanwhile. */
  const { run: abbreviate } = useRequest(
    async (name: string, before: string | undefined) => ({ name, before, pinyin: await cn2py(name) }),
    {
      ...quietly,
      onSuccess: ({ name, before, pinyin }) => {
        if (pinyin) change((held) => (held.item_name === name && held.pinyin === before ? { ...held, pinyin } : held));
      },
    },
  );
  const lookUp = useBarcodeLookup(latest, settings, (found, brand) => {
    change((held) => ({ ...held, ...withProperty(held, found, brand) }));
    if (found.goods_name) void abbreviate(found.goods_name, latest.current.pinyin);
  });

  const context: ProductContext = { settings, session, itemApplication, autoCode };
  const lookups = {
    onBarcode: lookUp,
    onName: (name: string) => void abbreviate(name, latest.current.pinyin),
    onCategory: numberBy,
  };
  return { values, opened, latest, change, reopen, isChanged, context, lookups };
}

export type ProductEditor<Values extends ProductEditorValues = ProductEditorValues> = ReturnType<
  typeof useProductEditor<Values>
>;
