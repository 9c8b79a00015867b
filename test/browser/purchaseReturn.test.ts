import type { BackOffice } from '#backoffice/backOffice';
import { complete } from '#backoffice/documentFields';
import type { Fields } from '#backoffice/documents';
import { addPicture, answer, choosePrinter, openTile, press, waitUntil } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

const STOREHOUSE = 991;

/** An audited receipt with one product on two lines, which came at two prices, and another one that is kept by lot. */
function receive({ world }: BackOffice) {
  const plain = world.goods.find(({ itemName }) => itemName === '纯牛奶200ml')!;
  const byLot = world.goods.find(({ itemCostMode }) => itemCostMode === '手工指定')!;
  const line = ({ itemNum, itemPurchaseUnit, itemPurchaseRate = 1 }: typeof plain, itemPrice: number) => ({
    itemNum,
    itemUseUnit: itemPurchaseUnit,
    itemUseRate: itemPurchaseRate,
    itemUseQty: 4,
    itemQty: 4 * itemPurchaseRate,
    itemPrice,
    itemUsePrice: itemPrice * itemPurchaseRate,
  });
  const receipts = world.documents('receive');
  const details = [line(plain, 1), line(plain, 1.5), line(byLot, 1)];
  const { orderFid } = receipts.save(
    complete({ branchNum: 99, storehouseNum: STOREHOUSE, supplierNum: 105, details }, world),
  );
  receipts.audit(orderFid, '陈晨');
  return { orderFid: orderFid as string, plain, byLot };
}

test('goods of a receipt go back to their supplier, with a picture and a printed paper', () =>
  withApp(async ({ page, backOffice, jobs, complaints }) => {
    const { world } = backOffice;
    const { orderFid, plain, byLot } = receive(backOffice);
    const stock = () => world.stock.get(`${STOREHOUSE}/${plain.itemNum}`) ?? 0;
    const before = stock();
    await signIn(page);
    await choosePrinter(page);
    await openTile(page, '采购退货');
    await page.getByText(orderFid).click();

    // The second line of the milk, and the goods that want a lot.
    await page.getByRole('checkbox', { name: plain.itemName }).nth(1).click();
    await page.getByRole('button', { name: plain.itemName, exact: true }).nth(1).click();
    await page.getByLabel('退货数量').fill('3');
    await press(page, '确定');
    await page.getByRole('checkbox', { name: byLot.itemName }).click();
    await press(page, '审核');
    await answer(page, `商品${byLot.itemName}未选择批次，请选择后再提交`);
    await page.getByRole('checkbox', { name: byLot.itemName }).click();
    await press(page, /^上传照片/);
    await addPicture(page);
    await press(page, '审核');
    await answer(page, '请确认是否审核采购退货单?');
    await page.getByText('提交成功').waitFor();

    const returns = world.documents('return');
    const saved: Fields = returns.read(returns.find({ limit: 1 })[0]!.orderFid);
    expect(saved).toMatchObject({
      orderState: 2,
      receiveOrderFid: orderFid,
      details: [{ itemNum: plain.itemNum, itemUseQty: 3, itemPrice: 1.5 }],
    });
    expect(before - stock()).toBe(saved.details[0].itemQty);
    expect(world.pictures).toMatchObject([{ kind: 'return_order_image', refBill: saved.orderFid }]);

    await press(page, '返回首页');
    await openTile(page, '退货单');
    await page.getByText(saved.orderFid).click();
    await press(page, '打印');
    await answer(page, '请确认是否打印？');
    await waitUntil(() => jobs.length > 0);
    const paper = new TextDecoder('gbk').decode(jobs[0]!.bytes);
    for (const text of ['退货单', '晨光乳业', plain.itemName]) expect(paper).toContain(text);
    expect(complaints).toEqual([]);
  }));
