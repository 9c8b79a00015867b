import dayjs from 'dayjs';
import { answers, area, takes } from '../area';
import { documentKind } from '../documentKind';
import type { Fields } from '../documents';
import { CENTRE } from '../seed/documents';

const RECEIVE_STATES = ['未收货', '部分收货', '收货完成', '中止'];

const orders = documentKind('purchase', {
  series: 'PO',
  branches: ['branchNum', 'receiveBranchNum'],
  trade: 'Purchase',
  fields: [
    'bookCode',
    'bookStorehouseNum',
    'bookStorehouseName',
    'operator',
    'orderSource',
    'orderType',
    'purchaseOrderDeadline',
    'receiveBranchNum',
    'receiveBranchName',
    'receiveOrderFids',
    'receiveState',
    'storehouseBranchNum',
    'storehouseBranchName',
    'supplier',
    'supplierAgreementNo',
    'supplierMethod',
    'supplierMinMoneyType',
    'supplierMinOrderMoney',
    'supplierName',
    'supplierNum',
  ],
  filters: {
    filterState: true,
    operator: ({ operator = '' }, name) => operator.includes(name),
    orderType: true,
    receiveBranchNums: true,
    receiveState: true,
    supplierNum: true,
  },
  reads: ['queryUnReceive', 'queryPosItem', 'queryFilter', 'queryParentBarcode', 'reason'],
  header: ({ between, pick }, waits) => ({
    branchNum: CENTRE,
    storehouseNum: 21,
    storehouseBranchNum: CENTRE,
    supplierNum: between(101, 108),
    operator: pick(['小林', '王芳']),
    receiveState: waits ? '未收货' : pick(RECEIVE_STATES),
  }),
});

/** Free goods have names of their own once they are stored. */
const storedLine = ({ itemPresentUnit, itemPresentUseQty, itemPresentQty, itemPresentUseRate, ...line }: Fields) => ({
  ...line,
  purchaseOrderPresentUnit: itemPresentUnit,
  purchaseOrderPresentUseQty: itemPresentUseQty,
  purchaseOrderPresentQty: itemPresentQty,
});

/** Lists name the supplier in a record, and the money of all orders on the first row. */
const listed = ({ supplierNum, supplierName, totalMoney, ...order }: Fields, i: number): Fields => ({
  ...order,
  supplier: { supplierNum, supplierName },
  ...(i === 0 && { purchaseOrderTotalMoney: totalMoney }),
});

/** The branch has received what the lines say. */
const receive = orders.move(
  'audited',
  'audited',
  (_, { details }) => ({ details, receiveState: '收货完成' }),
  orders.save.fields,
);

export const purchasing = area({
  prefix: '/vireon-center/v2/purchase/',
  payload: 'content',
  calls: {
    'POST purchaseOrder/find/branchNum': answers(orders.find, (rows) => rows.map(listed)),
    'GET purchaseOrder/read/orderFid/:id': answers(orders.read, ({ details, ...order }) => ({
      ...order,
      details: details.map(storedLine),
    })),
    'POST purchaseOrder/saveOrAudit': orders.save,
    'POST purchaseOrder/cancel': orders.void,
    'POST purchaseOrderNew/cancel': orders.void,
    'POST purchaseOrder/delete/:id': orders.remove,
    'POST purchaseOrder/branchReceived': receive,
    'POST purchaseOrder/branchReceivedSave': receive,
    'POST purchaseOrder/branchSaveAndReceived': takes(orders.save.fields, (incoming, world) => {
      const { orderFid } = orders.save({ ...incoming, body: { ...incoming.body, auditFlag: true } }, world);
      return receive({ ...incoming, body: { ...incoming.body, orderFid } }, world);
    }),
    // Every other supplier takes orders until six.
    'GET purchaseOrderDeadline/find': takes(['supplierNum'], ({ query }, { clock }) =>
      Number(query.supplierNum) % 2 ? dayjs(clock()).format('YYYY-MM-DD 18:00:00') : null,
    ),
    'GET receiveOrderDate/find': takes(['branchNum'], (_, { clock }) => dayjs(clock()).format('YYYY-MM-DD')),
  },
});

/** Orders to print together, as the address of one file. */
export const purchasePrints = area({
  prefix: '/vireon-center/center/transfer/quorix.vio.purchaseorder.',
  payload: 'data',
  calls: {
    'POST multiprint': takes(
      ['order_fids', 'show_price', 'report_id'],
      (_, { url }) => `${url}/prints/purchase-order.pdf`,
    ),
  },
});

documentKind('receive', {
  series: 'PI',
  branches: ['branchNum'],
  trade: 'Purchase',
  header: ({ between }) => ({ branchNum: CENTRE, storehouseNum: 21, supplierNum: between(101, 108) }),
});
