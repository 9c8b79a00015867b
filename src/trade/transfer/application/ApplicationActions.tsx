import { type HeaderAction, HeaderOperators } from '#/components/header/HeaderOperators';
import { confirm } from '#/components/overlay/ask';
import { usePrintOrder } from '#/devices/printing/usePrintOrder';
import { draftOf } from '#/documents/documentStore';
import { WhenOpen } from '#/documents/openDocument';
import { copyPhotos, photosFor } from '#/documents/photos';
import { showDone } from '#/documents/resultPage';
import type { Step } from '#/documents/steps';
import { mayReplace } from '#/documents/unfinished';
import { useMenuSteps } from '#/documents/useMenuSteps';
import { navigate, push } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  type Application,
  applicationPrice,
  isAwaitingReply,
  useApplicationOrder,
} from '#/trade/transfer/application/applicationDocument';
import { cancelTransferApplication, searchGoodsByOrder } from '#/trade/transfer/application/innerOrderService';
import { type InnerOrder, internalApplySlice } from '#/trade/transfer/application/internalApply';

/** Returns a new application for the goods that are still offered, with copies of the photos. */
async function appliedAgain(order: InnerOrder): Promise<InnerOrder> {
  const offered = new Set((await searchGoodsByOrder(order)).map(({ itemNum }) => itemNum));
  const innerOrderDetails = order.innerOrderDetails
    .filter(({ itemNum }) => offered.has(itemNum))
    .map((line) => ({ ...line, innerOrderDetailAuditQty: undefined }));
  return {
    ...order,
    innerOrderFid: '',
    innerOrderCreateTime: '',
    innerOrderDeadline: '',
    innerOrderStateCode: 1,
    orderUuid: undefined,
    attempt: undefined,
    innerOrderDetails,
    images: copyPhotos(photosFor(order.images, innerOrderDetails)),
  };
}

const isAudited = ({ innerOrderStateCode }: InnerOrder): boolean => innerOrderStateCode > 1;

const applyAgain = (): Step<InnerOrder> => ({
  text: $t({ defaultMessage: '再次申请' }),
  isOffered: (order) => !getSession().user.branchRdc && isAudited(order),
  checks: [
    () =>
      mayReplace({ slice: internalApplySlice }, { otherwise: () => confirm($t({ defaultMessage: '是否再次申请?' })) }),
  ],
  act: async (order) => {
    draftOf(internalApplySlice).set({ order: await appliedAgain(order) });
    push('vio/internal-apply/goods');
    push('vio/internal-apply/order', THE_DRAFT);
  },
});

const makeVoid = (): Step<InnerOrder> => ({
  text: $t({ defaultMessage: '作废' }),
  isOffered: (order) => isAwaitingReply(order) && may('内部申请单作废'),
  checks: [() => confirm($t({ defaultMessage: '是否确认作废?' }))],
  act: ({ innerOrderFid }) => cancelTransferApplication(innerOrderFid),
  after: () => showDone(getSession().user.branchRdc ? 'vio/center-internal-apply/orders' : 'vio/internal-apply/orders'),
});

/** The actions on a saved application, shown once it is open. */
export const ApplicationActions = () => (
  <WhenOpen slice={internalApplySlice}>{(application) => <Actions application={application} />}</WhenOpen>
);

function Actions({ application }: { application: Application }) {
  const order = useApplicationOrder(application);
  const entryOf = useMenuSteps(application);
  const print = usePrintOrder('INNER_APPLY');
  const actions: (HeaderAction | false)[] = [
    { title: $t({ defaultMessage: '在线客服' }), onPress: () => navigate('homepage/contact-info') },
    entryOf(applyAgain(), order),
    entryOf(makeVoid(), order),
    isAudited(order) &&
      may('内部申请单打印') && {
        title: $t({ defaultMessage: '打印' }),
        onPress: () => void print(order, may(applicationPrice(order))),
      },
  ];
  return <HeaderOperators actions={actions.filter((action) => !!action)} />;
}
