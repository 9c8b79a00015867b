import type { Page } from 'playwright-core';
import type { SeedGoods } from '#backoffice/seed/goods';
import { answer, press, scan } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

/** Opens the list of counts, and waits until the goods are on the device. */
async function openCounts(page: Page): Promise<void> {
  await page.getByRole('button', { name: '库存盘点' }).first().click();
  await page.getByText(/同步商品资料/).waitFor();
  await page.getByText(/同步商品资料/).waitFor({ state: 'detached' });
}
const beginCount = (page: Page) => press(page, '新增盘点');

/** Counts one product in the dialog of its line. */
async function enter(page: Page, quantity: string): Promise<void> {
  await page.getByLabel(/^盘点数量/).fill(quantity);
  await press(page, '确定');
}

interface Line {
  itemNum: number;
  itemLotNumber?: string;
  itemUseQty: number;
}
const keyOf = ({ itemNum, itemLotNumber }: Omit<Line, 'itemUseQty'>) => `${itemNum}/${itemLotNumber ?? ''}`;

/** Adds lines to the order that is being counted, like scans of each. Runs in the page. */
function countAll(lines: object[]): void {
  interface Fiber {
    memoizedProps?: { store?: { dispatch: (action: object) => void } };
    child?: Fiber;
    sibling?: Fiber;
  }
  const root = document.getElementById('root') as unknown as Record<string, Fiber>;
  const find = (fiber?: Fiber): { dispatch: (action: object) => void } | undefined =>
    fiber && (fiber.memoizedProps?.store ?? find(fiber.child) ?? find(fiber.sibling));
  const store = find(root[Object.keys(root).find((key) => key.startsWith('__reactContainer'))!])!;
  for (const payload of lines) store.dispatch({ type: 'stockTaking/setItem', payload });
}

const isPlain = ({ itemCostMode, posItemGrades, itemBarcode }: SeedGoods) =>
  itemCostMode !== '手工指定' && !posItemGrades && !!itemBarcode?.startsWith('69');

test('a count without a network is killed once, saved in two pages with a reply lost, and is one order', () =>
  withApp(async ({ page, backOffice }) => {
    const { world } = backOffice;
    const [scanned, searched, ...others] = world.goods.filter(isPlain) as [SeedGoods, SeedGoods, ...SeedGoods[]];
    const orders = world.documents('stockTaking');
    const numbers = () => orders.find({ limit: 1000 }).map(({ orderFid }) => orderFid as string);
    const known = new Set(numbers());

    await signIn(page, '13800000005');
    await openCounts(page);
    await beginCount(page);
    await page.getByText('盘点仓库', { exact: true }).waitFor();
    await page.context().setOffline(true);
    await press(page, '确定');

    await scan(page, scanned.itemBarcode!);
    await enter(page, '3');
    await page.getByText('品项：1').last().waitFor();
    await press(page, '搜索');
    await page.getByPlaceholder(/输入商品名称/).fill(searched.itemName);
    await page.getByText(searched.itemName).last().click();
    await enter(page, '4');
    await press(page, '返回');
    await page.getByRole('button', { name: '添加' }).first().click();
    await page.getByText('品项：3').last().waitFor();
    // Many further counts, some of them of goods in two lots.
    const rest = Array.from({ length: 200 }, (_, i) => {
      const { itemNum, itemCode, itemName, itemUnit } = others[i % others.length]!;
      const goods = { itemNum, itemCode, itemName, itemUnit, itemUseUnit: itemUnit, itemUseRate: 1 };
      return { ...goods, itemLotNumber: i < others.length ? 'L1' : 'L2', itemUseQty: i % 7, itemQty: i % 7 };
    });
    await page.evaluate(countAll, rest);
    await page.getByText('品项：203').last().waitFor();

    await page.context().setOffline(false);
    await page.reload();
    await openCounts(page);
    await beginCount(page);
    await page.getByText('品项：203').last().waitFor();
    await press(page, '清单');
    const sent: number[] = [];
    await page.route('**/checkOrder/saveList', async (route) => {
      const { pc } = route.request().postDataJSON();
      sent.push(pc);
      // The last page arrives, but its reply is lost.
      if (pc !== 2 || sent.length > 2) return route.continue();
      await route.fetch();
      await route.abort('connectionreset');
    });
    await press(page, '保存');
    await answer(page, '请确认是否保存盘点单?');
    await answer(page, '网络连接异常，请检查网络');
    await press(page, '保存');
    await answer(page, '请确认是否保存盘点单?');
    await page.getByText('操作成功').waitFor();
    expect(sent).toEqual([1, 2, 2]);

    const made = numbers().filter((orderFid) => !known.has(orderFid));
    expect(made).toHaveLength(1);
    const saved: Line[] = orders.read(made[0]!).details;
    const counts = new Map(saved.map((line) => [keyOf(line), line.itemUseQty]));
    expect([saved.length, counts.size]).toEqual([203, 203]);
    expect([counts.get(keyOf(scanned)), counts.get(keyOf(searched))]).toEqual([3, 4]);
    expect(rest.filter((line) => counts.get(keyOf(line)) !== line.itemUseQty)).toEqual([]);
  }));

