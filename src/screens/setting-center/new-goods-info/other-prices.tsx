import { FormSection } from '#/components/form/FormSection';
import type { FormGroup, FormRow } from '#/components/form/formRows';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import type { Preferences } from '#/services/session/preferences';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { ProductEditorValues, SpecPrices } from '#/trade/goods/company/companyGoods';
import { mainSpecOf, withMainSpec } from '#/trade/goods/company/mainSpec';
import { mayPrice } from '#/trade/goods/company/productContext';

export interface Params {
  item: ProductEditorValues;
  editable?: boolean;
  onChange?: (item: ProductEditorValues) => void;
  itemApplication?: boolean;
}

type Row = FormRow<ProductEditorValues>;
type Level = 2 | 3 | 4;

/** Returns the further prices of each kind. Retail prices belong to the main spec. */
function groupsFor(
  item: ProductEditorValues,
  preferences: Preferences,
  mode: Pick<Params, 'itemApplication'>,
): FormGroup<ProductEditorValues>[] {
  const retailLocked = !mayPrice('零售价', '编辑', mode);
  const wholesaleLocked = !mayPrice('批发价', '编辑', mode);
  const retail = (title: string, level: Level): Row => {
    const field: keyof SpecPrices = `item_grade_level${level}_price`;
    return {
      type: 'number',
      title,
      precision: 4,
      emptyAs: 'nothing',
      visible: preferences[`level${level}Price`],
      locked: retailLocked,
      value: mainSpecOf(item)?.[field],
      follow: (held, price) => withMainSpec(held, (spec) => ({ ...spec, [field]: price })),
    };
  };
  const wholesale = (title: string, level: Level): Row => ({
    type: 'number',
    title,
    precision: 4,
    emptyAs: 'before',
    locked: wholesaleLocked,
    field: `item_level${level}_wholesale`,
  });
  return [
    {
      rows: mayPrice('零售价', '查询', mode)
        ? [
            retail($t({ defaultMessage: '售价2' }), 2),
            retail($t({ defaultMessage: '售价3' }), 3),
            retail($t({ defaultMessage: '售价4' }), 4),
          ]
        : [],
    },
    {
      rows: mayPrice('批发价', '查询', mode)
        ? [
            wholesale($t({ defaultMessage: '批发价2' }), 2),
            wholesale($t({ defaultMessage: '批发价3' }), 3),
            wholesale($t({ defaultMessage: '批发价4' }), 4),
          ]
        : [],
    },
  ];
}

function OtherPrices({ navigation, route }: ScreenProps<Params>) {
  const { item, editable = true, onChange, itemApplication } = route.params;
  const preferences = useSession((state) => state.preferences);
  return (
    <FormSection
      navigation={navigation}
      value={item}
      onChange={onChange}
      readOnly={!editable}
      groups={(held) => groupsFor(held, preferences, { itemApplication })}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/other-prices',
  component: OtherPrices,
  options: { title: $t({ defaultMessage: '其他价格' }) },
});
