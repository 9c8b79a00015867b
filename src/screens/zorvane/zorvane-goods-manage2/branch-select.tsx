import { useEffect, useEffectEvent, useState } from 'react';
import { SubmitFooter } from '#/components/button/SubmitFooter';
import { useLoad } from '#/components/hooks/useLoad';
import { useSelection } from '#/components/hooks/useSelection';
import { CheckAll } from '#/components/input/CheckAll';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { ChoicePage } from '#/components/picker/ChoicePage';
import { ChosenCount } from '#/components/text/ChosenCount';
import { type Step, useSteps } from '#/documents/steps';
import type { MallOption } from '#/services/mall/mall';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import { type Shelving, shelve, shelvingChecks, storesWithout } from '#/trade/mall/goods/shelving';
import type { MallProductRow } from '#/trade/mall/goods/zorvaneProduct';
import { EDIT_GOODS } from '#/trade/mall/goods/zorvaneProductService';

export interface Params {
  productItem: MallProductRow;
}

const keyOf = ({ value }: MallOption) => value;

/** Puts goods of the library on sale in the chosen stores. */
function ShelveInStores({ navigation, route }: ScreenProps<Params>) {
  const { productItem: goods } = route.params;
  const found = useLoad(() => storesWithout(goods), [goods]);
  const chosen = useSelection<MallOption>([], keyOf);
  const [amount, keepAmount] = useState<number>();
  const leave = () => closeScreen(navigation, route);
  const take = useSteps(() => void found.reload());
  const step: Step<Shelving> = {
    text: $t({ defaultMessage: '上架' }),
    isOffered: () => may(EDIT_GOODS),
    checks: shelvingChecks,
    act: shelve,
    after: leave,
  };

  const isEverywhere = found.data?.length === 0;
  const tell = useEffectEvent(() =>
    Modal.alert(
      $t({ defaultMessage: '提示' }),
      $t({ defaultMessage: '商品已上架所有门店' }),
      [{ text: $t({ defaultMessage: '确定' }) }],
      undefined,
      { onClose: leave },
    ),
  );
  useEffect(() => {
    if (isEverywhere) tell();
  }, [isEverywhere]);

  return (
    <Loaded from={found}>
      {(stores) => {
        // An earlier try may have put the goods on sale in some of the stores.
        const open = chosen.items.filter(({ value }) => stores.some((store) => store.value === value));
        return (
          <ChoicePage<MallOption>
            data={stores}
            placeholder={$t({ defaultMessage: '输入名称查询' })}
            keyExtractor={keyOf}
            labelExtractor={({ label }) => label}
            filter={({ label }, text) => mentions(text, label)}
            multiple
            isChosen={chosen.has}
            onPress={chosen.press}
            footer={(visible) => {
              const hasAll = chosen.hasAll(visible);
              return (
                <SubmitFooter
                  left={<CheckAll checked={hasAll} onPress={() => chosen.choose(hasAll ? [] : visible)} />}
                  center={<ChosenCount count={open.length} />}
                  right={step.text}
                  disabled={!step.isOffered({ goods, stores: [] })}
                  onSubmit={() => void take(step, { goods, stores: open, amount, keepAmount })}
                />
              );
            }}
          />
        );
      }}
    </Loaded>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-goods-manage2/branch-select',
  component: ShelveInStores,
  options: { title: $t({ defaultMessage: '选择门店' }) },
});
