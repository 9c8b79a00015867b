import type { Page } from 'playwright-core';
import type { BackOffice } from '#backoffice/backOffice';
import { answer, loseReply, openTile, press } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

/** Chooses from a list on a screen of its own. */
async function tick(page: Page, row: RegExp, ...names: string[]): Promise<void> {
  await press(page, row);
  for (const name of names) await page.getByRole('checkbox', { name }).last().click();
  await press(page, '确定');
}

/** Chooses from a sheet. */
async function choose(page: Page, row: RegExp, name: string): Promise<void> {
  await press(page, row);
  await page.getByText(name, { exact: true }).last().click();
}

async function submit(page: Page, how: '保存' | '审核'): Promise<void> {
  await press(page, how);
  await answer(page, `请确认是否${how}促销活动?`);
}

/** Adds a product. Its settings open where it has prices. */
async function addGoods(page: Page, name: string): Promise<void> {
  await press(page, '添加商品');
  await page.getByPlaceholder('输入商品名称、代码、条码、助记码查询').fill(name);
  await press(page, new RegExp(`^${name}`));
}
const fill = (page: Page, field: string, value: string) =>
  page.getByRole('textbox', { name: field }).last().fill(value);

const newest = ({ world }: BackOffice, kind: string) => {
  const documents = world.documents(kind);
  return documents.read(documents.find({ limit: 1 })[0]!.orderFid);
};

test('a special price for two shops and one grade of members, from the plan to its end', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    await signIn(page);
    await openTile(page, '促销特价');
    const before = backOffice.world.documents('promoteActivity').count;
    await press(page, '新增促销活动');
    await press(page, /^设置商品/);
    for (const [name, price] of [
      ['纯牛奶200ml', '2.5'],
      ['香梨中果', '5'],
    ] as const) {
      await addGoods(page, name);
      await fill(page, '特价', price);
      await press(page, '确定');
    }
    await page.getByText('¥2.5').waitFor();
    await press(page, '返回');
    await tick(page, /^应用门店/, '人民路店', '大学城店');
    await page.getByRole('switch', { name: '仅会员参与' }).click();
    await tick(page, /^应用会员等级/, 'V2|银卡会员');
    await tick(page, /^促销档期/, '春节档');
    await submit(page, '保存');
    await press(page, '继续操作');

    // The saved promotion has the planned dates and shops.
    const { orderFid } = newest(backOffice, 'promoteActivity');
    await press(page, new RegExp(`^${orderFid}`));
    await page.getByRole('button', { name: /^促销档期.*春节档/ }).waitFor();
    await page.getByRole('button', { name: /^应用门店.*人民路店、大学城店/ }).waitFor();

    await loseReply(page, 'vireon-retail/quorix.retail.business.policypromotion.audit');
    await submit(page, '审核');
    await press(page, '继续操作');
    expect(backOffice.world.documents('promoteActivity').count).toBe(before + 1);
    expect(newest(backOffice, 'promoteActivity')).toMatchObject({
      orderFid,
      orderStateName: 'AUDITED',
      type: 'SINGLE_PRICE',
      exceptBranch: false,
      policyPromotionAppliedBranch: [{ branchName: '人民路店' }, { branchName: '大学城店' }],
      policyPromotionCardOnly: true,
      policyPromotionLevels: [{ id: 32 }],
      policySchedules: [{ policyScheduleName: '春节档' }],
      policyPromotionTimeFrom: '00:00:00',
      policyPromotionTimeTo: '23:59:59',
      details: [{ policyPromotionDetailSpecialPrice: 2.5 }, { policyPromotionDetailSpecialPrice: 5 }],
    });

    // Stops the promotion for the pears only. It goes on for the milk.
    await press(page, new RegExp(`^${orderFid}`));
    await page.getByRole('button', { name: '中止' }).nth(1).focus();
    await page.getByRole('button', { name: '中止' }).nth(1).click();
    await answer(page, '是否确认中止商品香梨中果的促销', '确认');
    await press(page, '继续操作');
    const lines = () => newest(backOffice, 'promoteActivity').details;
    expect(lines().map((line: object) => 'policyPromotionDetailCancel' in line)).toEqual([false, true]);

    await press(page, new RegExp(`^${orderFid}`));
    await page.getByText('[已中止]').waitFor();
    await press(page, '作废');
    await answer(page, '是否确认作废', '确认');
    await press(page, '继续操作');
    await page.getByRole('button', { name: new RegExp(`^${orderFid}.*已作废`) }).waitFor();
    expect(complaints.filter((text) => !text.includes('ERR_CONNECTION_RESET'))).toEqual([]);
  }));

