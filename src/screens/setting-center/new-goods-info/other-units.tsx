import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormPage } from '#/components/form/FormPage';
import { type FormGroup, picked } from '#/components/form/formRows';
import { useEdited } from '#/components/form/useEdited';
import { useAppInfo } from '#/components/hooks/useAppInfo';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ProductEditorValues } from '#/trade/goods/company/companyGoods';
import { newWHSSpecialCompanyId } from '#/trade/goods/company/companyLists';
import { pickProductUnit } from '#/trade/goods/company/companyPickers';
import { withBarRates } from '#/trade/goods/company/itemBars';
import type { CodeSource } from '#/trade/goods/company/mainSpec';
import {
  assistSpecs,
  beginUnits,
  clearsWholesale,
  followerName,
  ordersByAssist,
  type UnitDraft,
  valuesIn,
  withoutAssistUnit,
  withProductAssistUnit,
  withWholesaleRate,
  withWholesaleUnit,
} from '#/trade/goods/company/otherUnits';
import { UNITS, type UnitKind, unitLabels } from '#/trade/goods/company/productChecks';
import { shortCodeOf } from '#/trade/goods/company/useShortCode';
import { hasAssistUnit, packProblem } from '#/trade/goods/goodsUnits';

export interface Params extends CodeSource {
  item: ProductEditorValues;
  editable?: boolean;
  onChange?: (item: ProductEditorValues) => void;
}

/** Whether the units can be saved: each of the four has a name, and an assist unit has a rate. */
const isComplete = (item: UnitDraft): boolean =>
  UNITS.every((unit) => item[`item_${unit}_unit`] && item[`item_${unit}_rate`]) &&
  (!item.item_assist_unit || !!item.item_assist_rate);

/** Returns why units with the same name but different rates can't be saved. */
function unitProblem(item: UnitDraft): string | undefined {
  const labels = unitLabels();
  return packProblem(
    item.unit_name,
    UNITS.map((unit) => ({ label: labels[unit], unit: item[`item_${unit}_unit`], rate: item[`item_${unit}_rate`] })),
  );
}

/** Returns the assist unit with its rate, as wholesale specs use both. */
const assistIn = ({ item_assist_unit: unit, item_assist_rate: rate }: ProductEditorValues): string =>
  unit ? `${rate}${unit}` : '';

/** Edits the further units of a product with their rates. */
function OtherUnits({ navigation, route }: ScreenProps<Params>) {
  const { item, editable = true, onChange, autoCode, itemApplication } = route.params;
  const [user, setting, company] = useAppInfo((state) => [state.user, state.setting, state.unionUser.company]);
  const [draft, setDraft, letGo] = useEdited(() => beginUnits(item));
  const unitGroupName = item.unit_group_name;

  const pickWholesaleUnit = async (value?: string) => {
    const unit = await pickProductUnit({ value, immutableRate: true, unitGroupName });
    if (!unit) return undefined;
    const { unit_name = '' } = item;
    const addsSpecs = newWHSSpecialCompanyId.includes(company.id);
    const [ofUnit, ofName, ofBase] = await Promise.all([
      shortCodeOf(unit.name),
      shortCodeOf(followerName(draft, unit.name)),
      shortCodeOf(addsSpecs ? unit_name : ''),
    ]);
    const base = { name: unit_name, rate: 1, pinyin: ofBase };
    const adds = addsSpecs ? { base, autoCode, itemApplication } : undefined;
    return (held: UnitDraft) => withWholesaleUnit(held, { unit: { ...unit, pinyin: ofUnit }, pinyin: ofName, adds });
  };
  const pickUnit = (unit: UnitKind, value?: string) =>
    unit === 'wholesale'
      ? pickWholesaleUnit(value)
      : picked(pickProductUnit({ value, immutableRate: true, unitGroupName }), (_: UnitDraft, { name, rate }) => ({
          [`item_${unit}_unit`]: name,
          [`item_${unit}_rate`]: rate,
        }));

  // An assist unit locks all other units.
  const locked = setting.enableAssistUnit && !!draft.item_assist_unit;
  const labels = unitLabels();
  const rate = $t({ defaultMessage: '换算率' });
  const groups: FormGroup<UnitDraft>[] = UNITS.map((unit) => ({
    rows: [
      {
        type: 'choice',
        title: labels[unit],
        text: draft[`item_${unit}_unit`],
        locked,
        open: () => pickUnit(unit, draft[`item_${unit}_unit`]),
      },
      {
        type: 'number',
        title: rate,
        field: `item_${unit}_rate`,
        locked,
        follow: unit === 'wholesale' ? withWholesaleRate : undefined,
      },
    ],
  }));
  if (hasAssistUnit({ itemCostMode: item.item_cost_mode }, user, setting))
    groups.push({
      rows: [
        {
          type: 'choice',
          title: labels.assist,
          text: draft.item_assist_unit,
          open: () =>
            picked(
              pickProductUnit({ value: draft.item_assist_unit, immutableRate: false, unitGroupName }),
              (held, unit) => withProductAssistUnit(held, unit, setting),
            ),
        },
        { type: 'number', title: rate, field: 'item_assist_rate' },
      ],
    });

  /** Wholesale clients order in the assist unit, so a change asks first. */
  const { run: finish } = useRequest(
    async () => {
      if (assistIn(draft) === assistIn(item) || !ordersByAssist(setting)) return valuesIn(draft);
      const question = $t({ defaultMessage: '变更辅助单位将会自动清空所有批发规格，确认修改？' });
      if (clearsWholesale(item, draft) && !(await confirm(question, { ok: $t({ defaultMessage: '确认' }) })))
        return valuesIn(withoutAssistUnit(draft));
      const pinyin = await shortCodeOf(draft.item_assist_unit || draft.item_wholesale_unit || '');
      return { ...valuesIn(draft), item_spec_list: assistSpecs(item, draft, pinyin, { autoCode, itemApplication }) };
    },
    {
      toast: false,
      onSuccess: (values) => {
        letGo();
        closeScreen(navigation, route);
        onChange?.({ ...values, ...withBarRates(item, values) });
      },
    },
  );
  const submit = () => {
    const problem = unitProblem(draft);
    if (problem) Modal.error(problem);
    else void finish();
  };

  return (
    <FormPage draft={draft} onChange={setDraft} groups={groups} readOnly={!editable}>
      {editable && (
        <ConfirmFooter disabled={!isComplete(draft)} onPress={submit}>
          {$t({ defaultMessage: '完成' })}
        </ConfirmFooter>
      )}
    </FormPage>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/other-units',
  component: OtherUnits,
  options: { title: $t({ defaultMessage: '其他单位' }) },
});
