import { pick } from '#/services/http/pick';
import { cents } from '../amounts';
import { type Account, answers, area, type Handler, type Incoming, PAGE, page, takes } from '../area';
import { stamp } from '../clock';
import type { Fields } from '../documents';
import { clientPayer, partiesOf } from '../payers';
import type { Payer } from '../seed/payments';
import { isOnOffer } from '../seed/tradeFields';
import type { World } from '../world';
import { ledgerOf } from './funds/currentAccount';
import { listedNotices } from './messages';
import { wholesale } from './wholesale';

/** Calls of the wholesale service for clients: promotions, recent goods, and the balance. */

/** How much of the goods on offer is cheaper in an order, in base units. */
const QUOTA = 20;

/** Returns the requested ones of the fields that a promotion gives to goods. */
function promotionOf(goods: Fields, wanted: string[]): Fields {
  const onOffer = {
    policyPrice: Math.round(goods.itemWholesalePrice * 90) / 100,
    itemWholesalePolicyLimit: QUOTA,
    itemWholesaleBillLimit: 0,
  };
  const { policyPrice, itemWholesalePolicyLimit, itemWholesaleBillLimit } = isOnOffer(goods) ? onOffer : goods;
  if (!policyPrice) return {};
  const promotion: Fields = {
    policyPrice,
    itemWholesaleSpecialPrice: policyPrice,
    itemWholesalePolicyLimit,
    itemWholesaleBillLimit,
    itemPolicyPromotionPriceDTO: {
      policyPromotionType: '特价促销',
      policyPromotionTime: '本月1日至月底',
      policyPromotionWeek: '周一至周日',
      policyPromotionMemo: '每单限购，超出部分按原价',
      policyPromotionCardOnce: false,
      itemPolicyPromotionBillLimit: itemWholesaleBillLimit,
      itemPolicyPromotionSpecialPrice: policyPrice,
      itemPolicyPromotionPolicyLimit: itemWholesalePolicyLimit,
    },
  };
  return pick(promotion, wanted);
}

/** Returns the goods of the client's latest orders. */
function lastOrdered(clientFid: string, world: World): string {
  const orders = world.documents('wholesale');
  const recent = orders.find({ clientFid, limit: 5 }).flatMap(({ orderFid }) => orders.read(orderFid).details);
  return [...new Set(recent.map(({ itemNum }: Fields) => itemNum))].join(',') || '0';
}

/** Returns the lookup with what a client has ordered lately, and for clients with their promotions. */
const forClients = (call: string): Handler => {
  const wholesaleCall = wholesale.calls[call]!;
  const find = (incoming: Incoming, world: World) => {
    const { account, body, query } = incoming;
    const itemNumString = body.queryRecentOrder
      ? lastOrdered(account.clientFid ?? body.clientFid, world)
      : body.itemNumString;
    const found = wholesaleCall({ ...incoming, body: { ...body, itemNumString } }, world) as Fields[];
    if (!account.clientFid) return found;
    const wanted = String(query.extract ?? body.extract).split(',');
    return found.map((goods) => ({ ...goods, ...promotionOf(goods, wanted) }));
  };
  return Object.assign(find, { fields: wholesaleCall.fields });
};

/** Returns a client's balance with head office, from which its payment orders are paid, too. */
const balanceOf = (account: Account, asked: Fields, world: World) =>
  world.payments.balancesOf(clientPayer(account, asked, world).parties).商品!;
const save = wholesale.calls['POST wholesalebook.saveoraudit']!;

/** Makes a payment order when the client's balance doesn't cover an order. */
const saveOrder = (incoming: Incoming, world: World) => {
  const saved = save(incoming, world) as Fields;
  const ref_bill_no = saved.orderFid;
  const order = world.documents('wholesale').read(ref_bill_no);
  const waiting = world.payments.waitingFor(ref_bill_no);
  // An order may grow after its payment, so only the rest is asked for.
  const due = world.payments.dueFor(order);
  if (!incoming.account.clientFid) {
    // The seller may have changed what the client still has to pay.
    if (waiting) world.payments.askForLess(ref_bill_no, waiting.total_amount! - due);
    return saved;
  }
  const { amount, frozen_amount } = balanceOf(incoming.account, order, world);
  if (due <= Math.max(0, amount - frozen_amount)) {
    if (waiting) world.payments.void(waiting.id);
    // What was added since the last payment isn't settled yet.
    else if (due > 0) world.documents('wholesale').note(ref_bill_no, { orderSettlementState: 0 });
    return saved;
  }
  const money = { total_amount: due, confirmed_total_amount: due };
  const payment =
    waiting ?? world.payments.raise({ ref_bill_no, quick_order_type: '批发订单', ...partiesOf(order), ...money });
  return { ...saved, fundPaymentId: Object.assign(payment, money).id };
};

