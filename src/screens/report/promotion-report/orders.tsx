import { useState } from 'react';
import type { FilterField } from '#/components/filter/filterField';
import { oneDay, Queries } from '#/components/filter/Queries';
import { useRequest } from '#/components/hooks/useRequest';
import { Page } from '#/components/page/Page';
import { Timer } from '#/components/page/Timer';
import { ReportBranchChip } from '#/components/picker/ReportBranchChip';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { PromotionListItem } from '#/screens/report/promotion-report/PromotionListItem';
import {
  type ActivitiesPage,
  getActivitiesNew,
  getActivity,
  type ListedPromotion,
} from '#/screens/report/promotion-report/promotions';
import { getBranchesRange } from '#/services/branch/branchRange';
import { paging } from '#/services/http/paging';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { formatTimeToServer } from '#/trade/report/serverTime';

const MADE_AT = 1;
const VALID_AT = 2;
interface Filter {
  branchType: number;
}

const filterFields = (): FilterField<Filter>[] => [
  {
    key: 'branchType',
    type: 'radio',
    label: $t({ defaultMessage: '门店选择类型' }),
    group: [
      { label: $t({ defaultMessage: '制单门店' }), value: MADE_AT },
      { label: $t({ defaultMessage: '应用门店' }), value: VALID_AT },
    ],
  },
];

const TO_COME = '1';
const tabs = () => [
  { key: '2', title: $t({ defaultMessage: '进行中' }) },
  { key: TO_COME, title: $t({ defaultMessage: '待开始' }) },
  { key: '3', title: $t({ defaultMessage: '历史促销' }) },
];

/** Returns the branch that the user works for, or the first one. */
function usualBranches(): Option<number>[] {
  const { branchs, branchNum } = getSession().user;
  const branch = branchs.find((each) => each.branchNum === branchNum) ?? branchs[0];
  return branch ? [{ label: branch.branchName, value: branch.branchNum }] : [];
}

/** The screens of promotions of other kinds. */
const OTHERS: Record<string, 'retail/pos-excess-special/detail' | 'retail/pos-excess-price/detail'> = {
  超量特价: 'retail/pos-excess-special/detail',
  促销折扣: 'retail/pos-excess-price/detail',
};

/** Shows running, coming and past promotions at the tills. */
function Promotions({ navigation }: ScreenProps) {
  const [branches, setBranches] = useState(usualBranches);
  const [period, setPeriod] = useState(oneDay);
  const [tab, setTab] = useState('2');

  const fetch = ({ page, limit, keywords, filter, tab: state }: DocumentQuery<Filter>) =>
    getActivitiesNew({
      ...paging(page, limit),
      state: Number(state),
      dateFrom: formatTimeToServer(`${period.start} 00:00:00`),
      dateTo: formatTimeToServer(`${period.end} 23:59:59`),
      dateType: '促销时间',
      orderFid: keywords,
      ...(filter.branchType === MADE_AT
        ? { branchNums: branches.map(({ value }) => value).join() }
        : { applyBranchNums: getBranchesRange(branches).join() }),
    });
  const { run: open } = useRequest(
    async ({ policyType, policyNo }: ListedPromotion) => {
      if (policyType === '促销特价') {
        const activity = await getActivity(policyNo);
        return () => navigation.navigate('report/promotion-report/order', { activity });
      }
      const route = OTHERS[policyType];
      return route ? () => navigation.navigate(route, { id: policyNo, isFromAnalysis: true }) : undefined;
    },
    { onSuccess: (go) => go?.(), toast: $t({ defaultMessage: '加载中' }) },
  );

  return (
    <Page>
      <Queries
        value={period}
        onChange={setPeriod}
        limitTime={tab !== TO_COME}
        other={<ReportBranchChip multiple value={branches} onChange={setBranches} />}
      />
      <Timer.Provider>
        <DocumentList<ListedPromotion, Filter, ActivitiesPage>
          navigation={navigation}
          search={{ placeholder: $t({ defaultMessage: '输入促销单号查询' }) }}
          filter={{ defaultValue: { branchType: MADE_AT }, data: filterFields() }}
          tabs={tabs()}
          onTab={setTab}
          inputs={[branches, period]}
          fetch={fetch}
          rowsOf={(answer) => answer?.list ?? []}
          gap={0}
          keyExtractor={({ policyNo }) => policyNo}
          renderItem={(promotion) => <PromotionListItem item={promotion} onPress={open} />}
        />
      </Timer.Provider>
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'report/promotion-report/orders',
  component: Promotions,
  options: { title: $t({ defaultMessage: '促销活动列表' }) },
});
