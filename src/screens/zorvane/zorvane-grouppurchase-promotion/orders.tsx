import { Modal } from '#/components/overlay/Modal';
import { showResult } from '#/documents/resultPage';
import type { Step } from '#/documents/steps';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { noRight } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { ActivityList } from '#/trade/mall/activity/ActivityList';
import { isOver, periodFact } from '#/trade/mall/activity/activity';
import { hasActivityRight } from '#/trade/mall/activity/activityKind';
import { toList } from '#/trade/mall/activity/activitySteps';
import {
  groupPurchase,
  type ListedPurchase,
  purchaseTypes,
  switchZorvaneFulldiscountPromotionOrder,
} from '#/trade/mall/group/groupPurchase';

const mayEdit = () => hasActivityRight(groupPurchase, '编辑');

const switchStep = ({ enable }: ListedPurchase): Step<ListedPurchase> => ({
  text: enable ? $t({ defaultMessage: '禁用' }) : $t({ defaultMessage: '启用' }),
  isOffered: (row) => !isOver(row) && mayEdit(),
  act: ({ id }) => switchZorvaneFulldiscountPromotionOrder({ id: id!, enable: !enable }),
  after: () => showResult({ again: toList(groupPurchase) }),
});

const openFigures = (item: ListedPurchase) =>
  mayEdit() ? navigate('zorvane/zorvane-grouppurchase-promotion/group-data', { item }) : Modal.error(noRight());

/** Refuses groups in steps and those with a commission, which the app can't edit. */
const refuse = ({ type }: ListedPurchase): string | undefined => {
  if (type === 'TIERED') return $t({ defaultMessage: '阶梯团暂不支持编辑' });
  return type === 'COMMISSION' ? $t({ defaultMessage: '佣金团暂不支持编辑' }) : undefined;
};

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-grouppurchase-promotion/orders',
  component: ({ navigation }: ScreenProps) => (
    <ActivityList
      navigation={navigation}
      kind={groupPurchase}
      create={$t({ defaultMessage: '新建拼团活动' })}
      types={{
        title: $t({ defaultMessage: '拼团类型' }),
        options: Object.entries(purchaseTypes()).map(([value, label]) => ({ value, label })),
      }}
      facts={(row) => [
        !isOver(row) && [
          $t({ defaultMessage: '启用状态：' }),
          row.enable
            ? $t({ defaultMessage: '启用', description: 'state' })
            : $t({ defaultMessage: '禁用', description: 'state' }),
        ],
        [$t({ defaultMessage: '活动类型：' }), purchaseTypes()[row.type ?? 'OFFICIAL']],
        periodFact(row),
      ]}
      refuse={refuse}
      steps={(row) => [switchStep(row)]}
      buttons={(row) => [{ text: $t({ defaultMessage: '数据' }), onPress: () => openFigures(row) }]}
      share={{ path: '/pages/grouppurchase/index?id=', since: '23.01.1001' }}
      arrival={{ route: 'zorvane/zorvane-grouppurchase-promotion/distribution', right: '审核' }}
    />
  ),
  options: { title: $t({ defaultMessage: '拼团活动' }) },
});