/** Adds the arrived quantity of each line, also in the ordered unit. */
const readOrder = answers(wholesale.calls['POST wholesalebook.findone'] as Handler<Fields>, (order) => ({
  ...order,
  wholesaleBookDetails: order.wholesaleBookDetails.map((line: Fields) => ({
    ...line,
    bookDetailSaleUseQty: (line.bookDetailSaleQty ?? 0) / (line.bookDetailUseRate || 1),
  })),
}));

/** Returns the changes of the client's balance, the newest first, under the names of the wholesale service. */
const balanceFlow = (payer: Payer, world: World): Fields[] =>
  ledgerOf(world, payer)
    .filter(({ business_type, order_amount }) => business_type === '商品' && order_amount)
    .map(({ id, ref_bill_nos, order_type, quick_order_type = order_type, audit_at, order_amount = 0, balance }) => {
      const operationMoney = Math.abs(order_amount);
      return {
        orderFid: ref_bill_nos?.[0] ?? id,
        operationType: order_type === '付款单' ? '付款' : quick_order_type,
        operationTime: audit_at,
        symbol: order_amount < 0 ? '-' : '+',
        operationMoney,
        orderMoney: operationMoney,
        accountBalance: balance,
      };
    });

export const dealer = area({
  prefix: '/vireon-whs/quorix.whs.app.',
  payload: 'result',
  snake: true,
  calls: {
    'POST login': answers(wholesale.calls['POST login'] as Handler<Fields>, (client) => ({
      ...client,
      privileges: [...client.privileges, '往来账款查看'],
    })),
    // Returns a client with its outlets.
    'POST client.getchild': takes(['parentClientFids', 'parentClientFid'], ({ body }, world) =>
      world.clients
        .filter((client: Fields) =>
          [client.clientFid, client.clientParentFid].some((clientFid) => body.parentClientFids.includes(clientFid)),
        )
        .map(({ regionNum: _, ...client }) => client),
    ),
    'POST item.findshort.queryfield': forClients('POST item.findshort.queryfield'),
    'POST item.findshort.barcodev2': forClients('POST item.findshort.barcodev2'),
    'POST item.findshort.itemcategorycode': forClients('POST item.findshort.itemcategorycode'),
    'GET singleparams.find': takes(['paramType=2', 'branchNum'], () => [
      { itemLabelNum: 1, paramName: '当季', appWholesaleBookType: true },
      { itemLabelNum: 2, paramName: '促销', appWholesaleBookType: false },
    ]),
    'POST wholesalebook.findone': readOrder,
    'POST wholesalebook.saveoraudit': Object.assign(saveOrder, { fields: save.fields }),
    'POST centernotice.find': takes(['type=批发商网上公告', 'userId', 'clientFid', 'branchNum'], (_, world) =>
      listedNotices(world, true),
    ),
    'GET client.balance.read': takes(['branchNum', 'clientFid'], ({ account, query }, world) => {
      const { amount, frozen_amount } = balanceOf(account, query, world);
      return { clientBranchBalance: amount, freezeMoney: frozen_amount };
    }),
    'POST client.findbalanceflow': takes(
      ['branchNum', 'clientFid', 'dateFrom', 'dateTo', 'page', ...PAGE],
      ({ account, body }, world) => {
        const { dateFrom = '', dateTo = stamp(world.clock()) } = body;
        const since = balanceFlow(clientPayer(account, body, world), world).filter(
          ({ operationTime }) => operationTime >= dateFrom,
        );
        const within = since.filter(({ operationTime }) => operationTime <= dateTo);
        const first = since.at(-1);
        const accountBalance = first
          ? cents(first.accountBalance - Number(`${first.symbol}${first.operationMoney}`))
          : balanceOf(account, body, world).amount;
        return { clientBalanceFlow: { accountBalance }, clientBalanceFlows: page(within, body) };
      },
    ),
  },
});
