import { createDocument } from '#/documents/documentStore';
import { bookedMoney } from '#/services/documents/lineMoney';
import type { GoodsRecord, LotRecord } from '#/services/goods/records';
import { findLot, unitsOf, withLotUnit } from '#/services/goods/units';
import { difference, round } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { newTransferLine, saveTransferLine, type Transfer } from '#/trade/transfer/out/transferDocument';
import { changeSent, describedByLot, sentAs } from '#/trade/transfer/out/transferLines';
import { emptyTransferOut, type TransferOutLine, transferOutSlice } from '#/trade/transfer/out/transferOut';
import { getTransferOutOrder, saveTransferOutOrder } from '#/trade/transfer/out/transferOutService';
import { atRandom, type Random } from '#test/atRandom';
import { editLine } from '#test/editLine';
import { openBackOffice } from '#test/tradeOffice';
import { bindPlainSession } from '#test/wire';

const common = {
  itemBranchTransferPrice: 2.345,
  itemTransferUnit: '箱',
  itemInventoryUnit: '件',
  itemInventoryRate: 24,
};
const apples = { ...common, itemNum: 1, itemCode: '1', itemName: '苹果', itemUnit: '公斤', itemTransferRate: 15 };
const pears = { ...common, itemNum: 2, itemCode: '2', itemName: '梨', itemUnit: '个', itemTransferRate: 18 };
const cheese = { ...apples, itemNum: 3, itemName: '奶酪', itemAssistUnit: '块', itemAssistRate: 0.26 };
const GOODS: GoodsRecord[] = [
  { ...apples, itemCostMode: '加权平均法' },
  { ...pears, itemCostMode: '手工指定' },
  cheese,
];
/** The baskets of the first lot have a deposit. */
const LOTS = [
  { itemNum: 2, lotNumber: 'A', lotAmount: 500, lotUseUnit: '箱', lotRate: 20, lotCostPrice: 1.7, packPrice: 3 },
  { itemNum: 2, lotNumber: 'B', lotAmount: 30, lotUseUnit: '个', lotRate: 1, lotCostPrice: 3 },
  { itemNum: 2, lotNumber: 'C', lotAmount: 0, lotUseUnit: '箱', lotRate: 18, lotCostPrice: 3 },
] as LotRecord[];

function chooseSettings({ pick }: Random): void {
  const flip = () => pick([true, false]);
  const { setting, ...session } = getSession();
  const own = { enableAssistUnit: flip(), enableInventoryLnDetailRate: flip(), transferPriceRounding: flip() };
  bindPlainSession({ ...session, setting: { ...setting, ...own, transferPriceRoundTo: pick(['分', '角']) } });
}

const shownOf = (line: TransferOutLine) => ({
  quantity: [round(line.itemQty, 4), line.itemUseQty, line.itemUseUnit],
  price: [round(line.itemPrice, 8), round(line.itemUsePrice, 8), bookedMoney(line), round(line.otherFee ?? 0, 4)],
  gift: [round(line.itemPresentQty ?? 0, 4), line.itemPresentUseQty, line.itemPresentUnit],
});

/** Edits a line of a transfer and stores it, as its editor does. Returns the stored line. */
function edit(
  transfer: Transfer,
  line: TransferOutLine,
  change: (editor: ReturnType<typeof editLine<TransferOutLine>>) => void,
) {
  const goods = GOODS.find(({ itemNum }) => itemNum === line.itemNum)!;
  const editor = editLine(line, sentAs({ goods, isLotLine: !!line.itemLotNumber }));
  change(editor);
  expect(editor.problem()).toBeUndefined();
  return saveTransferLine(transfer, { ...line, ...editor.adjusted(), preItemUseRate: editor.now().preItemUseRate });
}

test('approved goods are sent once, in however many transfers, and each opens again as it was shown', () => {
  openBackOffice();
  return atRandom(200, async (random) => {
    const { pick } = random;
    chooseSettings(random);
    const goods = pick(GOODS);
    const places = { outBranchNum: 2, branchNum: 11, storehouseNum: 21 };
    const open = (order: object) =>
      createDocument(transferOutSlice, 'T', { order: { ...emptyTransferOut, ...places, ...order } });
    let left = pick([5, 24, 149.5, 30.25]);
    for (let parts = pick([1, 2, 3]); parts; parts -= 1) {
      const transfer = open({ unitType: pick(['transfer', 'itemUnit']) });
      const line = newTransferLine(transfer, goods);
      const lot = goods.itemNum === pears.itemNum && pick(LOTS);
      const inLot = lot ? describedByLot(changeSent(line, { lot }, { goods, isLotLine: true }).line, lot) : line;
      const sent = edit(transfer, inLot, ({ now, type, chooseUnit }) => {
        const units = withLotUnit(
          unitsOf(goods, getSession().setting),
          findLot(LOTS, goods.itemNum, now().itemLotNumber),
        );
        chooseUnit(units, random);
        const isByPiece = now().itemUseUnit === '块';
        type('useQty', isByPiece ? 1 : Math.min(pick([0.1, 0.417, 1]), round(left / now().itemUseRate / 2, 3)));
        if (parts === 1) type('qty', left);
        type('presentUseQty', pick([0, isByPiece ? 1 : 0.417, 2]));
        if (pick([true, false])) type('usePrice', pick([9.99, 1.234]));
      });
      left = difference(left, sent.itemQty);
      const order = await getTransferOutOrder(await saveTransferOutOrder(transfer.get().order));
      const [opened] = order.details;
      expect(shownOf(opened!)).toEqual(shownOf(sent));
      const again = edit(open(order), opened!, ({ now, type }) => {
        type('useQty', now().itemUseQty);
        type('presentUseQty', now().itemPresentUseQty);
        type('qty', now().itemQty);
      });
      expect(shownOf(again)).toEqual(shownOf(sent));
    }
    expect(round(left, 4)).toBe(0);
  });
});