test('a private window that has no files counts without a network, too', () =>
  withApp(async ({ page, backOffice }) => {
    const goods = backOffice.world.goods.find(({ itemName }) => itemName === '纯牛奶200ml')!;
    await page.context().route(/worker-\w+\.js$/, async (route) => {
      const response = await route.fetch();
      const refuses = 'navigator.storage.getDirectory = () => Promise.reject(new Error("SecurityError"));';
      await route.fulfill({ response, body: `${refuses}\n${await response.text()}` });
    });
    await signIn(page);
    await openCounts(page);
    await beginCount(page);
    await page.getByText('盘点仓库', { exact: true }).waitFor();
    await page.context().setOffline(true);
    await press(page, '确定');
    await scan(page, goods.itemBarcode!);
    await enter(page, '3');
    await page.getByText('品项：1').last().waitFor();
  }));

interface Damage {
  /** The number of missing database files, beginning with the largest. */
  gone?: number;
  /** The largest file contains random bytes. */
  isSpoilt?: boolean;
  isDiskFull?: boolean;
}

/** Damages the database files as soon as no page uses them. Runs in a page without the app. */
const damage = ({ gone = 0, isSpoilt }: Damage): Promise<void> =>
  navigator.locks.request('database', async () => {
    const root = await navigator.storage.getDirectory();
    const folder = await root.getDirectoryHandle('expo-sqlite', { create: true });
    const files: File[] = [];
    for await (const entry of folder.values()) files.push(await (entry as FileSystemFileHandle).getFile());
    files.sort((one, other) => other.size - one.size);
    for (const { name } of files.slice(0, gone)) await folder.removeEntry(name);
    if (!isSpoilt) return;
    const goods = await (await folder.getFileHandle(files[0]!.name)).createWritable({ keepExistingData: true });
    await goods.write({ type: 'write', position: 24_576, data: new Uint8Array(8192).fill(77) });
    await goods.close();
  });

test('a count goes on whatever has become of the files with the goods', () =>
  withApp(async ({ page, url, backOffice }) => {
    const damages: Damage[] = [{ gone: 5 }, { gone: 1 }, { isSpoilt: true }, { gone: 6, isDiskFull: true }];
    const goods = backOffice.world.goods.filter(isPlain);
    await signIn(page);
    await openCounts(page);
    await beginCount(page);
    await press(page, '确定');
    for (const [counted, { isDiskFull, ...files }] of [{}, ...damages].entries() as Iterable<[number, Damage]>) {
      if (counted) {
        await page.goto(`${url}/favicon.ico`);
        await page.evaluate(damage, files);
        const devtools = await page.context().newCDPSession(page);
        if (isDiskFull) await devtools.send('Storage.overrideQuotaForOrigin', { origin: url, quotaSize: 1 });
        await page.goto(url);
        await openCounts(page);
        if (isDiskFull) await page.getByText(/商品资料未能存到本机/).waitFor();
        await beginCount(page);
      }
      await page.context().setOffline(true);
      await scan(page, goods[counted]!.itemBarcode!);
      await enter(page, '3');
      const lines = `品项：${counted + 1}`;
      await page.getByText(lines).last().waitFor();
      await page.context().setOffline(false);
    }
  }));
