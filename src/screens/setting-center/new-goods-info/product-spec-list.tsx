import { ButtonGroup } from '#/components/button/ButtonGroup';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { SwipeRow } from '#/components/list/SwipeRow';
import { VirtualList } from '#/components/list/VirtualList';
import { confirm } from '#/components/overlay/ask';
import { Footer } from '#/components/page/Footer';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { whitespace } from '#/components/theme/themeTokens';
import { SpecCard } from '#/screens/setting-center/new-goods-info/SpecCard';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { GeneratedCodes, ItemSpec, ProductEditorValues } from '#/trade/goods/company/companyGoods';
import { withSpec } from '#/trade/goods/company/mainSpec';
import { productLineOf } from '#/trade/goods/company/productKinds';

export interface Params {
  value?: ItemSpec[];
  item: ProductEditorValues;
  editable?: boolean;
  isNewGoods?: boolean;
  autoCode?: GeneratedCodes;
  itemApplication?: boolean;
  onChange?: (specs: ItemSpec[]) => void;
}

/** What a product is sold as. */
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
  /** Goods can't do without their main spec. */
  const actionsOf = (spec: ItemSpec) =>
    editable && !spec.main_spec_flag
      ? [{ text: $t({ defaultMessage: '删除' }), onPress: () => void remove(spec) }]
      : [];

  return (
    <Page>
      <VirtualList
        data={specs}
        keyExtractor={({ spec_num, spec_code, spec_name }) => `${spec_num} ${spec_code} ${spec_name}`}
        contentContainerStyle={{ gap: whitespace }}
        ListEmptyComponent={<NoData />}
        renderItem={({ item: spec, index }) => (
          <SwipeRow actions={actionsOf(spec)}>
            <SpecCard
              spec={spec}
              baseUnit={item.unit_name}
              itemApplication={itemApplication}
              onPress={() => edit(index)}
            />
          </SwipeRow>
        )}
      />
      {editable && (
        <Footer>
          <ButtonGroup
            actions={[
              { text: $t({ defaultMessage: '添加' }), type: 'primary', onPress: () => edit() },
              { text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: handBack },
            ]}
          />
        </Footer>
      )}
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/product-spec-list',
  component: Specs,
  options: { title: $t({ defaultMessage: '规格明细' }) },
});
