import { storedLine } from '#/documents/matchingLine';
import { baseQtyOf } from '#/services/goods/units';
import { pick } from '#/services/http/pick';
import { quotient, round } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { type ClaimLine, type ClaimState, claimSlice } from '#/trade/wholesale/claim/whsInnerOrder';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder, WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';

type Client = Pick<WholesaleSaleOrder, 'clientFid'> & Partial<Pick<WholesaleSaleOrder, 'clientName'>>;

/** What every application is about. One that a client makes from its sale says so only once it is worked on again. */
export const RETURN_OF_GOODS = '退货申请';

/** A new application of a client. */
export function newClaim({ clientFid, clientName }: Client, fields: Partial<ClaimState['order']> = {}): ClaimState {
  const { user } = getSession();
  const order: ClaimState['order'] = {
    ...claimSlice.initialState.order,
    branchNum: user.branchNum,
    clientFid,
    clientName,
    innerOrderCreator: user.clientName || user.userName,
    innerOrderType: RETURN_OF_GOODS,
    images: [],
    ...fields,
  };
  return { order };
}

const KIT = 4;

const KEPT = [
  'orderDetailNum',
  'itemNum',
  'itemName',
  'itemCode',
  'itemSpec',
  'itemBarcode',
  'itemBarcodes',
  'itemPinyin',
  'itemLotNumber',
  'itemUnit',
  'itemUseUnit',
  'itemUseRate',
  'itemPrice',
  'itemUsePrice',
  'itemWholesalePrice',
  'itemCostMode',
  'itemPresentUnit',
  'itemMemo',
] as const;

/** A bound keeps two decimals, but is never below what was sold: all of a broken unit can go back. */
const boundOf = (sold: number): number => Math.max(round(sold, 2, 'halfUp'), round(sold, 4, 'halfUp'));

/** What can go back of a sold line. Nothing does yet. */
function soldLine(line: WholesaleLine): ClaimLine {
  const { itemPresentQty, itemPresentUseQty } = line;
  return {
    ...(pick(line, KEPT) as Pick<WholesaleLine, (typeof KEPT)[number]>),
    itemOriginalQty: boundOf(baseQtyOf(line)),
    itemOriginalPresentQty: itemPresentQty,
    itemOriginalPrice: line.itemPrice,
    itemUseQty: 0,
    itemQty: 0,
    itemPresentUseQty: 0,
    itemPresentQty: 0,
    itemPresentUseRate: itemPresentQty && itemPresentUseQty ? quotient(itemPresentQty, itemPresentUseQty) : 1,
  };
}

/** Staff apply for a client, with the lines of one of its sales. */
export const claimOfSale = (client: Client, { orderFid, details }: WholesaleSaleOrder): ClaimState =>
  newClaim(client, {
    wholesaleOrderFid: orderFid,
    whsInnerOrderDetails: details.filter(({ itemType }) => itemType !== KIT).map(soldLine),
  });

/** A client applies with what has arrived of one of its orders, as far as it may go back. */
export const claimOfOrder = (order: WholesaleOrder, arrived: readonly WholesaleLine[]): ClaimState => ({
  ...newClaim(order, {
    whsInnerOrderDetails: arrived.map((line) => ({
      ...soldLine(line),
      itemOriginalQty: boundOf(line.itemSaleQty ?? 0),
      itemMemo: '',
    })),
  }),
  about: order.orderFid,
});

/** The lines of an application that was begun, with what has arrived of its order since. */
export const withArrived = (begun: readonly ClaimLine[], arrived: readonly ClaimLine[]): ClaimLine[] => [
  ...arrived.map((line) => ({ ...line, ...storedLine(begun, line), itemOriginalQty: line.itemOriginalQty })),
  ...begun.filter((line) => !storedLine(arrived, line)),
];

/** A client chooses among the lines of its own sale. Each begins with all that was sold. */
export const offerOfSale = ({ orderFid, branchNum, clientFid, clientName, details }: WholesaleSaleOrder): ClaimState =>
  newClaim(
    { clientFid, clientName },
    {
      branchNum,
      innerOrderCreator: getSession().user.userName,
      innerOrderType: '',
      wholesaleOrderFid: orderFid,
      whsInnerOrderDetails: details.map((line) => ({
        ...line,
        itemSaleQty: line.itemQty,
        itemOriginalPresentQty: line.itemPresentQty,
        itemOriginalPrice: line.itemPrice,
        isTicked: false,
      })),
    },
  );
