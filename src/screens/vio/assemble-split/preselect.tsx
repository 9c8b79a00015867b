import { useState } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { ListItem } from '#/components/list/ListItem';
import { SwipeRow } from '#/components/list/SwipeRow';
import { Modal } from '#/components/overlay/Modal';
import { PickerItem } from '#/components/picker/PickerItem';
import { SelectStorehouses } from '#/components/picker/SelectStorehouses';
import { Tag } from '#/components/text/Tag';
import { draftOf } from '#/documents/documentStore';
import { HeaderForm } from '#/documents/HeaderForm';
import { useStorehouses } from '#/documents/useStorehouses';
import { pickAssemblyGoods } from '#/screens/vio/assemble-split/pickAssemblyGoods';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type AssembleSplitOrder, assembleSplitSlice } from '#/trade/production/assembly/assembleSplit';
import { type ChosenKit, createOrders } from '#/trade/production/assembly/newOrders';

const keyOf = ({ goods, lotItem }: ChosenKit): string => `${goods.itemNum}|${lotItem?.lotNumber ?? ''}`;

const openOrders = () => navigate('vio/assemble-split/create');

/** Begins orders of kits: chooses whether to assemble or to take apart, the storehouse and the kits. */
function Preselect() {
  const user = useSession((state) => state.user);
  const branch = user.branchs.find(({ branchNum }) => branchNum === user.branchNum);
  const storehouses = useStorehouses(branch?.branchNum);
  const storehouse = storehouses.chosen;
  const [assembleSplitType, setType] = useState<AssembleSplitOrder['assembleSplitType']>('组合');
  const [kits, setKits] = useState<ChosenKit[]>([]);
  const draft = draftOf(assembleSplitSlice);

  const { run: start } = useRequest(createOrders, {
    onSuccess: (orders) => {
      draft.set({ orders });
      openOrders();
    },
  });
  const add = async () => {
    if (!branch || !storehouse)
      return Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '请先选择仓库' }));
    const picked = await pickAssemblyGoods({ ...branch, ...storehouse, assembleSplitType });
    if (!picked) return;
    const [goods, lotItem] = picked;
    const kit = { goods, lotItem };
    setKits((now) => (now.some((each) => keyOf(each) === keyOf(kit)) ? now : [...now, kit]));
  };

  return (
    <HeaderForm
      isComplete={!!storehouse && kits.length > 0}
      onStart={() => branch && storehouse && void start({ assembleSplitType, branch, storehouse, kits })}
      unfinished={{ slice: assembleSplitSlice, goOn: openOrders }}
    >
      <PickerItem
        title={$t({ defaultMessage: '操作方式' })}
        value={assembleSplitType}
        onChange={setType}
        data={[
          { value: '组合', label: $t({ defaultMessage: '组合' }) },
          { value: '拆分', label: $t({ defaultMessage: '拆分' }) },
        ]}
      />
      <SelectStorehouses title={$t({ defaultMessage: '仓库' })} {...storehouses.picker} />
      <ListItem title={$t({ defaultMessage: '选择商品' })} arrow onPress={() => void add()} />
      {kits.map((kit) => (
        <SwipeRow
          key={keyOf(kit)}
          actions={[
            {
              text: $t({ defaultMessage: '移除' }),
              onPress: () => setKits((now) => now.filter((each) => keyOf(each) !== keyOf(kit))),
            },
          ]}
        >
          <ListItem
            title={kit.goods.itemName}
            extra={
              kit.lotItem && (
                <Tag type="primary" space="left">
                  {kit.lotItem.lotNumber}
                </Tag>
              )
            }
          />
        </SwipeRow>
      ))}
    </HeaderForm>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/assemble-split/preselect',
  component: Preselect,
  options: { title: $t({ defaultMessage: '组合拆分' }) },
});
