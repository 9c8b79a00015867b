import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { CentreSupplierRecord } from '#/trade/goods/company/companyGoods';
import { getSupplierList } from '#/trade/goods/company/newGoodsInfoService';
import { RecordPicker } from '#/trade/goods/company/RecordPicker';

export interface Params {
  supplier?: CentreSupplierRecord;
  onChange?: (supplier: CentreSupplierRecord) => void;
}

function Suppliers(screen: ScreenProps<Params>) {
  const { supplier, onChange } = screen.route.params ?? {};
  const branch_num = useSession(({ user }) => user.branchNum);
  return (
    <RecordPicker
      {...screen}
      placeholder={$t({ defaultMessage: '输入供应商名称查询' })}
      delay={300}
      pinned={supplier}
      fetch={({ page, limit, keywords }) =>
        getSupplierList({ page, size: limit, keyword: keywords, branch_num, supplier_actived: true })
      }
      keyOf={({ supplier_num }) => supplier_num}
      titleOf={({ supplier_name = '' }) => supplier_name}
      isChosen={({ supplier_num }) => supplier_num === supplier?.supplier_num}
      onPick={onChange}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/suppliers',
  component: Suppliers,
  options: { title: $t({ defaultMessage: '供应商' }) },
});
