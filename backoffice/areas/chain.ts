import { area, type Handler, Refusal } from '../area';
import { documentSteps } from '../documentSteps';
import type { Fields } from '../documents';
import { checkStock } from '../stockCheck';

const out = documentSteps('transferOut');
const into = documentSteps('transferIn');
const inner = documentSteps('innerApply');

const ANSWERED = ['approved', 'executed'];

/** The lines with what whoever answers an application has decided about each. */
const decided = ({ details }: Fields, sent: Fields): Fields[] =>
  details.map((line: Fields) => {
    const decision = sent.details?.find(({ orderDetailNum }: Fields) => orderDetailNum === line.orderDetailNum);
    if (!decision) return line;
    const { approveUseQty, approveUsePrice, memo, lotNumber, storehouseNum, storehouseName } = decision;
    return {
      ...line,
      ...(approveUseQty !== undefined && {
        itemAuditQty: approveUseQty * line.itemUseRate,
        itemUsePrice: approveUsePrice,
        itemApproveMemo: memo,
        itemLotNumber: lotNumber ?? '',
        itemStockName: storehouseName,
      }),
      itemStockNum: storehouseNum ?? line.itemStockNum,
    };
  });

const answered = (document: Fields, sent: Fields): Fields => ({
  details: decided(document, sent),
  orderApproveMemo: sent.approveMemo,
  orderApprovor: sent.orderApprovor ?? sent.orderDealor,
});

/** An approval names a price and a quantity for every line. */
const approval = (document: Fields, sent: Fields): Fields => {
  if (sent.details?.length !== document.details.length) throw new Refusal('批复的商品与申请单不一致');
  return answered(document, sent);
};

const checkOut: Handler = ({ body }, world) => {
  const { checkType, itemNums } = checkStock(body.requestOrderCheckItems, body, world);
  return itemNums.length ? { checkType, itemNums } : {};
};

/** Goods on their way between the branches of the chain. */
export const chain = area({
  prefix: '/vireon-center/v2/chain/',
  payload: 'content',
  calls: {
    'POST transferOutOrder/find': out.find,
    'GET transferOutOrder/read/:id': out.read,
    'POST transferOutOrder/saveOrUpdate': (incoming, world) => out.save(incoming, world).orderFid,
    'POST transferOutOrder/delete/:id': out.remove,
    'POST transferOutOrder/checkOrder': checkOut,
    'GET transferOutOrder/checkOtherFeeOrder': () => false,
    'POST transferOutOrder/saveOrUpdateCheckQty': (incoming, world) => {
      const { details, audit, ...order } = incoming.body;
      out.save({ ...incoming, body: { ...order, isAudit: audit, details } }, world);
      return { flag: false };
    },
    'POST transferInOrder/findV2': into.find,
    'GET transferInOrder/read/:id': into.read,
    'POST transferInOrder/saveOrUpdate': into.save,
    'POST transferInOrder/delete': into.remove,

    'POST innerOrder/find': inner.find,
    'GET innerOrder/read': inner.read,
    'POST innerOrder/saveOrUpdate': inner.save,
    'POST innerOrder/audit': inner.audit,
    'POST innerOrder/approve': inner.move('audited', 'approved', approval),
    'POST innerOrder/replyAndExecute': inner.move('audited', 'executed', approval),
    'POST innerOrder/execute': inner.move('approved', 'executed', answered),
    'POST innerOrder/reject': inner.move('audited', 'rejected', answered),
    'POST innerOrder/return': inner.move('audited', 'making', answered),
    'POST innerOrder/inspect': inner.move('audited', 'void'),
    'POST innerOrder/delete': inner.remove,
    'POST innerOrder/doAfterSplit': inner.move(ANSWERED, 'executed'),
    'GET innerReasons/find': () => [
      { reasonCode: '1', reasonName: '货品损坏' },
      { reasonCode: '2', reasonName: '滞销' },
    ],
  },
});

/** Documents to print together, as the address of one file. */
export const transferPrints = area({
  prefix: '/vireon-center/center/transfer/quorix.vio.',
  payload: 'data',
  calls: { 'POST transferoutorder.batchprint': (_, { url }) => `${url}/prints/transfer-out.pdf` },
});
