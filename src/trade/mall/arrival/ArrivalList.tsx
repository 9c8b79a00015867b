import { useRef, useState } from 'react';
import { GoodsAvatar } from '#/components/goods/GoodsAvatar';
import { useLoad } from '#/components/hooks/useLoad';
import type { ListViewRef } from '#/components/list/ListView';
import { Loaded } from '#/components/page/Loaded';
import { Timer } from '#/components/page/Timer';
import { PickItem } from '#/components/picker/PickItem';
import { DocumentList } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { useSteps } from '#/documents/steps';
import { type ZorvaneUserBranch, zorvaneUserManagementRead } from '#/services/mall/zorvaneUserService';
import { navigate } from '#/services/navigation/rootNavigation';
import type { ScreenNavigation, ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { timeFacts } from '#/trade/mall/arrival/ArrivalTimes';
import {
  type ArrivalShop,
  arrivalFacts,
  awaitsShop,
  type GroupDistribution,
  isOrderingOver,
  keyOfArrival,
} from '#/trade/mall/arrival/arrival';
import type { ArrivalKind } from '#/trade/mall/arrival/arrivalKind';
import { confirmStep, mayConfirm } from '#/trade/mall/arrival/confirmStep';
import { pickMallStores } from '#/trade/mall/pickMallStores';

export interface ArrivalParams {
  /** The store that the user works for; read unless given. */
  user_branch?: ZorvaneUserBranch;
}

const tabs = () => [
  { key: 'true', title: $t({ defaultMessage: '待确认' }) },
  { key: 'false', title: $t({ defaultMessage: '已确认' }) },
  { key: 'null', title: $t({ defaultMessage: '历史记录' }) },
];
const PENDING = 'true';

interface Props extends ScreenProps<ArrivalParams> {
  kind: ArrivalKind;
}

/** The list of goods that a shop gets from group activities. */
export function ArrivalList({ navigation, route, kind }: Props) {
  const given = route.params?.user_branch;
  const [opened] = useState(given);
  const found = useLoad(async () => opened ?? (await zorvaneUserManagementRead()));
  return (
    <Loaded from={found}>
      {({ id, name = '', ...store }) => (
        <Arrivals
          navigation={navigation}
          kind={kind}
          own={id === undefined ? undefined : { ...store, value: id, label: name }}
        />
      )}
    </Loaded>
  );
}

interface ListProps {
  navigation: ScreenNavigation;
  kind: ArrivalKind;
  own: ArrivalShop | undefined;
}

function Arrivals({ navigation, kind, own }: ListProps) {
  const [shop, setShop] = useState(own);
  const list = useRef<ListViewRef<GroupDistribution>>(null);
  const take = useSteps(() => void list.current?.renew());
  /** Goods are ticked, as many arrive together. An activity is opened before it is confirmed. */
  const isTicked = kind.as === 'goods' && mayConfirm(kind);

  return (
    <Timer.Provider>
      <PickItem
        title={$t({ defaultMessage: '门店' })}
        extra={shop?.label}
        pick={() => pickMallStores(shop && [shop], { multiple: false })}
        onChange={([chosen]) => setShop(chosen)}
      />
      <DocumentList<GroupDistribution>
        ref={list}
        navigation={navigation}
        search={{ placeholder: kind.placeholder() }}
        tabs={tabs()}
        inputs={[shop?.value]}
        // The first answer holds all rows.
        fetch={async ({ page, keywords, tab: asked }) =>
          page > 1 ? [] : kind.find({ pending: JSON.parse(asked), branch_id: shop?.value, words: keywords })
        }
        keyExtractor={keyOfArrival}
        renderItem={(row) => (
          <DocumentRow
            number=""
            heading={row.product_name ?? row.promotion_name}
            picture={row.product_id !== undefined && <GoodsAvatar compress url={row.image?.url} size="lg" />}
            state={
              awaitsShop(row) && isOrderingOver(row)
                ? { type: 'process', text: $t({ defaultMessage: '可确认' }) }
                : undefined
            }
            facts={[...arrivalFacts(row), ...timeFacts(row)]}
            onPress={() => navigate(kind.detail, { [kind.as]: row, branch: shop } as never)}
          />
        )}
        selection={
          isTicked
            ? {
                tab: PENDING,
                leavesRows: true,
                outlivesSearch: true,
                refuse: (row) => (isOrderingOver(row) ? undefined : ''),
                actions: (rows, clear) => {
                  const step = confirmStep(kind, clear, false);
                  return [{ text: step.text, type: 'primary', onPress: () => void take(step, { shop, rows }) }];
                },
              }
            : undefined
        }
      />
    </Timer.Provider>
  );
}
