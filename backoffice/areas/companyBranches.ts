import dayjs from 'dayjs';
import { cents } from '../amounts';
import { type Account, area, checkBranch, numberedPage, Refusal, takes, worksAt } from '../area';
import type { Fields } from '../documents';
import { keptList } from '../keptList';
import { SHOPS } from '../seed/documents';
import type { World } from '../world';

export const userCenterPage = <Row>(rows: Row[], asked: object) => ({ content: numberedPage(rows, asked) });

export const branchGroups = [{ id: 1, name: '市区门店' }];

/** The changed fields of a branch. */
const changesOf = ({ kept }: World, id: number) => (kept.get(`companyBranch/${id}`) as Fields | undefined) ?? {};

const ADDRESSES: Record<number, string> = {
  99: '钱江路58号',
  2: '城南大道200号',
  11: '人民路18号',
  12: '湖滨路22号',
  21: '文苑路9号',
};

/** The branches as the user centre has them. */
export const companyBranches = (world: World): Fields[] =>
  world.branches.map(({ branchUserCenterId: id, branchName, branchCode, branchNum, branchStatus }) => ({
    id,
    name: branchName,
    code: branchCode,
    system_id: branchNum,
    enable: branchStatus !== 1,
    scenes: SHOPS.includes(branchNum) ? ['OFFLINE', 'ONLINE'] : ['OFFLINE'],
    phone: `0571-880011${String(branchNum).padStart(2, '0')}`,
    province: '浙江省',
    city: '杭州市',
    district: '上城区',
    address: ADDRESSES[branchNum],
    longitude: (120.159 + branchNum / 1000).toFixed(6),
    latitude: '30.250000',
    credit_limit: 5000,
    ...changesOf(world, id),
  }));

const open = (world: World, id: unknown): Fields => {
  const found = companyBranches(world).find((branch) => branch.id === Number(id));
  if (!found) throw new Refusal('门店不存在');
  return found;
};

/** Returns a branch that the user may manage: any for head office, only its own for a shop. */
function ownBranch(account: Account, world: World, id: unknown): Fields {
  const branch = open(world, id);
  checkBranch(account, branch.system_id);
  return branch;
}

const BRANCH = [
  ...['id', 'name', 'code', 'system_id', 'enable', 'phone', 'province'],
  ...['city', 'district', 'address', 'longitude', 'latitude', 'credit_limit'],
] as const;

/** The rent and the wages of a branch in a month, by its id. */
const COSTS: Record<number, [rent: number, wages: number]> = {
  900: [3000, 12_000],
  902: [5000, 14_400],
  911: [8800, 30_500.5],
  912: [6800, 23_200],
  921: [5200, 19_400],
};

/** The costs of branches, at first those of the last three months. */
export const branchCosts = (world: World): Fields[] =>
  keptList(world, 'branchCosts', () =>
    [0, 1, 2].flatMap((ago) => {
      const noted = dayjs(world.clock()).subtract(ago, 'month');
      const archive_date = noted.format('YYYYMM');
      const written = { created_by: '陈晨', created_at: noted.subtract(1, 'day').format('YYYY-MM-DD 17:20:00') };
      return Object.entries(COSTS).flatMap(([id, [rent, wages]]) =>
        [
          { cost_type: 'RENT', cost: rent },
          { cost_type: 'SALARY', cost: wages },
          // The bill for water and power comes after the month.
          ...(ago ? [{ cost_type: 'WATER_AND_ELECTRIC', cost: cents(rent / 8) }] : []),
          ...(id === '911' && !ago ? [{ cost_type: 'ADJUST', cost: -300, cost_adjust_detail: '押金退回' }] : []),
        ].map((cost) => ({ ...cost, ...written, id: world.issue(), branch_id: Number(id), archive_date })),
      );
    }),
  );

const ofMonth = (entries: Fields[], archive_date: string) => {
  const own = entries.filter((entry) => entry.archive_date === archive_date);
  const total = (type: string) =>
    own.filter(({ cost_type }) => cost_type === type).reduce((sum, { cost }) => sum + cost, 0) || null;
  return {
    archive_date,
    rent_cost: total('RENT'),
    water_and_electric_cost: total('WATER_AND_ELECTRIC'),
    salary_cost: total('SALARY'),
    other_cost: total('OTHER'),
    adjust_option: {
      options: own.filter(({ cost_type }) => cost_type === 'ADJUST').map(({ cost }) => ({ option_cost: cost })),
    },
  };
};

/** The company's branches, with their credit limits and costs. */
export const branchesOfCompany = area({
  prefix: '/user-center-v2/quorix.user.branch.',
  payload: 'result',
  calls: {
    'GET page': takes(['name', 'scene', 'page', 'size'], ({ query, account }, world) =>
      userCenterPage(
        companyBranches(world)
          .filter(
            ({ name, system_id, scenes }) =>
              worksAt(account, system_id) &&
              name.includes(query.name ?? '') &&
              (!query.scene || scenes.includes(query.scene)),
          )
          .map(({ id, name, code, enable, scenes, system_id }) => ({ id, name, code, enable, scenes, system_id })),
        query,
      ),
    ),
    'GET read': takes(['branch_id'], ({ query }, world) => {
      const { scenes, ...branch } = open(world, query.branch_id);
      return branch;
    }),
    'POST save': takes(BRANCH, ({ body, account }, world) => {
      ownBranch(account, world, body.id);
      world.kept.set(`companyBranch/${body.id}`, body);
    }),
    'POST credit.limit.save': takes(['branch_id', 'credit_limit'], ({ body, account }, world) => {
      const { id } = ownBranch(account, world, body.branch_id);
      world.kept.set(`companyBranch/${id}`, { ...changesOf(world, id), credit_limit: body.credit_limit });
    }),
    'GET delivery.rule.show': takes(['branch_id', 'app_type'], () => ({
      delivery_radius: 3000,
      delivery_min_money: 30,
    })),
    'GET group.find': () => branchGroups,

    'POST cost.page': takes(['page', 'size', 'branch_id'], ({ body, account }, world) => {
      ownBranch(account, world, body.branch_id);
      const own = branchCosts(world).filter(({ branch_id }) => branch_id === body.branch_id);
      const months = [...new Set(own.map(({ archive_date }) => archive_date as string))].toSorted().toReversed();
      return userCenterPage(
        months.map((month) => ofMonth(own, month)),
        body,
      );
    }),
    'POST cost.detail.list': takes(['archive_date', 'branch_id'], ({ body, account }, world) => {
      const { id } = ownBranch(account, world, body.branch_id);
      return branchCosts(world)
        .filter(({ archive_date, branch_id }) => archive_date === body.archive_date && branch_id === id)
        .map(({ archive_date, branch_id, ...entry }) => entry);
    }),
    'POST cost.detail.save': takes(
      ['archive_date', 'cost_type', 'cost_adjust_detail', 'cost', 'branch_id'],
      ({ body, account }, world) => {
        ownBranch(account, world, body.branch_id);
        const written = { created_by: account.name, created_at: world.time() };
        branchCosts(world).push({ ...body, ...written, id: world.issue() });
      },
    ),
    'POST cost.detail.delete': ({ body, account }, world) => {
      const entries = branchCosts(world);
      const index = entries.findIndex(({ id }) => body.includes(id));
      if (index < 0) throw new Refusal('费用不存在');
      ownBranch(account, world, entries[index]!.branch_id);
      entries.splice(index, 1);
    },
  },
});
