import { Filter } from '#/components/filter/Filter';
import type { FilterField } from '#/components/filter/filterField';
import { useLoad } from '#/components/hooks/useLoad';
import { SwitchBtn } from '#/components/input/SwitchBtn';
import { pickRegions } from '#/components/picker/pickers';
import { type BranchFilter, noBranchFilter } from '#/services/branch/branchChoice';
import { getBranchLabels } from '#/services/branch/branches';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { wordOptions } from '#/services/text/storedWords';

const fieldsOf = (labels: Option<number>[] | undefined): FilterField<BranchFilter>[] => {
  const all = $t({ defaultMessage: '全部' });
  const first: FilterField<BranchFilter>[] = [
    {
      key: 'type',
      label: $t({ defaultMessage: '门店类型' }),
      group: [{ value: '', label: all }, ...wordOptions(['直营', '加盟'])],
    },
    {
      key: 'regions',
      label: $t({ defaultMessage: '门店区域' }),
      group: ({ regions }) => pickRegions({ value: regions }),
    },
  ];
  if (!labels) return first;
  return [
    ...first,
    { key: 'label', label: $t({ defaultMessage: '门店标签' }), group: [{ value: 0, label: all }, ...labels] },
    {
      key: 'state',
      label: $t({ defaultMessage: '门店状态' }),
      group: [{ value: '', label: all }, ...wordOptions(['待开业', '试营业', '正常', '闭店'])],
    },
    {
      key: 'hideClosed',
      label: $t({ defaultMessage: '隐藏关闭门店' }),
      render: ({ hideClosed }, change) => (
        <SwitchBtn aria-label={$t({ defaultMessage: '隐藏关闭门店' })} value={hideClosed} onValueChange={change} />
      ),
    },
  ];
};

/** Returns the labels that the head office has put on branches; undefined while they load. */
export function useBranchLabels(): Option<number>[] | undefined {
  const { data: labels } = useLoad(() => getBranchLabels());
  return labels?.map(({ labelId, labelName }) => ({ value: labelId, label: labelName }));
}

interface Props {
  labels: Option<number>[] | undefined;
  value: BranchFilter;
  onConfirm: (filter: BranchFilter) => void;
}

/** Filters the offered branches. If the labels can't be read, it only offers type and region. */
export const BranchFilterPanel = ({ labels, value, onConfirm }: Props) => (
  <Filter data={fieldsOf(labels)} value={value} defaultValue={noBranchFilter} onConfirm={onConfirm} />
);
