import type { SavedKind } from '#/documents/savedKind';
import { getSession } from '#/services/session/session';
import { branchKind } from '#/trade/branch/branchKind';
import { readCompanyBranch } from '#/trade/branch/openedBranch';
import { supplierRecordKind } from '#/trade/purchase/supplier/supplierRecordKind';
import { getSupplierShareInfo } from '#/trade/purchase/supplier/supplierService';
import { dashboardKind } from '#/trade/report/dashboard/dashboardKind';
import { getDashboards } from '#/trade/report/dashboard/dashboardService';
import { draftFrontUser, frontUserKind } from '#/trade/till/account/frontUserKind';
import { appUserPage, appUserRead } from '#/trade/till/account/frontUserService';
import type { BackOffice } from '#backoffice/backOffice';
import { openBackOffice } from '#test/tradeOffice';

interface Shared<Item extends object> {
  kind: unknown;
  read: (office: BackOffice) => Promise<Item>;
  mine: NoInfer<Partial<Item>>;
  theirs: NoInfer<Partial<Item>>;
}
const shared = <Item extends object>(declared: Shared<Item>) => declared as unknown as Shared<object>;

const RECORDS: Record<string, Shared<object>> = {
  供应商: shared({
    kind: supplierRecordKind,
    read: ({ world }) => getSupplierShareInfo({ supplierNum: world.suppliers[0]!.supplierNum }),
    mine: { supplierMemo: '周一送货' },
    theirs: { supplierLinktel: '0571-1' },
  }),
  前台用户: shared({
    kind: frontUserKind,
    async read() {
      const [first] = await appUserPage({ keywords: '', branch_nums: [11], page_number: 1, page_size: 1 });
      return draftFrontUser(await appUserRead({ app_user_num: first!.app_user_num }));
    },
    mine: { app_user_name: '刘一' },
    theirs: { app_user_enable: false },
  }),
  门店: shared({
    kind: branchKind,
    read: () => readCompanyBranch({ id: 911 } as never),
    mine: { address: '湖滨路1号' },
    theirs: { phone: '0571-2', credit_limit: 500 },
  }),
  仪表盘: shared({
    kind: dashboardKind,
    read: async () => (await getDashboards(getSession().user.userId))[0]!,
    mine: { dashboardName: '早会' },
    theirs: { dashboardColor: '#123456' },
  }),
};

test.each(Object.entries(RECORDS))('%s: what a colleague has changed meanwhile stays', async (_, shared) => {
  const office = openBackOffice();
  const kind = shared.kind as SavedKind<{ record: object; opened: object }, unknown>;
  const save = (record: object, opened: object) =>
    kind.send({ record, opened }, { audit: false }, { arrived: 0, report: () => {} });
  const opened = await shared.read(office);
  await save({ ...opened, ...shared.theirs }, opened);
  const checked = await kind.checks.at(-1)!({ opened, record: { ...opened, ...shared.mine } }, { audit: false });
  await save((checked as { doc: { record: object } }).doc.record, opened);
  expect(await shared.read(office)).toMatchObject({ ...shared.mine, ...shared.theirs });
});