test('fruit for less, but not the apples; big bills for less; and a price that falls in steps', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    await signIn(page);
    await openTile(page, '促销特价');
    await press(page, '新增促销活动');
    await choose(page, /^特价类型/, '类别折扣');
    await fill(page, '折扣率', '0.8');
    await tick(page, /^应用类别/, '乳品');
    await press(page, /^设置例外商品/);
    await press(page, '添加商品');
    await press(page, '搜索');
    await page.getByPlaceholder('输入商品名称、代码、条码、助记码查询').fill('纯牛奶200ml');
    await page.getByRole('checkbox', { name: /^纯牛奶200ml/ }).click();
    await press(page, '返回');
    await press(page, '清单');
    await page.getByText('纯牛奶200ml').last().waitFor();
    await press(page, '返回');
    await submit(page, '保存');
    await press(page, '继续操作');
    expect(newest(backOffice, 'promoteActivity')).toMatchObject({
      type: 'CATEGORY_DISCOUNT',
      policyPromotionDiscount: 0.8,
      policyPromotionItemCategory: [{ posItemTypeName: '乳品' }],
      policyPromotionExceptItem: [{ itemName: '纯牛奶200ml' }],
      policyPromotionAppliedBranch: [],
      details: [],
    });

    await press(page, '返回');
    await openTile(page, '超额折扣');
    await press(page, '新增促销活动');
    await fill(page, '活动名称', '满100打9折');
    await fill(page, '消费金额', '100');
    await fill(page, '折扣率', '0.9');
    await choose(page, /^折扣类型/, '全场');
    await submit(page, '审核');
    await press(page, '继续操作');
    expect(newest(backOffice, 'amountOffer')).toMatchObject({
      orderStateName: 'AUDITED',
      policyDiscountName: '满100打9折',
      policyDiscountBillMoney: 100,
      policyDiscountDiscount: 0.9,
      policyDiscountAssignedType: 'WHOLE',
    });

    await press(page, '返回');
    await openTile(page, '超量特价');
    await press(page, '新增促销活动');
    await choose(page, /^特价类型/, '阶梯范围超量特价');
    await fill(page, '阶梯1起始数量', '3');
    await fill(page, '阶梯2起始数量', '3');
    await press(page, /^设置商品/);
    await addGoods(page, '纯牛奶200ml');
    await fill(page, '阶梯特价1', '2.8');
    await fill(page, '阶梯特价2', '2.5');
    await press(page, '确定');
    await page.getByText('标准售价').last().waitFor();
    await press(page, '返回');
    await press(page, '审核');
    await answer(page, '阶梯2的起始数量必须大于阶梯1的起始数量');
    await fill(page, '阶梯2起始数量', '6');
    await submit(page, '审核');
    await press(page, '继续操作');
    expect(newest(backOffice, 'quantityOffer')).toMatchObject({
      orderStateName: 'AUDITED',
      promotionQuantityType: 'LADDER',
      promotionQuantityLadder: [{ limitAmount: 3 }, { limitAmount: 6 }, {}],
      details: [{ promotionQuantityDetailLadderPrice1: 2.8, promotionQuantityDetailLadderPrice2: 2.5 }],
    });
    expect(complaints).toEqual([]);
  }));
