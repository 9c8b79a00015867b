import { omit, pick } from '#/services/http/pick';
import type { NewGoodsApplication } from '#/trade/goods/application/application';
import { area, finds, Refusal, takes } from '../area';
import { before } from '../clock';
import { keptList } from '../keptList';
import type { SeedGoods } from '../seed/goods';
import { pinyinInitials } from '../seed/pinyin';
import type { World } from '../world';
import { RECORD, saveRecord } from './goodsArchive';

/** Goods that shops would like to sell. Head office takes them into the archive or says why not. */

type Application = Required<Pick<NewGoodsApplication, 'applyPositemFid'>> & NewGoodsApplication;

const STATES = { 1: '制单', 2: '审核通过', 3: '审核未通过' };
const stateOf = (stateCode: 1 | 2 | 3) => ({ stateCode, stateName: STATES[stateCode] });

const HEADER = ['applyPositemFid', 'applyPositemCreator', 'applyPositemCreateTime', 'applyPositemMemo'];
const GOODS = [...RECORD, 'supplier', 'posItemArea', 'managementTemplates', 'requestTemplateNums', 'storeItemSupplier'];

/** Returns the data of an application for goods like these. */
function wishFor(goods: SeedGoods | undefined): Partial<SeedGoods> {
  const names = new Set(GOODS.flatMap((field) => (typeof field === 'string' ? field : Object.keys(field))));
  return Object.fromEntries(Object.entries(goods ?? {}).filter(([name]) => names.has(name) && name !== 'supplierNum'));
}

/** One application of a shop in each state, and one of the centre, made when they are first read. */
const applicationsOf = (world: World): Application[] => keptList(world, 'goods applications', () => firstOnes(world));

function firstOnes(world: World): Application[] {
  const wishes = [
    ['妮娜皇后葡萄', 1046, 1, undefined, 11, '小林'],
    ['', 1142, 2, undefined, 11, '小林'],
    ['天然苏打水', 1156, 3, '已有同类商品', 11, '小林'],
    ['云南小番茄', 1067, 1, undefined, 2, '老钱'],
  ] as const;
  return wishes.map(
    ([itemName, like, state, itemMemo, place, applyPositemCreator], i): Application => ({
      applyPositemFid: `AP${1001 + i}`,
      applyPositemCreator,
      applyPositemCreateTime: before(world.clock(), (i % 3) + 1, '16:10:00'),
      branchNum: place,
      branchName: world.branches.find(({ branchNum }) => branchNum === place)!.branchName,
      state: stateOf(state),
      posItemV2DTO: {
        ...wishFor(world.goods.find(({ itemNum }) => itemNum === like)),
        itemNum: undefined,
        itemMemo,
        // What was passed has become one of the goods.
        ...(itemName && {
          itemName,
          itemPinyin: pinyinInitials(itemName),
          itemCode: '',
          itemBarcode: '',
          itemBars: [],
        }),
      },
    }),
  );
}

/** Returns a sent application as it is read: with the record of its supplier, and without the numbers of templates. */
function applicationIn({ supplierNum, posItemV2DTO, ...application }: NewGoodsApplication, world: World) {
  const supplier = world.suppliers.find((each) => each.supplierNum === supplierNum);
  return {
    ...application,
    supplier: supplier && pick(supplier, ['supplierNum', 'supplierName']),
    posItemV2DTO: omit(posItemV2DTO, ['supplier', 'managementTemplateNums', 'requestTemplateNums']),
  } as Application;
}

/** Returns an application that can still change, as nobody has answered it. */
function openApplication(world: World, number: unknown): Application {
  const found = applicationNamed(world, number);
  if (found.state.stateCode !== 1) throw new Refusal('申请单已审核');
  return found;
}

function applicationNamed(world: World, number: unknown): Application {
  const found = applicationsOf(world).find(({ applyPositemFid }) => applyPositemFid === number);
  if (!found) throw new Refusal('申请单不存在');
  return found;
}

export const applyGoods = area({
  prefix: '/vireon-center/v2/basic/',
  payload: 'content',
  calls: {
    'POST applyPosItem/find': takes(['dateFrom', 'dateTo', 'state', 'branchNums', 'keywords'], ({ body }, world) =>
      applicationsOf(world).filter(
        ({ state, branchNum, applyPositemCreateTime: made, posItemV2DTO: goods }) =>
          state.stateCode === body.state &&
          body.branchNums.split(',').includes(String(branchNum)) &&
          made >= body.dateFrom &&
          made <= body.dateTo &&
          finds(body.keywords, [goods.itemName, goods.itemCode, goods.itemBarcode, goods.itemPinyin]),
      ),
    ),
    'POST applyPosItem/saveOrUpdate': takes(
      [...HEADER, 'branchNum', 'branchName', 'state', 'supplier', 'supplierNum', { posItemV2DTO: GOODS }],
      ({ body }, world) => {
        const { applyPositemFid } = body;
        const sent = applicationIn(body as NewGoodsApplication, world);
        if (applyPositemFid) {
          Object.assign(openApplication(world, applyPositemFid), sent);
          return { applyPositemFid };
        }
        const made = { ...sent, applyPositemFid: `AP${2000 + world.issue()}`, applyPositemCreateTime: world.time() };
        applicationsOf(world).unshift(made);
        return { applyPositemFid: made.applyPositemFid };
      },
    ),
    'POST applyPosItem/audit': takes(['applyPositemFid'], ({ body }, world) => {
      const application = openApplication(world, body.applyPositemFid);
      saveRecord(application.posItemV2DTO as Partial<SeedGoods>, world);
      application.state = stateOf(2);
    }),
    'POST applyPosItem/unAudit': takes(['applyPositemFid'], ({ body }, world) => {
      openApplication(world, body.applyPositemFid).state = stateOf(3);
    }),
    'POST applyPositem/delete': takes(['orderFid'], ({ body }, world) => {
      const gone = openApplication(world, body.orderFid);
      const all = applicationsOf(world);
      all.splice(all.indexOf(gone), 1);
    }),
    'GET applyPosItem/model/read/:branch': () => undefined,
  },
});
