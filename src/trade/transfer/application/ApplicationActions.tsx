import { type HeaderAction, HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { usePrintOrder } from '#/devices/printing/usePrintOrder';
import { draftOf } from '#/documents/documentStore';
import { markStored } from '#/documents/openDocument';
import { showResult } from '#/documents/resultPage';
import { navigate, push } from '#/services/navigation/rootNavigation';
import { authUser } from '#/services/rights/authority';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  type Application,
  applicationPrice,
  isAwaitingReply,
  useApplicationOrder,
} from '#/trade/transfer/application/applicationDocument';
import { cancelTransferApplication, searchGoodsByOrder } from '#/trade/transfer/application/innerOrderService';
import { type InnerOrder, internalApplySlice } from '#/trade/transfer/application/internalApply';

/** Where the user goes on after a step: the list of the centre, or that of the shops. */
export const applicationList = (isCentre: boolean) =>
  ({
    text: $t({ defaultMessage: '继续操作' }),
    route: isCentre ? 'vio/center-internal-apply/orders' : 'vio/internal-apply/orders',
  }) as const;

/** A new application for those goods that can still be had. */
async function appliedAgain(order: InnerOrder): Promise<InnerOrder> {
  const offered = new Set((await searchGoodsByOrder(order)).map(({ itemNum }) => itemNum));
  return {
    ...order,
    innerOrderFid: '',
    innerOrderCreateTime: '',
    innerOrderDeadline: '',
    innerOrderStateCode: 1,
    orderUuid: undefined,
    attempt: undefined,
    innerOrderDetails: order.innerOrderDetails.filter(({ itemNum }) => offered.has(itemNum)),
  };
}

/** What can be done with a saved application as a whole. */
export function ApplicationActions({ application }: { application: Application }) {
  const order = useApplicationOrder(application);
  const { privileges, branchRdc } = useSession(({ user }) => user);
  const print = usePrintOrder('INNER_APPLY');
  const { run: applyAgain } = useRequest(appliedAgain, {
    onSuccess: (again) => {
      draftOf(internalApplySlice).set({ order: again });
      push('vio/internal-apply/goods');
      push('vio/internal-apply/order');
    },
  });
  const { run: cancel } = useRequest(cancelTransferApplication, {
    onSuccess: () => {
      markStored(application);
      showResult({ title: $t({ defaultMessage: '操作成功' }), again: applicationList(branchRdc), replaces: true });
    },
  });

  const isAudited = order.innerOrderStateCode > 1;
  const actions: (HeaderAction | false)[] = [
    { title: $t({ defaultMessage: '在线客服' }), onPress: () => navigate('homepage/contact-info') },
    !branchRdc &&
      isAudited && {
        title: $t({ defaultMessage: '再次申请' }),
        onPress: async () => {
          if (await confirm($t({ defaultMessage: '是否再次申请?' }))) void applyAgain(order);
        },
      },
    isAwaitingReply(order) &&
      authUser(privileges, '内部申请单作废') && {
        title: $t({ defaultMessage: '作废' }),
        onPress: async () => {
          if (await confirm($t({ defaultMessage: '是否确认作废?' }))) void cancel(order.innerOrderFid);
        },
      },
    isAudited &&
      authUser(privileges, '内部申请单打印') && {
        title: $t({ defaultMessage: '打印' }),
        onPress: () => void print(order, authUser(privileges, applicationPrice(order))),
      },
  ];
  return <HeaderOperators actions={actions.filter((action) => !!action)} />;
}
