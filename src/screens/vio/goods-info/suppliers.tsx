import { useEffect, useEffectEvent, useRef } from 'react';
import { HeaderAdd } from '#/components/header/HeaderAdd';
import { Search } from '#/components/list/Search';
import { ChoiceRow } from '#/components/picker/ChoiceRow';
import { paging } from '#/services/http/paging';
import { closeScreen } from '#/services/navigation/closeScreen';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSuppliers, type Supplier } from '#/services/partners/partners';
import { $t } from '#/services/text/intl';
import { newGoodsSupplier, type SupplierRecord } from '#/trade/purchase/supplier/supplier';

type KnownSupplier = Pick<Supplier, 'supplierNum' | 'supplierName'> & Partial<Supplier>;

export interface Params {
  /** The current supplier, which is listed first. */
  supplier?: KnownSupplier;
  onChange?: (supplier: KnownSupplier) => void;
  /** "applyGoods" does not offer to add a supplier. */
  from?: string;
  /** A supplier that was added from this screen. It is returned unless another one is chosen. */
  added?: KnownSupplier;
}

function Suppliers({ navigation, route }: ScreenProps<Params>) {
  const { supplier, added, onChange } = route.params ?? {};
  const present = added ?? supplier;
  const chosen = useRef<KnownSupplier>(undefined);

  const handOver = useEffectEvent(() => {
    const picked = chosen.current ?? added;
    if (picked && picked.supplierNum !== supplier?.supplierNum) onChange?.(picked);
  });
  useEffect(() => navigation.addListener('beforeRemove', () => handOver()), [navigation]);
  const choose = (picked: KnownSupplier) => {
    chosen.current = picked;
    closeScreen(navigation, route);
  };

  return (
    <Search<Supplier>
      preFetch
      delay={300}
      placeholder={$t({ defaultMessage: '输入供应商名称查询' })}
      fetch={({ page, limit, keywords }) => getSuppliers({ ...paging(page, limit), queryWord: keywords })}
      keyExtractor={({ supplierNum }) => String(supplierNum)}
      extraData={present?.supplierNum}
      ListHeaderComponent={
        present ? (
          <ChoiceRow chosen onPress={() => choose(present)}>
            {present.supplierName}
          </ChoiceRow>
        ) : null
      }
      renderItem={({ item }) =>
        item.supplierNum === present?.supplierNum ? null : (
          <ChoiceRow chosen={false} onPress={() => choose(item)}>
            {item.supplierName}
          </ChoiceRow>
        )
      }
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-info/suppliers',
  component: Suppliers,
  options: ({ navigation, route }) => {
    const add = () => {
      const cb = ({ supplierNum, supplierName }: SupplierRecord) =>
        supplierNum && navigation.setParams({ added: { supplierNum, supplierName } });
      navigate('vio/supplier-manage/detail', { supplier: newGoodsSupplier, cb });
    };
    return {
      title: $t({ defaultMessage: '选择供应商' }),
      headerRight: route.params?.from === 'applyGoods' ? undefined : () => <HeaderAdd onPress={add} />,
    };
  },
});
