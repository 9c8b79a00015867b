import { round } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import {
  applicationOpening,
  approvedQty,
  approveRest,
  presentUseQty,
} from '#/trade/transfer/application/applicationDocument';
import { applicationTotals } from '#/trade/transfer/application/applicationFacts';
import {
  approveTransferApplication,
  auditTransferApplication,
  saveTransferApplication,
} from '#/trade/transfer/application/innerOrderService';
import {
  changeApplied,
  createApplicationLine,
  type InnerOrder,
  type InnerOrderLine,
  internalApplySlice,
} from '#/trade/transfer/application/internalApply';
import { type ReturnApplyParams, returnedLines } from '#/trade/transfer/application/returnedGoods';
import { atRandom, type Random } from '#test/atRandom';
import { openBackOffice } from '#test/tradeOffice';

const apples = { itemNum: 1, itemCode: '1', itemName: '苹果', itemUnit: '公斤', itemBranchTransferPrice: 2.345 };

/** Applies for goods by their weight, or for some that came with a delivery, in its unit. */
function appliedLine({ pick }: Random): InnerOrderLine {
  if (pick([true, false])) return changeApplied(createApplicationLine(apples), { useQty: pick([1, 0.5, 7.123]) });
  const [itemUseRate, itemQty] = [pick([15, 24, 1]), pick([5, 10, 149.5, 30])];
  const counted = { itemUseUnit: itemUseRate === 1 ? apples.itemUnit : '箱', itemUseRate, itemQty };
  const priced = { itemPrice: 2, itemUsePrice: 2 * itemUseRate, itemMoney: 2 * itemQty };
  const details = [{ ...apples, ...counted, ...priced, itemUseQty: round(itemQty / itemUseRate, 3), itemAssistQty: 4 }];
  return returnedLines({ details, orderFrom: pick([undefined, 'branchReview']) } as unknown as ReturnApplyParams)[0]!;
}

/** Decides about the line of an application: part of it, nothing, or all that was applied for. */
function decided(order: InnerOrder, { pick }: Random): InnerOrder {
  const [line] = order.innerOrderDetails;
  const share = pick([0, 0.5, 1, undefined]);
  if (share === undefined) return approveRest(order);
  const quantity = round(presentUseQty(line!) * share, 3);
  const decision = { quantity, unit: line!.innerOrderDetailUseUnit };
  const innerOrderDetailAuditQty = approvedQty(line!, false, decision, getSession().setting);
  if (share === 1) expect(innerOrderDetailAuditQty).toBe(line!.innerOrderDetailQty);
  return { ...order, innerOrderDetails: [{ ...line!, innerOrderDetailAuditQty }] };
}

const appliedFor = (order: Pick<InnerOrder, 'innerOrderDetails'>) => {
  const [line] = order.innerOrderDetails;
  const { innerOrderDetailQty, innerOrderDetailAssistQty, innerOrderDetailAuditQty = 0 } = line!;
  const approved = round(innerOrderDetailAuditQty, 8);
  return [innerOrderDetailQty, innerOrderDetailAssistQty, approved, applicationTotals(order as InnerOrder)];
};

test('what a shop applies for, and what the centre approves of it, is read as it was shown', () => {
  openBackOffice();
  return atRandom(200, async (random) => {
    const line = appliedLine(random);
    const shown = round(line.innerOrderDetailUseQty, 3);
    const typed = changeApplied(line, { useQty: random.pick([shown, shown, 3.25]) });
    const places = { branchNum: 11, storehouseNum: 111, outBranchNum: 2 };
    const order = { ...internalApplySlice.initialState.order, ...places, innerOrderDetails: [typed] };
    const saved = await saveTransferApplication(order);
    const read = async () => (await applicationOpening(saved).read()).order;
    expect(appliedFor(await read())).toEqual(appliedFor(order));
    await auditTransferApplication(saved);
    const answer = decided(await read(), random);
    await approveTransferApplication(answer);
    expect(appliedFor(await read())).toEqual(appliedFor(answer));
  });
});
