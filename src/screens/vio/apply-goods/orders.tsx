import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import type { FilterField } from '#/components/filter/filterField';
import { timesOf } from '#/components/filter/getDuration';
import { useRequest } from '#/components/hooks/useRequest';
import type { SwipeAction } from '#/components/list/SwipeRow';
import { confirm } from '#/components/overlay/ask';
import { searchOwnBranch } from '#/components/picker/optionPickers';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { showDone } from '#/documents/resultPage';
import { giveBackApplication, openGoodsApplication } from '#/screens/vio/apply-goods/openApplication';
import { APPLY_EDIT } from '#/screens/vio/apply-goods/useApplication';
import { PRESET } from '#/services/dates/presets';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import type { User } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import { ApplicationCard } from '#/trade/goods/ApplicationCard';
import {
  appliedGoodsRecord,
  GoodsApplicationState,
  type NewGoodsApplication,
} from '#/trade/goods/application/application';
import { deleteNewGoodsApplication, getNewGoodsApplications } from '#/trade/goods/application/applyGoodsService';

interface Filter {
  date: number;
  branch?: Option<number>;
}

const fields = (): FilterField<Filter>[] => [
  { key: 'date', type: 'radio', label: $t({ defaultMessage: '申请日期' }), group: dateTypes() },
  {
    key: 'branch',
    type: 'select',
    label: $t({ defaultMessage: '申请门店' }),
    group: searchOwnBranch,
  },
];

/** Returns the branches of the request. Head office sees all applications, a shop only its own. */
export function branchesAskedFor({ branchNum, branchs }: Pick<User, 'branchNum' | 'branchs'>, chosen?: number): string {
  if (chosen !== undefined) return String(chosen);
  if (branchNum !== HEAD_OFFICE) return String(branchNum);
  return [...new Set([...branchs.map((branch) => branch.branchNum), branchNum])].join(',');
}

function findApplications({ keywords, filter, tab }: DocumentQuery<Filter>): Promise<NewGoodsApplication[]> {
  return getNewGoodsApplications({
    ...timesOf(filter.date),
    state: Number(tab),
    branchNums: branchesAskedFor(getSession().user, filter.branch?.value),
    keywords: keywords || undefined,
  });
}

/** The page size, as the back office returns all applications at once. */
const ALL = 1_000_000_000;

/** Shows the goods that shops have applied for. */
function Applications({ navigation }: ScreenProps) {
  const mayEdit = may(APPLY_EDIT);
  const { run: open } = useRequest(openGoodsApplication, {
    onSuccess: ({ order, images }) => {
      const { applyPositemFid, state } = order;
      if (mayEdit && state.stateCode === GoodsApplicationState.Pending)
        return navigate('vio/apply-goods/edit', { order, images });
      navigate('vio/goods-info/detail', {
        item: appliedGoodsRecord(order, images),
        from: 'applyGoods',
        applyPositemFid,
      });
    },
    onLate: ({ order }) => void giveBackApplication(order),
  });
  const { run: remove } = useRequest(deleteNewGoodsApplication, {
    onSuccess: () => showDone('vio/apply-goods/orders', { title: $t({ defaultMessage: '删除成功' }) }),
  });
  const actionsOf = ({ state, applyPositemFid = '' }: NewGoodsApplication): SwipeAction[] =>
    state.stateCode === GoodsApplicationState.Pending && may('新品申请删除')
      ? [
          {
            text: $t({ defaultMessage: '删除' }),
            onPress: async () => {
              const ok = $t({ defaultMessage: '确认' });
              if (await confirm($t({ defaultMessage: '是否确认删除？' }), { ok })) void remove(applyPositemFid);
            },
          },
        ]
      : [];

  return (
    <DocumentList<NewGoodsApplication, Filter>
      navigation={navigation}
      tabs={[
        { key: String(GoodsApplicationState.Pending), title: $t({ defaultMessage: '待审核' }) },
        {
          key: String(GoodsApplicationState.Approved),
          title: $t({ defaultMessage: '审核通过', description: 'state' }),
        },
        { key: String(GoodsApplicationState.Rejected), title: $t({ defaultMessage: '审核未通过' }) },
      ]}
      search={{
        placeholder: $t({ defaultMessage: '输入商品名称、代码、条码、助记码、审核人查询' }),
        delay: 500,
        filtersAbove: true,
      }}
      filter={{ defaultValue: { date: PRESET.threeDays }, data: fields() }}
      limit={ALL}
      fetch={findApplications}
      rowsOf={(rows) => rows.filter(({ posItemV2DTO }) => posItemV2DTO)}
      keyExtractor={({ applyPositemFid = '' }) => applyPositemFid}
      renderItem={(order) => {
        const { branchName, applyPositemCreateTime, posItemV2DTO: goods } = order;
        return (
          <ApplicationCard
            name={goods.itemName}
            pinyin={goods.itemPinyin}
            type={goods.itemType}
            code={goods.itemCode}
            barcode={goods.itemBarcode}
            branchName={branchName}
            time={applyPositemCreateTime}
            memo={goods.itemMemo}
            onPress={() => void open(order)}
          />
        );
      }}
      swipe={actionsOf}
      footer={
        <ConfirmFooter disabled={!mayEdit} onPress={() => navigate('vio/apply-goods/preselect')}>
          {$t({ defaultMessage: '新品申请' })}
        </ConfirmFooter>
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/apply-goods/orders',
  component: Applications,
  options: { title: $t({ defaultMessage: '新品申请' }) },
});
