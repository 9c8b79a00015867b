import { Text } from '#/components/text/Text';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { yesOrNo } from '#/services/text/yesOrNo';
import type { SpecRow, SpecScene } from '#/trade/goods/company/companyGoods';
import { getCombineProductSpecList, getSpecByItemNum } from '#/trade/goods/company/newGoodsInfoService';
import { sceneNames } from '#/trade/goods/company/productKinds';
import { RecordPicker, WHOLE } from '#/trade/goods/company/RecordPicker';

export interface Params {
  itemNum?: string;
  mainFlag?: boolean;
  /** False offers all specs, also those that combined goods can't contain. */
  combineProduct?: boolean;
  value?: Pick<SpecRow, 'spec_num'>;
  onSelect?: (spec: SpecRow) => void;
}

const SCENES: SpecScene[] = ['ONLINE', 'OFFLINE', 'WHOLESALE'];

function SpecFacts({ spec_code = '', convert_rate, scene_list = [], weight_flag }: SpecRow) {
  const names = sceneNames();
  const scenes = SCENES.filter((scene) => scene_list.includes(scene)).map((scene) => names[scene]);
  const facts = [
    $t({ defaultMessage: '规格代码：{code}' }, { code: spec_code }),
    $t({ defaultMessage: '换算率：{rate}' }, { rate: convert_rate ?? '' }),
    $t({ defaultMessage: '应用场景：{scenes}' }, { scenes: scenes.join(',') }),
    $t({ defaultMessage: '是否称重：' }),
  ];
  return (
    <>
      {facts.join('\n')}
      <Text size="h4" color={weight_flag ? 'primary' : 'error'}>
        {yesOrNo(weight_flag)}
      </Text>
    </>
  );
}

/** Chooses a spec of a product. */
function Specs(screen: ScreenProps<Params>) {
  const { itemNum: item_num = '', mainFlag: main_flag, combineProduct = true, value, onSelect } = screen.route.params;
  const find = combineProduct ? getCombineProductSpecList : getSpecByItemNum;
  return (
    <RecordPicker<SpecRow>
      {...screen}
      limit={WHOLE}
      fetch={() => find({ item_num, main_flag })}
      keyOf={({ spec_num = '' }) => spec_num}
      titleOf={({ spec_name }) => (
        <Text size="h3" color="dark" fontWeight="bold">
          {spec_name}
        </Text>
      )}
      noteOf={(spec) => <SpecFacts {...spec} />}
      isChosen={({ spec_num }) => spec_num === value?.spec_num}
      onPick={onSelect}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/combine-product-spec',
  component: Specs,
  options: { title: $t({ defaultMessage: '商品规格' }) },
});
