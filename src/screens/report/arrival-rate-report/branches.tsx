import { arrivals, WITHOUT_GOODS } from '#/screens/report/arrival-rate-report/arrival';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { DetailScreen } from '#/trade/report/DetailScreen';
import { byBranch } from '#/trade/report/groups';
import type { ShownReport } from '#/trade/report/report';

export type Params = Partial<ShownReport>;

/** Shows the arrived part of a product by branch. */
const Branches = (props: ScreenProps<Params>) => (
  <DetailScreen
    {...props}
    report={{
      ...arrivals([byBranch({ params: { outBranchName: 'VISIBLE', summary: '门店' } })]),
      params: WITHOUT_GOODS,
    }}
    hideGroups
    mayBeUnsorted={false}
    hasFilter={false}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'report/arrival-rate-report/branches',
  component: Branches,
  options: ({ route }) => ({ title: route.params?.title ?? '' }),
});
