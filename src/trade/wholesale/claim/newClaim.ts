import { storedLine } from '#/documents/matchingLine';
import { baseQtyOf } from '#/services/goods/units';
import { pick } from '#/services/http/pick';
import { quotient, round } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { RETURN_OF_GOODS } from '#/trade/wholesale/claim/claim';
import { type ClaimLine, type ClaimState, claimSlice } from '#/trade/wholesale/claim/claimDraft';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder, WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';

type Client = Pick<WholesaleSaleOrder, 'clientFid'> & Partial<Pick<WholesaleSaleOrder, 'clientName'>>;

/** Returns a new application of a client. */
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

/** Rounds a limit to two decimals, but never below the sold quantity, so that a fractional unit can be returned. */
const boundOf = (sold: number): number => Math.max(round(sold, 2, 'halfUp'), round(sold, 4, 'halfUp'));

/** Returns a line for a sold one, with a returned quantity of 0. */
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
    // Without a sold gift, the unit of the line and its rate count for gifts, too.
    ...(itemPresentQty && itemPresentUseQty && { itemPresentUseRate: quotient(itemPresentQty, itemPresentUseQty) }),
  };
}

/** Returns an application that staff make for a client, with the lines of one of its sales. */
export const claimOfSale = (client: Client, { orderFid, details }: WholesaleSaleOrder): ClaimState =>
  newClaim(client, {
    wholesaleOrderFid: orderFid,
    whsInnerOrderDetails: details.filter(({ itemType }) => itemType !== KIT).map(soldLine),
  });

/** Returns an application that a client makes, with the delivered lines of one of its orders that can be returned. */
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

/** Returns the lines of an unfinished application, updated with the goods delivered since. */
export const withArrived = (begun: readonly ClaimLine[], arrived: readonly ClaimLine[]): ClaimLine[] => [
  ...arrived.map((line) => ({ ...line, ...storedLine(begun, line), itemOriginalQty: line.itemOriginalQty })),
  ...begun.filter((line) => !storedLine(arrived, line)),
];

/**
 * Returns the lines of a client's own sale for the client to choose from. Each one starts with the whole sold quantity.
 */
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
