import { HeaderAdd } from '#/components/header/HeaderAdd';
import { Authorized } from '#/components/session/Authorized';
import { NameList, type NameParams } from '#/screens/vio/goods-info/NameList';
import { getUnits } from '#/services/goods/goodsService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params extends NameParams {
  /** Offers the units with a fixed rate. Otherwise those with a floating one, as assist units have. */
  immutableRate?: boolean;
  /** "applyGoods" does not offer to add a unit. */
  from?: string;
}

function Units(screen: ScreenProps<Params>) {
  const type = screen.route.params?.immutableRate ? '固定换算' : '浮动换算';
  const load = async () =>
    (await getUnits()).filter(({ itemUnitType }) => itemUnitType === type).map(({ itemUnitName }) => itemUnitName);
  return <NameList {...screen} load={load} />;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-info/units',
  component: Units,
  options: ({ navigation, route }) => ({
    title: $t({ defaultMessage: '选择单位' }),
    headerRight:
      route.params?.from === 'applyGoods'
        ? undefined
        : () => (
            <Authorized authority="计量单位编辑">
              <HeaderAdd onPress={() => navigation.navigate('vio/goods-info/unit')} />
            </Authorized>
          ),
  }),
});
