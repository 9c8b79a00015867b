import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { confirm } from '#/components/overlay/ask';
import { SpecCard } from '#/screens/setting-center/new-goods-info/SpecCard';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { GeneratedCodes, ItemSpec, ProductEditorValues } from '#/trade/goods/company/companyGoods';
import { withSpec } from '#/trade/goods/company/mainSpec';
import { productLineOf } from '#/trade/goods/company/productKinds';
import { PartList } from '#/trade/goods/PartList';

export interface Params {
  value?: ItemSpec[];
  item: ProductEditorValues;
  editable?: boolean;
  isNewGoods?: boolean;
  autoCode?: GeneratedCodes;
  itemApplication?: boolean;
  onChange?: (specs: ItemSpec[]) => void;
}

/** Shows the specs in which a product is sold. */
function Specs({ navigation, route }: ScreenProps<Params>) {
  const { value = [], onChange, ...params } = route.params;
  const { item, editable = false, itemApplication } = params;
  const line = useSession(({ user }) => productLineOf(user));
  const [specs, setSpecs, handBack] = useWorkingCopy(navigation, { value, onChange });

  const edit = (index?: number) =>
    navigation.navigate('setting-center/new-goods-info/product-spec-edit', {
      ...params,
      value: specs[index ?? -1],
      index,
      specItems: specs,
      onChange: (spec: ItemSpec) => setSpecs((held) => withSpec(held, spec, index ?? held.length, item, line)),
    });
  const remove = async (spec: ItemSpec) => {
    const isSure = await confirm($t({ defaultMessage: '确认删除规格？' }), { ok: $t({ defaultMessage: '确认' }) });
    if (isSure) setSpecs((held) => held.filter((other) => other !== spec));
  };
  /** The main spec can't be removed. */
  const actionsOf = (spec: ItemSpec) =>
    editable && !spec.main_spec_flag
      ? [{ text: $t({ defaultMessage: '删除' }), onPress: () => void remove(spec) }]
      : [];

  return (
    <PartList
      lines={specs}
      keyOf={({ spec_num, spec_code, spec_name }) => `${spec_num} ${spec_code} ${spec_name}`}
      draw={(spec, index) => (
        <SpecCard spec={spec} baseUnit={item.unit_name} itemApplication={itemApplication} onPress={() => edit(index)} />
      )}
      actionsOf={actionsOf}
      editable={editable}
      onAdd={() => edit()}
      onConfirm={handBack}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/product-spec-list',
  component: Specs,
  options: { title: $t({ defaultMessage: '规格明细' }) },
});
