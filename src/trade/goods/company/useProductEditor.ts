import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useAppInfo } from '#/components/hooks/useAppInfo';
import { useLatest } from '#/components/hooks/useLatest';
import { useRequest } from '#/components/hooks/useRequest';
import { tellFailure } from '#/components/overlay/tellFailure';
import { isSameRecord, reopened } from '#/services/documents/changes';
import { pick } from '#/services/http/pick';
import type {
  GeneratedCodes,
  ProductCategory,
  ProductEditorValues,
  ProductSettingParams,
} from '#/trade/goods/company/companyGoods';
import { productParts } from '#/trade/goods/company/editorValues';
import { aligned, withGeneratedCodes } from '#/trade/goods/company/mainSpec';
import { fetchProductCodes } from '#/trade/goods/company/newGoodsInfoService';
import type { ProductContext } from '#/trade/goods/company/productContext';
import { productLineOf } from '#/trade/goods/company/productKinds';
import { registerData, useBarcodeLookup } from '#/trade/goods/company/useBarcodeLookup';
import { useShortCode } from '#/trade/goods/company/useShortCode';
import { useRegisterData } from '#/trade/goods/useRegisterData';

interface Options {
  settings: ProductSettingParams;
  /** The record belongs to an application. It gets its codes when it is accepted. */
  itemApplication?: boolean;
}

/**
 * Holds the state of an editor for company goods: the values, whether the user has changed them, and the proposed
 * codes. `ProductForm` draws it.
 */
export function useProductEditor<Values extends ProductEditorValues>(
  open: () => Values,
  { settings, itemApplication = false }: Options,
) {
  const session = useAppInfo(({ user, setting, unionUser }) => ({ user, setting, unionUser }));
  const [opened, setOpened] = useState(open);
  const [values, setValues] = useState(opened);
  const [autoCode, setAutoCode] = useState<ProductContext['autoCode']>();
  const latest = useLatest(values);
  const line = productLineOf(session.user);

  const change = useCallback(
    (update: (held: Values) => Values) => {
      setValues((held) => aligned(held, update(held), line));
    },
    [line],
  );
  /** The values of the last save. */
  const sent = useRef(values);
  /** Adds results of a save to the values, such as a short code or the ids of stored pictures. */
  const complete = (found: Partial<ProductEditorValues>) => {
    sent.current = aligned(sent.current, { ...sent.current, ...found }, line);
    change((held) => ({ ...held, ...found }));
  };
  const shortCode = useShortCode(values.item_name, values.pinyin, (pinyin) => change((held) => ({ ...held, pinyin })));
  /** Returns the values for saving. A new name may still need its short code. */
  const toSave = async (): Promise<Values> => {
    const pinyin = await shortCode();
    sent.current = latest.current;
    if (pinyin !== (sent.current.pinyin ?? '')) complete({ pinyin });
    return sent.current;
  };
  /**
   * Continues with the record after a save. Later changes of the user stay. If the record couldn't be read, all values
   * stay.
   */
  const reopen = (now: Values = sent.current) => {
    const held = reopened<ProductEditorValues>({ opened: sent.current, held: latest.current, now }, productParts);
    setOpened(now);
    setValues(held as Values);
  };
  /** Marks the values as saved after they were stored as a template, except name and codes, which templates lack. */
  const keptAsTemplate = () =>
    setOpened((before) => ({ ...sent.current, ...pick(before, ['item_name', 'pinyin', 'item_code', 'bar_code']) }));

  /** Codes and barcodes that the user hasn't typed: those of the opened record and of the chosen categories. */
  const given = useRef(
    new Set([
      ...[values.item_code, values.bar_code],
      ...values.item_spec_list.flatMap(({ spec_code, bar_code }) => [spec_code, bar_code]),
    ]),
  );
  const isTyped = (code?: string) => !!code && !given.current.has(code);
  const { run: askForCodes } = useRequest(fetchProductCodes, {
    toast: false,
    throttleInterval: 0,
    // Without them a new spec would get the next number, which may be that of other goods.
    onError: (error) => tellFailure(error, () => numberBy(latest.current.item_category?.[0])),
    onSuccess: (codes?: GeneratedCodes) => {
      if (!codes) return;
      setAutoCode(codes);
      given.current.add(codes.item_code).add(codes.item_bar);
      const numbered = (held: Values) =>
        held.item_num ? held : { ...held, ...withGeneratedCodes(held, codes, settings, isTyped) };
      setValues(numbered);
      // Generated codes don't count as changes of the user.
      setOpened(numbered);
    },
  });
  const numberBy = (category: ProductCategory | undefined) => {
    if (!category || itemApplication) return;
    void askForCodes({ current_category_code: category.category_code, current_category_id: category.id });
  };
  const opening = useEffectEvent(() => numberBy(values.item_category?.[0]));
  useEffect(() => opening(), []);

  const fillIn = useRegisterData(values as ProductEditorValues, change, registerData);
  const lookUp = useBarcodeLookup(latest, settings, fillIn);

  const context: ProductContext = { settings, session, itemApplication, autoCode };
  const lookups = {
    onBarcode: lookUp,
    onCategory: numberBy,
  };
  const isChanged = !isSameRecord(values, opened);
  return { values, opened, latest, toSave, complete, change, reopen, keptAsTemplate, isChanged, context, lookups };
}

export type ProductEditor<Values extends ProductEditorValues = ProductEditorValues> = ReturnType<
  typeof useProductEditor<Values>
>;
