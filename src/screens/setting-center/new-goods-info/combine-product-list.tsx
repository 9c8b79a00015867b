import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { SwipeRow } from '#/components/list/SwipeRow';
import { VirtualList } from '#/components/list/VirtualList';
import { confirm } from '#/components/overlay/ask';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { whitespace } from '#/components/theme/themeTokens';
import { ComponentCard } from '#/screens/setting-center/new-goods-info/ComponentCard';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { AddFooter } from '#/trade/goods/AddFooter';
import { costOf } from '#/trade/goods/company/combination';
import type { CombineItem, ProductEditorValues } from '#/trade/goods/company/companyGoods';

export interface Params {
  value?: CombineItem[];
  /** The combined goods. */
  item: ProductEditorValues;
  editable?: boolean;
  onChange?: (list: CombineItem[], cost?: number) => void;
}

/** Shows the components of combined goods. */
function Combination({ navigation, route }: ScreenProps<Params>) {
  const { value = [], item, editable = false, onChange } = route.params;
  const [list, setList, handBack] = useWorkingCopy(navigation, {
    value,
    onChange: (edited) => onChange?.(edited, costOf(edited, item.item_type)),
  });

  const edit = (component?: CombineItem) =>
    navigation.navigate('setting-center/new-goods-info/combine-product-edit', {
      value: component,
      itemNums: list.map(({ combined_item_num }) => combined_item_num),
      item,
      editable,
      onChange: (edited: CombineItem) =>
        setList((held) =>
          component
            ? held.map((other) =>
                other.combined_item_num === component.combined_item_num ? { ...other, ...edited } : other,
              )
            : [...held, edited],
        ),
    });
  const remove = async ({ combined_item_num: num }: CombineItem) => {
    if (await confirm($t({ defaultMessage: '确认删除组合商品？' })))
      setList((held) => held.filter(({ combined_item_num }) => combined_item_num !== num));
  };
  const clear = async () => {
    if (await confirm($t({ defaultMessage: '请确认是否清空商品列表?' }))) setList([]);
  };
  useHeaderActions(
    navigation,
    editable ? [{ title: $t({ defaultMessage: '清空' }), onPress: () => void clear() }] : undefined,
  );

  return (
    <Page>
      <VirtualList
        data={list.filter((component) => component.item?.length)}
        keyExtractor={({ combined_item_num }) => String(combined_item_num)}
        contentContainerStyle={{ gap: whitespace }}
        ListEmptyComponent={<NoData text={$t({ defaultMessage: '暂无数据~' })} />}
        renderItem={({ item: component }) => (
          <SwipeRow onRemove={editable ? () => void remove(component) : undefined}>
            <ComponentCard component={component} onPress={() => edit(component)} />
          </SwipeRow>
        )}
      />
      {editable && (
        <AddFooter onAdd={() => edit()} onConfirm={handBack}>
          {$t({ defaultMessage: '添加商品' })}
        </AddFooter>
      )}
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/combine-product-list',
  component: Combination,
  options: { title: $t({ defaultMessage: '组合明细' }) },
});
