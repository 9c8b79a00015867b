import { FormSection } from '#/components/form/FormSection';
import { type FormRow, picked } from '#/components/form/formRows';
import { pickOption } from '#/components/picker/pickers';
import { presentLabelPage } from '#/services/mall/zorvaneMallService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { entryGroups } from '#/trade/mall/activity/entryGroups';
import type { PresentSetting, Presents } from '#/trade/mall/activity/rewards';

export interface Params {
  value: Presents;
  disabled?: boolean;
  onChange: (presents: Presents) => void;
}

const MOST_PRESENTS = 5;

const pickPresent = ({ id, name }: PresentSetting, chosen: readonly PresentSetting[]) =>
  pickOption<number>({
    title: $t({ defaultMessage: '选择赠送内容' }),
    value: id ? { value: id, label: name ?? '' } : undefined,
    fetch: () =>
      presentLabelPage({
        page_number: 1,
        page_size: 999,
        effective_states: ['IN_TIME'],
        selectedIds: chosen.flatMap((present) => present.id ?? []),
      }),
  });

const rowsOf = (present: PresentSetting, all: readonly PresentSetting[]): FormRow<PresentSetting>[] => [
  {
    type: 'choice',
    title: $t({ defaultMessage: '赠品' }),
    text: present.name,
    open: () => picked(pickPresent(present, all), (_, { value, label }) => ({ id: value, name: label })),
  },
  {
    type: 'number',
    title: $t({ defaultMessage: '赠品数量' }),
    field: 'amount',
    placeholder: $t({ defaultMessage: '输入数量' }),
    precision: 0,
    bounds: [1],
  },
];

const problemOf = ({ id, name, amount }: PresentSetting): string | undefined => {
  if (!id || !name) return $t({ defaultMessage: '请选择赠品' });
  return amount > 0 ? undefined : $t({ defaultMessage: '赠品数量最少为1' });
};

const mostRow = (count: number): FormRow<Presents> => ({
  type: 'number',
  title: $t({ defaultMessage: '每人可领取数量' }),
  field: 'present_max_amount_per_order',
  placeholder: $t({ defaultMessage: '默认全部' }),
  precision: 0,
  emptyAs: 'nothing',
  bounds: [1, count],
  locked: !count,
});

/** Changes the presents. A removal clears the number that a buyer may take. */
const withPresents = (held: Presents, update: (presents: PresentSetting[]) => PresentSetting[]): Partial<Presents> => {
  const presents = update(held.presents);
  return presents.length < held.presents.length ? { presents, present_max_amount_per_order: undefined } : { presents };
};

/** Edits the presents of a reward. */
function PresentDetail({ navigation, route: { params } }: ScreenProps<Params>) {
  const { value, disabled = false, onChange } = params;
  return (
    <FormSection<Presents>
      navigation={navigation}
      value={{ ...value, presents: value.presents.map((each) => ({ ...each, amount: each.amount || 1 })) }}
      onChange={onChange}
      check={({ presents }) => presents.map(problemOf).findLast(Boolean)}
      readOnly={disabled}
      keepsButton
      action={$t({ defaultMessage: '确定' })}
      groups={({ presents }, change) => [
        { rows: [mostRow(presents.length)] },
        ...entryGroups<Presents, PresentSetting>({
          entries: presents,
          rows: (present) => rowsOf(present, presents),
          put: withPresents,
          change,
          fresh: { amount: 1 },
          most: MOST_PRESENTS,
          add: $t({ defaultMessage: '新增赠品' }),
          remove: $t({ defaultMessage: '删除赠品' }),
          locked: disabled,
        }),
      ]}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-fulldiscount-promotion/present-detail',
  component: PresentDetail,
  options: { title: $t({ defaultMessage: '赠品明细' }) },
});
