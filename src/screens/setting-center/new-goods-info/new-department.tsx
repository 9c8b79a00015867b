import { useState } from 'react';
import { NewRecord } from '#/components/form/NewRecord';
import { shownRow } from '#/components/form/shownRow';
import { useOffer, useWaitToast } from '#/components/picker/useOffer';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { codeAfter } from '#/trade/goods/company/codeAfter';
import { createProductDepartment, getProductDepartmentMaxCode } from '#/trade/goods/company/newGoodsInfoService';

function NewDepartment(screen: ScreenProps) {
  const { data: largest, isLoading } = useOffer(getProductDepartmentMaxCode);
  useWaitToast(isLoading);
  const item_department_code = codeAfter(largest);
  const [draft, setDraft] = useState({ item_department_name: '', enabled_flag: true });
  return (
    <NewRecord
      {...screen}
      draft={draft}
      setDraft={setDraft}
      isComplete={!!draft.item_department_name.trim()}
      save={() => createProductDepartment({ item_department_code, ...draft })}
      rows={[
        shownRow($t({ defaultMessage: '部门代码' }), item_department_code),
        {
          type: 'text',
          title: $t({ defaultMessage: '部门名称' }),
          field: 'item_department_name',
          required: true,
          autoFocus: true,
          selectsOnFocus: true,
          placeholder: $t({ defaultMessage: '输入部门名称' }),
        },
        { type: 'switch', title: $t({ defaultMessage: '部门状态' }), field: 'enabled_flag' },
      ]}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'setting-center/new-goods-info/new-department',
  component: NewDepartment,
  options: { title: $t({ defaultMessage: '新建商品部门' }) },
});
