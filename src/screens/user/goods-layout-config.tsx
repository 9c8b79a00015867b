import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { SwitchItem } from '#/components/input/SwitchItem';
import { List } from '#/components/list/List';
import { Modal } from '#/components/overlay/Modal';
import { Page } from '#/components/page/Page';
import { PickerItem } from '#/components/picker/PickerItem';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { UploadGoodsLayout } from '#/screens/user/UploadGoodsLayout';
import { fieldGroupsOf, type GoodsField, type GoodsListKey, goodsFields } from '#/services/goods/goodsFields';
import { fieldLabel, mostFields, PUBLISHED_LISTS, readLayout, withField } from '#/services/goods/goodsLayouts';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { setItem } from '#/services/session/preferences';
import { dispatch, getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

export interface Params {
  /** The name of the list. */
  title: string;
  key: GoodsListKey;
}

/** Returns an empty option, and the numbers up to the last one. */
const upTo = (last: number) => [
  { label: $t({ defaultMessage: '请选择' }), value: 0 },
  ...Array.from({ length: last }, (_, i) => ({ label: String(i + 1), value: i + 1 })),
];

/** Chooses the fields that a product list shows under each name, in their order. */
function GoodsLayoutConfig({ navigation, route }: ScreenProps<Params>) {
  const { key } = route.params;
  const user = useSession((state) => state.user);
  const setting = useSession((state) => state.setting);
  const { select, ext, join, inputs = [], qtyInputs = [], timeInputs = [] } = fieldGroupsOf(key, user);
  const facts = [...select, ...ext.filter((field) => setting[field as 'itemExtend1Name'])];
  const [chosen, setChosen] = useState(() => {
    const stored = [...readLayout(getSession().preferences.goodsLayout[key])];
    // A field without a row can't be switched off, so it would take the place of another one for good.
    return readLayout(stored.filter(([field]) => facts.includes(field) || join.includes(field)));
  });
  const labels = goodsFields();

  const choose = (field: GoodsField, span: number | null | undefined) => setChosen(withField(chosen, field, span));
  const drawSwitch = (field: GoodsField) => (
    <SwitchItem
      key={field}
      title={fieldLabel(field, setting)}
      value={chosen.has(field)}
      onValueChange={(on) => choose(field, on ? null : undefined)}
    />
  );
  const drawSpan = (field: GoodsField, title: string, last: number) => (
    <PickerItem
      key={field}
      title={title}
      data={upTo(last)}
      value={chosen.get(field)}
      onChange={(span) => choose(field, span || undefined)}
    />
  );
  const drawFigure = (field: GoodsField) => {
    const label = labels[field];
    if (inputs.includes(field) || qtyInputs.includes(field))
      return drawSpan(field, $t({ defaultMessage: '{label}(天内)' }, { label }), 14);
    if (timeInputs.includes(field)) return drawSpan(field, $t({ defaultMessage: '{label}(时间)' }, { label }), 24);
    return drawSwitch(field);
  };

  const confirm = () => {
    const most = mostFields(key, user);
    if (chosen.size > most) return Modal.error($t({ defaultMessage: '最多开启{most}个字段' }, { most }));
    navigation.goBack();
    dispatch(setItem({ goodsLayout: { ...getSession().preferences.goodsLayout, [key]: [...chosen] } }));
  };

  return (
    <Page>
      <ScrollView contentContainerStyle={styles.groups}>
        <List renderHeader={$t({ defaultMessage: '档案字段' })}>{facts.map(drawSwitch)}</List>
        {join.length > 0 && <List renderHeader={$t({ defaultMessage: '汇总字段' })}>{join.map(drawFigure)}</List>}
      </ScrollView>
      <ConfirmFooter onPress={confirm} />
    </Page>
  );
}

const styles = StyleSheet.create({ groups: { gap: whitespace, paddingBottom: whitespace_lg } });

export const StackScreen = defineScreen<Params>({
  name: 'user/goods-layout-config',
  component: GoodsLayoutConfig,
  options: ({ route: { params } }) => ({
    title: params?.title,
    headerRight: () => PUBLISHED_LISTS.includes(params.key) && <UploadGoodsLayout type={params.key} />,
  }),
});
