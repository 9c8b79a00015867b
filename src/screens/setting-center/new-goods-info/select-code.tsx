import { useRef } from 'react';
import { ScrollView } from 'react-native';
import { FormFields } from '#/components/form/FormFields';
import type { FormRow } from '#/components/form/formRows';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { useRequest } from '#/components/hooks/useRequest';
import { Form } from '#/components/input/Form';
import { SwipeRow } from '#/components/list/SwipeRow';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { NoData } from '#/components/page/NoData';
import { whitespace } from '#/components/theme/themeTokens';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { AddFooter } from '#/trade/goods/AddFooter';
import type { ItemBar, ProductEditorValues } from '#/trade/goods/company/companyGoods';
import { barUnits, productBarProblem } from '#/trade/goods/company/itemBars';
import { checkBarCodesIsRepeated } from '#/trade/goods/company/newGoodsInfoService';

export interface Params {
  item: ProductEditorValues;
  editable?: boolean;
  onChange?: (item: ProductEditorValues) => void;
}

/** The key stays with its line while others are removed. */
type Line = ItemBar & { key: number };

const barsOf = (lines: readonly Line[]): ItemBar[] => lines.map(({ key: _, ...bar }) => bar);

/** Edits the further barcodes of a product. */
function Barcodes({ navigation, route }: ScreenProps<Params>) {
  const { item, editable = false, onChange } = route.params;
  const [lines, setLines, handBack] = useWorkingCopy<Line[]>(navigation, {
    value: (item.item_bars ?? []).map((bar, key) => ({ ...bar, key })),
    onChange: (edited) => onChange?.({ ...item, item_bars: barsOf(edited) }),
  });
  const units = barUnits(item);
  const list = useRef<ScrollView>(null);

  const add = () => {
    setLines((held) => [
      ...held,
      {
        key: Math.max(-1, ...held.map(({ key }) => key)) + 1,
        item_bar_code: '',
        item_bar_unit: item.unit_name,
        item_bar_rate: 1,
      },
    ]);
    requestAnimationFrame(() => list.current?.scrollToEnd());
  };
  const change = (key: number, update: (line: Line) => Line) =>
    setLines((held) => held.map((line) => (line.key === key ? update(line) : line)));
  const remove = async ({ key }: Line) => {
    if (await confirm('', { title: $t({ defaultMessage: '删除条码' }) }))
      setLines((held) => held.filter((line) => line.key !== key));
  };

  const bars = barsOf(lines);
  const { run: check } = useRequest(checkBarCodesIsRepeated, {
    onSuccess: async (repeated) => {
      const question = $t(
        { defaultMessage: '一品多码条码重复，重复条码：{codes}；确定继续操作吗？' },
        { codes: repeated.join($t({ defaultMessage: '，' })) },
      );
      if (!repeated.length || (await confirm(question))) handBack();
    },
  });
  const submit = () => {
    const problem = productBarProblem(bars, item.bar_code);
    if (problem) return Modal.error(problem);
    void check({ item_num: item.item_num || undefined, bar_codes: bars.map(({ item_bar_code }) => item_bar_code) });
  };

  const rowsOf = ({ item_bar_unit }: Line): FormRow<Line>[] => [
    {
      type: 'text',
      title: $t({ defaultMessage: '条码' }),
      field: 'item_bar_code',
      placeholder: $t({ defaultMessage: '输入条码' }),
      maxLength: 50,
      scan: true,
    },
    {
      type: 'options',
      title: $t({ defaultMessage: '单位' }),
      field: 'item_bar_unit',
      options: units.map(({ unit }) => ({ value: unit, label: unit })),
      // The unit of the barcode may no longer belong to the goods.
      placeholder: item_bar_unit || undefined,
      follow: (line, chosen) => ({
        item_bar_unit: String(chosen),
        item_bar_rate: units.find(({ unit }) => unit === chosen)?.rate ?? line.item_bar_rate,
      }),
    },
    { type: 'number', title: $t({ defaultMessage: '换算率' }), field: 'item_bar_rate', precision: 2 },
  ];

  return (
    <Form>
      <ScrollView ref={list} keyboardShouldPersistTaps="handled" contentContainerStyle={{ gap: whitespace }}>
        {lines.length === 0 && <NoData text={$t({ defaultMessage: '暂无数据~' })} />}
        {lines.map((line) => (
          <SwipeRow key={line.key} onRemove={editable ? () => void remove(line) : undefined}>
            <FormFields
              draft={line}
              onChange={(update) => change(line.key, update)}
              groups={[{ rows: rowsOf(line) }]}
              readOnly={!editable}
            />
          </SwipeRow>
        ))}
      </ScrollView>
      {editable && <AddFooter onAdd={add} onConfirm={submit} />}
    </Form>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/select-code',
  component: Barcodes,
  options: { title: $t({ defaultMessage: '一品多码' }) },
});
