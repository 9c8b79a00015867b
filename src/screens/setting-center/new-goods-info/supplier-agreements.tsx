import { getDuration } from '#/components/filter/getDuration';
import { useFilter } from '#/components/hooks/useFilter';
import { useLoad } from '#/components/hooks/useLoad';
import { SearchBarFilter } from '#/components/list/SearchBarFilter';
import { tellFailure } from '#/components/overlay/tellFailure';
import { LoadFailure } from '#/components/page/LoadFailure';
import { Page } from '#/components/page/Page';
import { MultiSelect } from '#/components/picker/MultiSelect';
import { useWaitToast } from '#/components/picker/useOffer';
import { Text } from '#/components/text/Text';
import { PRESET } from '#/services/dates/presets';
import { messageOf } from '#/services/http/reply';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import { dateTypes } from '#/services/text/sharedEnums';
import { wordOptions } from '#/services/text/storedWords';
import type { SupplierAgreementRecord } from '#/trade/goods/company/companyGoods';
import { type CentreAgreementQuery, getSupplierAgreementList } from '#/trade/goods/company/newGoodsInfoService';
import { CONSIGNMENT, JOINT_OPERATION, PURCHASE_AND_SALE } from '#/trade/goods/company/productKinds';

export interface Params {
  value?: SupplierAgreementRecord[];
  multiple?: boolean;
  supplier_num?: number;
  supplier_nums?: number[];
  onChange?: (chosen: SupplierAgreementRecord[]) => void;
}

type Filter = Pick<CentreAgreementQuery, 'date_type' | 'supplier_agreement_type'> & { range: number };

/** Filters the agreements that are valid today. */
const TODAY: Filter = { date_type: '有效时间', range: PRESET.today, supplier_agreement_type: undefined };

const filterFields = () => [
  {
    key: 'date_type' as const,
    label: $t({ defaultMessage: '时间类型' }),
    type: 'radio' as const,
    group: [
      { value: '制单时间', label: $t({ defaultMessage: '制单时间' }) },
      { value: '审核时间', label: $t({ defaultMessage: '审核时间' }) },
      { value: '签订时间', label: $t({ defaultMessage: '签订时间' }) },
      { value: '有效时间', label: $t({ defaultMessage: '有效时间' }) },
    ],
  },
  { key: 'range' as const, label: $t({ defaultMessage: '时间范围' }), type: 'radio' as const, group: dateTypes() },
  {
    key: 'supplier_agreement_type' as const,
    label: $t({ defaultMessage: '合同类型' }),
    type: 'radio' as const,
    group: wordOptions([PURCHASE_AND_SALE, JOINT_OPERATION, CONSIGNMENT]),
  },
];

function Agreements({ navigation, route }: ScreenProps<Params>) {
  const { value = [], multiple = false, supplier_num, supplier_nums, onChange } = route.params ?? {};
  const filter = useFilter<Filter>({ defaultValue: TODAY, data: filterFields() });
  const { range, date_type, supplier_agreement_type } = filter.state;
  const load = () => {
    const [start, end] = getDuration(range);
    return getSupplierAgreementList({
      offset: 0,
      limit: 1000,
      date_start: `${start} 00:00:00`,
      date_end: `${end} 23:59:59`,
      supplier_num,
      supplier_nums,
      date_type,
      supplier_agreement_type,
    });
  };
  const { data, error, isLoading, reload } = useLoad(
    load,
    [range, date_type, supplier_agreement_type, supplier_num, supplier_nums],
    { onError: tellFailure },
  );
  useWaitToast(isLoading);
  const confirm = (chosen: SupplierAgreementRecord[]) => {
    closeScreen(navigation, route);
    onChange?.(chosen);
  };

  return (
    <Page>
      <MultiSelect
        placeholder={$t({ defaultMessage: '输入合同名称或者编号查询' })}
        right={<SearchBarFilter onPress={filter.toggleModal} />}
        data={data}
        failure={error !== undefined && <LoadFailure message={messageOf(error)} onRetry={() => void reload()} />}
        value={value}
        multiple={multiple}
        keyExtractor={({ supplier_agreement_no }) => supplier_agreement_no}
        labelExtractor={({ agreement_name = '' }) => agreement_name}
        filter={({ supplier_agreement_no, agreement_name }, text) =>
          mentions(text, agreement_name, supplier_agreement_no)
        }
        renderItem={({ supplier_agreement_no, agreement_name }) => (
          <>
            <Text size="h3" color="dark">
              {supplier_agreement_no}
            </Text>
            <Text size="h4" color="grey">
              {agreement_name}
            </Text>
          </>
        )}
        onChange={confirm}
      />
      {filter.modal}
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/supplier-agreements',
  component: Agreements,
  options: { title: $t({ defaultMessage: '选择供应商合同' }) },
});
