import { useState } from 'react';
import { SubmitFooter } from '#/components/button/SubmitFooter';
import { Page } from '#/components/page/Page';
import { ChoiceTree } from '#/components/picker/ChoiceTree';
import { useOffer } from '#/components/picker/useOffer';
import { ChosenCount } from '#/components/text/ChosenCount';
import { getRegions } from '#/services/branch/branches';
import { regionTree } from '#/services/branch/regionTree';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

export interface Params {
  value?: Option<number>[];
  onChange?: (regions: Option<number>[]) => void;
}

function SelectBranchRegions({ navigation, route }: ScreenProps<Params>) {
  const { value = [], onChange } = route.params ?? {};
  const branches = useSession(({ user }) => user.branchs);
  const { data: regions } = useOffer(() => getRegions());
  const [chosen, setChosen] = useState<ReadonlySet<number>>(() => new Set(value.map((region) => region.value)));

  const confirm = () => {
    // Without the list no region was chosen, so the opener's choice stays.
    if (regions) {
      const found = regions.filter(({ branchRegionNum }) => chosen.has(branchRegionNum));
      onChange?.(
        found.map(({ branchRegionName, branchRegionNum }) => ({ label: branchRegionName, value: branchRegionNum })),
      );
    }
    closeScreen(navigation, route);
  };

  return (
    <Page>
      <ChoiceTree nodes={regions && regionTree(regions, branches)} chosen={chosen} onChange={setChosen} />
      <SubmitFooter
        left={<ChosenCount count={chosen.size} />}
        center={false}
        right={$t({ defaultMessage: '确定' })}
        onSubmit={confirm}
      />
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'common/select-branch-regions',
  component: SelectBranchRegions,
  options: { title: $t({ defaultMessage: '选择门店区域' }) },
});
