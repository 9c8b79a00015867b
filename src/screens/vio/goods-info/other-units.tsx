import { FormSection } from '#/components/form/FormSection';
import { type FormGroup, picked } from '#/components/form/formRows';
import { useAppInfo } from '#/components/hooks/useAppInfo';
import { pickGoodsUnit } from '#/components/picker/pickers';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import {
  barsInUnits,
  hasAssistUnit,
  PACKS,
  packLabels,
  unitProblem,
  withGoodsAssistUnit,
} from '#/trade/goods/goodsUnits';
import type { GoodsDraft } from '#/trade/goods/record/goodsDraft';

export interface Params {
  units: GoodsDraft;
  onChange?: (units: GoodsDraft) => void;
}

/** Whether the units can be saved: each of the four has a name and a rate, and an assist unit has a rate. */
const isComplete = (item: GoodsDraft): boolean =>
  PACKS.every((pack) => item[`item${pack}Unit`] && item[`item${pack}Rate`]) &&
  (!item.itemAssistUnit || !!item.itemAssistRate);

const rateTitle = () => $t({ defaultMessage: '换算率' });

/** Returns the rows of the units. An assist unit locks all of them to the base unit. */
const packGroups = (item: GoodsDraft, locked: boolean): FormGroup<GoodsDraft>[] =>
  PACKS.map((pack) => ({
    rows: [
      {
        type: 'choice',
        title: packLabels()[pack],
        text: item[`item${pack}Unit`],
        locked,
        open: () =>
          picked(pickGoodsUnit({ value: item[`item${pack}Unit`], immutableRate: true }), (_, unit) => ({
            [`item${pack}Unit`]: unit,
          })),
      },
      { type: 'number', title: rateTitle(), field: `item${pack}Rate`, emptyAs: 'before', locked },
    ],
  }));

const assistGroup = (item: GoodsDraft): FormGroup<GoodsDraft> => ({
  rows: [
    {
      type: 'choice',
      title: $t({ defaultMessage: '辅助单位' }),
      text: item.itemAssistUnit,
      open: () => picked(pickGoodsUnit({ value: item.itemAssistUnit, immutableRate: false }), withGoodsAssistUnit),
    },
    { type: 'number', title: rateTitle(), field: 'itemAssistRate', emptyAs: 'before' },
  ],
});

function OtherUnits({ navigation, route }: ScreenProps<Params>) {
  const { units, onChange } = route.params;
  const [user, setting] = useAppInfo((state) => [state.user, state.setting]);
  const groups = (item: GoodsDraft) => [
    ...packGroups(item, setting.enableAssistUnit && !!item.itemAssistUnit),
    ...(hasAssistUnit(item, user, setting) ? [assistGroup(item)] : []),
  ];
  return (
    <FormSection
      navigation={navigation}
      value={units}
      onChange={(edited) => onChange?.({ ...edited, itemBars: barsInUnits(edited) })}
      check={unitProblem}
      isComplete={isComplete}
      groups={groups}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-info/other-units',
  component: OtherUnits,
  options: { title: $t({ defaultMessage: '其他单位' }) },
});
