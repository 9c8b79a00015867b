import dayjs from 'dayjs';
import { useState } from 'react';
import { PickItem } from '#/components/picker/PickItem';
import { type BranchName, pickBranches, pickSupplier } from '#/components/picker/pickers';
import { draftOf } from '#/documents/documentStore';
import { HeaderForm } from '#/documents/HeaderForm';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import type { Supplier } from '#/services/partners/partners';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { supplierPriceAdjustSlice } from '#/trade/purchase/priceAdjustment/priceAdjust';

const { initialState } = supplierPriceAdjustSlice;
const openGoods = () => navigate('vio/supplier-price-adjust/goods');
const unfinished = { slice: supplierPriceAdjustSlice, goOn: openGoods };

/** Chooses the supplier and the branches of new prices. */
function Preselect() {
  const user = useSession((state) => state.user);
  const [supplier, setSupplier] = useState<Supplier>();
  const [branches, setBranches] = useState<BranchName[]>(() =>
    user.branchs.filter(({ branchNum }) => branchNum === user.branchNum),
  );
  const draft = draftOf(supplierPriceAdjustSlice);

  const start = () => {
    if (!supplier) return;
    draft.set({
      order: {
        ...initialState.order,
        branchNum: user.branchNum,
        branchName: user.branchName,
        orderCreator: user.userName,
        orderState: 1,
        orderStateName: '制单',
        appliedBranchs: branches,
        supplierAdjustmentEffectiveDate: dayjs().format('YYYY-MM-DD 00:00:00'),
        supplierNum: supplier.supplierNum,
        supplierName: supplier.supplierName,
        images: [],
      },
    });
    openGoods();
  };

  return (
    <HeaderForm isComplete={!!supplier && branches.length > 0} onStart={start} unfinished={unfinished}>
      <PickItem
        title={$t({ defaultMessage: '供应商' })}
        extra={supplier?.supplierName}
        pick={() => pickSupplier()}
        onChange={setSupplier}
      />
      <PickItem
        title={$t({ defaultMessage: '门店' })}
        extra={branches.map(({ branchName }) => branchName).join(',')}
        pick={() => pickBranches({ value: branches })}
        onChange={setBranches}
      />
    </HeaderForm>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/supplier-price-adjust/preselect',
  component: Preselect,
  options: { title: $t({ defaultMessage: '供应商调价' }) },
});
