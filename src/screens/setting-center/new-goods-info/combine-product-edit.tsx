import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormPage } from '#/components/form/FormPage';
import { type FormRow, picked } from '#/components/form/formRows';
import { shownRow } from '#/components/form/shownRow';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { componentCost, componentProblem, withComponent, withComponentSpec } from '#/trade/goods/company/combination';
import type { CombineItem, ProductEditorValues } from '#/trade/goods/company/companyGoods';
import { pickProductSpec, searchProduct } from '#/trade/goods/company/companyPickers';

export interface Params {
  /** Absent for a new component. */
  value?: CombineItem;
  /** The numbers of all components. */
  itemNums: number[];
  /** The combined goods. */
  item: ProductEditorValues;
  editable?: boolean;
  onChange?: (component: CombineItem) => void;
}

type Draft = Partial<CombineItem>;

/** Whether each piece weighs the same. */
const FIXED = 'FIXED';
const UNFIXED = 'UNFIXED';

/** Edits one component of combined goods. */
function Component({ navigation, route }: ScreenProps<Params>) {
  const { value, itemNums, item, editable = false, onChange } = route.params;
  const [draft, setDraft, handBack] = useWorkingCopy<Draft>(navigation, {
    value: value ?? {},
    onChange: (edited) => onChange?.(edited as CombineItem),
  });
  const seesCost = useMay('商品档案进货价格查看');
  const spec = draft.item_spec?.[0];
  const goods = draft.item?.[0];

  const pickGoods = async () => {
    const chosen = await searchProduct();
    if (!chosen) return undefined;
    const problem = componentProblem(chosen, item, itemNums);
    if (!problem) return () => withComponent(chosen);
    Modal.error(problem);
    return undefined;
  };
  const pickSpec = async () => {
    if (draft.combined_item_num)
      return picked(
        pickProductSpec({ itemNum: String(draft.combined_item_num), mainFlag: true, value: spec }),
        (_: Draft, chosen) => withComponentSpec(chosen),
      );
    Modal.error($t({ defaultMessage: '请先选择商品' }));
    return undefined;
  };
  const submit = async () => {
    if (!spec) return Modal.error($t({ defaultMessage: '请选择商品规格' }));
    if (!(draft.quantity! > 0)) return Modal.error($t({ defaultMessage: '商品数量不能小于0' }));
    const question = $t({ defaultMessage: '请确认是否保存明细?' });
    if (await confirm(question, { title: $t({ defaultMessage: '保存明细' }) })) handBack();
  };

  const rows: FormRow<Draft>[] = [
    shownRow($t({ defaultMessage: '商品编码' }), draft.combined_item_num),
    {
      type: 'choice',
      title: $t({ defaultMessage: '商品名称' }),
      required: editable,
      text: goods?.item_name,
      open: pickGoods,
    },
    shownRow($t({ defaultMessage: '规格编码' }), spec?.spec_num),
    {
      type: 'choice',
      title: $t({ defaultMessage: '规格名称' }),
      required: editable,
      text: spec?.spec_name,
      open: pickSpec,
    },
    shownRow($t({ defaultMessage: '换算率' }), spec?.convert_rate),
    shownRow($t({ defaultMessage: '基本单位' }), goods?.unit_name),
    { type: 'number', title: $t({ defaultMessage: '数量' }), field: 'quantity', precision: 3 },
    {
      type: 'options',
      title: $t({ defaultMessage: '是否固定重量' }),
      required: editable,
      locked: !spec?.weight_flag,
      options: [
        { value: UNFIXED, label: $t({ defaultMessage: '不固定' }) },
        { value: FIXED, label: $t({ defaultMessage: '固定' }) },
      ],
      value: draft.unfixed_weight_flag ? UNFIXED : FIXED,
      follow: (_, chosen) => ({ unfixed_weight_flag: chosen === UNFIXED }),
    },
    shownRow($t({ defaultMessage: '进货价' }), seesCost ? (draft.item_cost_price ?? 0) : '***'),
    shownRow($t({ defaultMessage: '总进货金额' }), seesCost ? componentCost(draft) : '***'),
  ];

  return (
    <FormPage draft={draft} onChange={setDraft} groups={[{ rows }]} readOnly={!editable}>
      {editable && <ConfirmFooter disabled={!draft.combined_item_num} onPress={() => void submit()} />}
    </FormPage>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/combine-product-edit',
  component: Component,
  options: { title: $t({ defaultMessage: '组合商品明细' }) },
});
