import { useState } from 'react';
import { NewRecord } from '#/components/form/NewRecord';
import { useRequest } from '#/components/hooks/useRequest';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { optionsOf } from '#/services/text/sharedEnums';
import { codeAfter } from '#/trade/goods/company/codeAfter';
import { pickUnitGroup } from '#/trade/goods/company/companyPickers';
import { type ConvertType, type UnitForm, unitAdd, unitMaxCodeFetch } from '#/trade/goods/company/newGoodsInfoService';
import { convertTypes } from '#/trade/goods/company/productKinds';

type Draft = Omit<UnitForm, 'convert_type'> & { convert_type?: ConvertType };

const EMPTY: Draft = {
  unit_group_name: '',
  unit_group_id: '',
  unit_code: '',
  unit_name: '',
  convert_rate: 1,
  default_flag: false,
};

/** Codes of units begin with 0. */
const unitCodeAfter = (largest: number | string): string => codeAfter(largest).replace(/^(?!0)/, '0');

function NewUnit(screen: ScreenProps) {
  const [draft, setDraft] = useState(EMPTY);
  const { convert_type, convert_rate, unit_group_id, unit_group_name } = draft;
  const { run: propose } = useRequest(unitMaxCodeFetch, {
    onSuccess: (largest) => setDraft((held) => ({ ...held, unit_code: unitCodeAfter(largest) })),
  });
  const pickGroup = async () => {
    const group = await pickUnitGroup({ value: unit_group_name });
    if (!group) return undefined;
    void propose(String(group.id));
    return () => ({ unit_group_id: String(group.id), unit_group_name: group.name });
  };
  return (
    <NewRecord
      {...screen}
      draft={draft}
      setDraft={setDraft}
      isComplete={!!(unit_group_id && unit_group_name && convert_type && convert_rate)}
      save={async () => convert_type && unitAdd({ ...draft, convert_type })}
      rows={[
        {
          type: 'choice',
          title: $t({ defaultMessage: '基本单位分组' }),
          required: true,
          text: unit_group_name,
          open: pickGroup,
        },
        {
          type: 'text',
          title: $t({ defaultMessage: '基本单位代码' }),
          field: 'unit_code',
          required: true,
          autoFocus: true,
          placeholder: $t({ defaultMessage: '输入基本单位代码' }),
        },
        {
          type: 'text',
          title: $t({ defaultMessage: '基本单位名称' }),
          field: 'unit_name',
          required: true,
          placeholder: $t({ defaultMessage: '输入基本单位名称' }),
        },
        {
          type: 'options',
          title: $t({ defaultMessage: '换算方式' }),
          field: 'convert_type',
          required: true,
          options: optionsOf(convertTypes()),
        },
        {
          type: 'number',
          title: $t({ defaultMessage: '换算率' }),
          field: 'convert_rate',
          required: true,
          precision: 3,
        },
        { type: 'switch', title: $t({ defaultMessage: '默认标记' }), field: 'default_flag' },
      ]}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'setting-center/new-goods-info/new-unit',
  component: NewUnit,
  options: { title: $t({ defaultMessage: '新增基本单位' }) },
});
