import dayjs from 'dayjs';
import { omit } from '#/services/http/pick';
import { answers, area, finds, PAGE, page, Refusal, takes } from '../area';
import { before } from '../clock';
import type { Fields } from '../documents';
import { keptList } from '../keptList';
import { isSoldBy } from '../seed/chain';
import type { World } from '../world';
import { BASKETS, RETURNED } from './basketStatistics';
import { dataAddress, filesOf } from './images';
import { receiveDelivered } from './purchasing';

/** The fields of a distribution centre, which every call sends. */
const CENTRE = ['systemBookCode', 'dcBranchNum'] as const;

const CONTAINERS = ['蓝色大筐', '蓝色小筐', '绿色蔬菜筐', '保温箱', '鸡蛋托'].map((containerName, i) => ({
  containerNum: 501 + i,
  containerCode: `K${501 + i}`,
  containerName,
  containerGroupNum: i < 3 ? 1 : 2,
  containerGroupName: i < 3 ? '塑料筐' : '其他',
  containerPrice: [20, 12, 15, 86.5, 2.6][i]!,
}));

/** The baskets that a store has of each kind. It has none of some kinds. */
const basketsOf = (clientNum: number): Fields[] =>
  CONTAINERS.map((container, i) => {
    const qty = (clientNum * 7 + i * 5) % 30;
    return { ...container, baskId: clientNum * 10 + i, qty, money: qty * container.containerPrice };
  });

// Returned baskets

const isDelivered = ({ containerCode }: (typeof CONTAINERS)[number]): boolean =>
  BASKETS.some((basket) => basket.containerCode === containerCode);

/** Returns of yesterday, newest first: of each branch one waits, one was refused and one accepted. */
const returnsBefore = (world: World): Fields[] =>
  [11, 12, 2, 99].flatMap((branchNum) =>
    [
      { stateCode: 3, stateName: '制单|审核' },
      { stateCode: 11, stateName: '制单|审核|拒绝', reason: '筐数与实物不符' },
      { stateCode: 7, stateName: '制单|审核|同意' },
    ].map((state, place, { length }) => {
      const i = length - 1 - place;
      const isAgreed = state.stateCode === 7;
      const { branchName, centerBranchNum } = world.branches.find((branch) => branch.branchNum === branchNum)!;
      const basketReturnOrderFid = `HK${branchNum}000${i + 1}`;
      const time = dayjs(world.clock())
        .subtract(1, 'day')
        .format(`YYYY-MM-DD 0${7 + i}:12:30`);
      const driver = world.drivers[i]!;
      return {
        basketReturnOrderFid,
        dcBranchNum: centerBranchNum,
        clientNum: 7000 + branchNum,
        clientName: branchName,
        createTime: time,
        auditTime: time,
        handleTime: state.stateCode === 3 ? undefined : time,
        ...state,
        driverName: driver.personnelName,
        driverPhone: driver.personnelPhone,
        wmsAttachementDTOS: [],
        basketReturnOrderDetails: CONTAINERS.filter(isDelivered).map(({ containerPrice, ...container }, line) => ({
          ...container,
          basketReturnOrderFid,
          basketReturnOrderDetailNum: line + 1,
          price: containerPrice,
          returnQty: RETURNED,
          lossQty: 1,
          returnConfirmQty: isAgreed ? RETURNED : 0,
          lossConfirmQty: isAgreed ? 1 : 0,
        })),
      };
    }),
  );
export const basketReturns = (world: World) => keptList(world, 'basketReturns', () => returnsBefore(world));
const readReturn = (world: World, id: string): Fields => {
  const found = basketReturns(world).find(({ basketReturnOrderFid }) => basketReturnOrderFid === id);
  if (!found) throw new Refusal(`单据${id}不存在`);
  return found;
};

const APPLICATION = [
  ...[...CENTRE, 'clientNum', 'clientName', 'createTime', 'updateTime'],
  ...['creator', 'updator', 'auditor', 'bizday', 'driverNum'],
  {
    basketReturnOrderDetails: [
      ...[...CENTRE, 'baskId', 'containerCode', 'containerGroupName', 'containerGroupNum'],
      ...['containerName', 'containerNum', 'inventoryQty', 'returnQty', 'lossQty', 'price', 'money'],
    ],
  },
] as const;

const apply = takes(APPLICATION, ({ body }, world) => {
  if (!body.basketReturnOrderDetails?.length) throw new Refusal('请录入还筐数量');
  const basketReturnOrderFid = `HK${String(world.issue()).padStart(6, '0')}`;
  const driver = world.drivers.find(({ userNum }) => userNum === Number(body.driverNum));
  const order = {
    ...body,
    basketReturnOrderFid,
    stateCode: 3,
    stateName: '制单|审核',
    auditTime: world.time(),
    driverName: driver?.personnelName,
    driverPhone: driver?.personnelPhone,
    wmsAttachementDTOS: [],
    basketReturnOrderDetails: body.basketReturnOrderDetails.map((line: Fields, i: number) => ({
      ...line,
      basketReturnOrderFid,
      basketReturnOrderDetailNum: i + 1,
    })),
  };
  basketReturns(world).unshift(order);
  return order;
});

const storePictures = async (world: World, file?: Blob | Blob[]) =>
  Promise.all(
    filesOf(file).map(async (each) => ({
      wmsAttachementNum: world.issue(),
      wmsAttachementUrl: await dataAddress(each),
    })),
  );

const baskets = area({
  prefix: '/vireon-wms/v1/wms/',
  payload: 'data',
  calls: {
    'POST std/basketInventory/listInventory': takes(
      [...CENTRE, 'clientNums', 'sortField=containerCode', 'sortBy=asc'],
      ({ body }) => (body.clientNums as number[]).flatMap(basketsOf).filter(({ qty }) => qty > 0),
    ),
    'POST container/listContainerWithInventory': takes(
      [...CENTRE, 'keyword', 'paging=true', 'clientNum', 'exceptContainerNums', ...PAGE],
      ({ body }) =>
        page(
          basketsOf(body.clientNum).filter(
            ({ containerNum, containerName }) =>
              containerName.includes(body.keyword ?? '') && !body.exceptContainerNums?.includes(containerNum),
          ),
          body,
        ),
    ),
    'POST std/basketReturnOrder/saveAndAudit': answers(apply, ({ basketReturnOrderFid }) => ({ basketReturnOrderFid })),
    'POST std/basketReturnOrder/list': takes(
      [
        ...[...CENTRE, 'clientNums', 'dateFrom', 'dateTo', 'dateType=审核日期'],
        ...['appUserName', 'withDetail=true', 'stateCodes', 'keyword'],
      ] as const,
      ({ body }, world) => ({
        data: basketReturns(world).filter(
          ({ clientNum, auditTime, stateCode, basketReturnOrderFid }) =>
            body.clientNums.includes(clientNum) &&
            auditTime >= body.dateFrom &&
            auditTime <= body.dateTo &&
            (!body.stateCodes.length || body.stateCodes.includes(stateCode)) &&
            finds(body.keyword, [basketReturnOrderFid]),
        ),
      }),
    ),
    'GET std/basketReturnOrder/read': takes([...CENTRE, 'fid'], ({ query }, world) => readReturn(world, query.fid!)),
    'POST std/basketReturnOrder/refuse': takes(
      [
        ...['basketReturnOrderFid', 'stateCode', 'stateName', 'auditTime', 'reason'],
        ...['handler', 'handleTime', 'driverName', 'driverPhone', 'wmsAttachementDTOS'],
        ...APPLICATION.filter((name) => typeof name === 'string'),
        'basketReturnOrderDetails',
      ] as const,
      ({ body }, world) => {
        const order = readReturn(world, body.basketReturnOrderFid);
        if (order.stateCode !== 3) throw new Refusal('单据状态已改变，请刷新后重试');
        const { reason, handler, handleTime } = body;
        Object.assign(order, { stateCode: 11, stateName: '制单|审核|作废', reason, handler, handleTime });
      },
    ),
    'POST file/upload/basketReturnOrder/image': takes(
      ['basketReturnOrderFid', 'systemBookCode', 'userName', 'file'],
      async ({ body }, world) => {
        const order = readReturn(world, body.basketReturnOrderFid);
        order.wmsAttachementDTOS.push(...(await storePictures(world, body.file)));
      },
    ),
    'POST std/basketReturnOrder/checkDriverQrCode': takes([...CENTRE, 'qrCodeContent'], ({ body }, { drivers }) => {
      if (!drivers.some(({ userNum }) => body.qrCodeContent.includes(userNum))) throw new Refusal('司机二维码无效');
    }),
    // Tests turn on this rule, by which drivers take the baskets, under its key.
    'GET param/readBasketApplyEnableDriverConfirmDTO': takes(CENTRE, (_, { kept }) => ({
      enable: kept.get('driversTakeBaskets') === true,
    })),
    'GET param/basketReturnApplyNegativeInventory/get': takes(CENTRE, () => ({ notAllowNegativeInventory: true })),
  },
});

// Goods that suppliers deliver to the centre

/** Those who deliver fruit and vegetables. */
const GROWERS = [101, 103];

/** Returns a business day of the centre, "YYYYMMDD". */
const businessDay = ({ clock }: World, daysAgo = 0): string =>
  dayjs(clock()).subtract(daysAgo, 'day').format('YYYYMMDD');

/** The states of a task: how much of the goods has arrived, the code and the name. */
const PROGRESS = {
  open: [0, 1, '未收货'],
  begun: [0.5, 2, '部分收货'],
  whole: [1, 3, '全部收货'],
  receipt: [1, 4, '已生成收货单'],
} as const;
/** Which of today's tasks aren't open any more, by their place. */
const BEGUN: Record<number, keyof typeof PROGRESS> = { 6: 'whole', 7: 'begun' };

/**
 * The tasks of today and of yesterday, which are done: one product each, from the grower who sells it, or from both.
 */
const tasksOf = (world: World): Fields[] =>
  keptList(world, 'receiveTasks', () => {
    const growers = world.suppliers.filter(({ supplierNum }) => GROWERS.includes(supplierNum));
    const fresh = world.goods.filter(({ itemCategoryCode }) => itemCategoryCode < '03');
    const delivered = fresh.filter((_, i) => i % 12 < 2).slice(0, 10);
    const taskOf = (item: World['goods'][number], i: number, daysAgo: number): Fields => {
      const receiveTaskFid = `SR${String(daysAgo * delivered.length + i + 1).padStart(4, '0')}`;
      const rate = item.itemPurchaseRate ?? 1;
      const usual = growers.filter(({ supplierNum }) => isSoldBy(supplierNum, item.itemCategoryCode));
      const purchaseUseQty = 10 + 2 * (i + daysAgo);
      const purchaseBaseQty = purchaseUseQty * rate;
      const [part, receiveTaskStateCode, state] = PROGRESS[daysAgo ? 'receipt' : (BEGUN[i] ?? 'open')];
      const arrived = part > 0 && {
        receiveTaskDetailUseQty: purchaseUseQty * part,
        receiveTaskDetailBaseQty: purchaseBaseQty * part,
        ...(part === 1 && { receiveTaskDetailCompleteTime: before(world.clock(), daysAgo, '00:40:00') }),
      };
      const wmsReceiveTaskDetailList = [...new Set([...usual, ...growers])]
        .slice(0, 1 + (i % 2))
        .map((supplier, line) => ({
          receiveTaskFid,
          receiveTaskDetailNum: line + 1,
          receiveTaskDetailSupplierNum: supplier.supplierNum,
          receiveTaskDetailSupplierName: supplier.supplierName,
          purchaseTaskFid: `CR${receiveTaskFid}`,
          purchaseTaskDetailNum: line + 1,
          purchaseUseQty,
          purchaseBaseQty,
          receiveTaskDetailUseRate: rate,
          ...arrived,
        }));
      const ordered = wmsReceiveTaskDetailList.length * purchaseUseQty;
      return {
        receiveTaskFid,
        wmsBizday: businessDay(world, daysAgo),
        receiveTaskStateCode,
        receiveTaskStateName: `制单|${state}`,
        // The last task is supplied from the centre's own stock.
        receiveTaskModel: i < delivered.length - 1 ? '直配商品' : '库存商品',
        receiveTaskItemBarcode: item.itemBarcode,
        receiveTaskItemCode: item.itemCode,
        receiveTaskItemName: item.itemName,
        receiveTaskItemUseUnit: item.itemPurchaseUnit,
        receiveTaskItemPlanUseQty: ordered,
        receiveTaskItemRealUseQty: ordered * part,
        departmentName: item.itemDepartment,
        supplierName: wmsReceiveTaskDetailList[0]?.receiveTaskDetailSupplierName,
        wmsReceiveTaskDetailList,
      };
    };
    return [0, 1].flatMap((daysAgo) => delivered.map((item, i) => taskOf(item, i, daysAgo)));
  });
const lineOf = (world: World, { receiveTaskFid, receiveTaskDetailNum }: Fields) => {
  const task = tasksOf(world).find((each) => each.receiveTaskFid === receiveTaskFid);
  const line = task?.wmsReceiveTaskDetailList.find(
    (each: Fields) => each.receiveTaskDetailNum === receiveTaskDetailNum,
  );
  if (!task || !line) throw new Refusal('收货任务不存在');
  return { task, line };
};

const DELIVERED = [
  ...['receiveTaskFid', 'receiveTaskDetailNum', 'receiveTaskDetailUseRate', 'receiveTaskDetailPerTare'],
  ...['receiveTaskDetailToStorehouseNum', 'receiveTaskDetailToStorehouseName'],
  ...['receiveTaskDetailUseQty', 'receiveTaskDetailBaseQty', 'receiveTaskDetailPresentQty'],
  ...['receiveTaskDetailBasketPrice', 'receiveTaskDetailMemo', 'attachementDtoList', 'userName'],
] as const;
/** All deliveries so far. A line that arrives in parts has several. */
const deliveriesOf = (world: World) =>
  keptList(world, 'deliveries', () =>
    tasksOf(world)
      .flatMap(({ wmsReceiveTaskDetailList }) => wmsReceiveTaskDetailList)
      .flatMap((line: Fields) => (line.receiveTaskDetailUseQty ? { ...line } : [])),
  );
const deliver = (isCorrection: boolean) =>
  takes(DELIVERED, ({ body }, world) => {
    const { task, line } = lineOf(world, body);
    const deliveries = deliveriesOf(world);
    const isOfLine = (each: Fields) =>
      each.receiveTaskFid === line.receiveTaskFid && each.receiveTaskDetailNum === line.receiveTaskDetailNum;
    if (isCorrection)
      world.kept.set(
        'deliveries',
        deliveries.filter((each) => !isOfLine(each)),
      );
    const { attachementDtoList: _, userName: __, ...goods } = body;
    deliveriesOf(world).push({ ...line, ...goods });
    const arrived = deliveriesOf(world).filter(isOfLine);
    const total = (lines: Fields[], field: string): number =>
      lines.reduce((sum: number, each) => sum + (each[field] ?? 0), 0);
    Object.assign(line, goods, {
      receiveTaskDetailUseQty: total(arrived, 'receiveTaskDetailUseQty'),
      receiveTaskDetailBaseQty: total(arrived, 'receiveTaskDetailBaseQty'),
    });
    task.receiveTaskItemRealUseQty = total(task.wmsReceiveTaskDetailList, 'receiveTaskDetailUseQty');
    const isWhole = task.receiveTaskItemRealUseQty >= task.receiveTaskItemPlanUseQty;
    Object.assign(task, { receiveTaskStateCode: 2, receiveTaskStateName: isWhole ? '制单|全部收货' : '制单|部分收货' });
  });

/** Filters by the state of a task. The last one asks for all tasks without a receipt. */
const isIn = ({ receiveTaskStateName }: Fields, state: string): boolean =>
  state === '未生成收货单' ? !receiveTaskStateName.endsWith('已生成收货单') : receiveTaskStateName.endsWith(state);

const TASKS = [...CENTRE, 'wmsBizday', 'itemKeyword', 'departmentNames'] as const;
/** Returns the tasks of a day, of all departments or of some. */
const tasksFor = (world: World, { wmsBizday, itemKeyword, departmentNames }: Fields): Fields[] =>
  tasksOf(world).filter(
    (task) =>
      task.wmsBizday === wmsBizday &&
      (!departmentNames?.length || departmentNames.includes(task.departmentName)) &&
      finds(itemKeyword, [
        task.receiveTaskItemName,
        task.receiveTaskItemCode,
        world.goods.find(({ itemCode }) => itemCode === task.receiveTaskItemCode)?.itemPinyin,
      ]),
  );

const tasks = area({
  prefix: '/vireon-wms/v1/wms/',
  payload: 'data',
  calls: {
    'POST receiveTask/list': takes(
      [
        ...[...TASKS, 'queryStateName', 'itemBarCode', 'supplierName'],
        ...['findThirdOrder=false', 'sortField=receiveTaskStateCode', 'sortBy=asc'],
      ] as const,
      ({ body }, world) =>
        tasksFor(world, body)
          .filter(
            (task) =>
              isIn(task, body.queryStateName ?? '') &&
              (!body.itemBarCode || task.receiveTaskItemBarcode === body.itemBarCode) &&
              (!body.supplierName ||
                task.wmsReceiveTaskDetailList.some(
                  (line: Fields) => line.receiveTaskDetailSupplierName === body.supplierName,
                )),
          )
          .sort((one, other) => one.receiveTaskStateCode - other.receiveTaskStateCode)
          .map((task) => omit(task, ['receiveTaskFid', 'wmsBizday', 'departmentName'])),
    ),
    'GET receiveTask/read': takes(['receiveTaskFid'], ({ query }, world) =>
      deliveriesOf(world).filter(({ receiveTaskFid }) => receiveTaskFid === query.receiveTaskFid),
    ),
    'POST receiveTask/confirm': takes([...TASKS, 'userNum', 'userName', 'supplierNum'], ({ body, account }, world) => {
      const received = tasksFor(world, body).filter(
        ({ receiveTaskItemRealUseQty, receiveTaskStateCode }) => receiveTaskItemRealUseQty && receiveTaskStateCode < 4,
      );
      const delivered = received.flatMap(({ receiveTaskFid, receiveTaskItemCode }) =>
        deliveriesOf(world)
          .filter((line) => line.receiveTaskFid === receiveTaskFid)
          .map((line) => ({ ...line, receiveTaskItemCode })),
      );
      receiveDelivered(world, delivered, account.name);
      for (const task of received)
        Object.assign(task, { receiveTaskStateCode: 4, receiveTaskStateName: '制单|已生成收货单' });
    }),
    'POST receiveTask/single/confirm': takes(
      [
        ...['systemBookCode', 'receiveTaskFid', 'userNum', 'userName'],
        ...['purchaseTaskFid', 'purchaseTaskDetailNum', 'receiveTaskDetailNum'],
      ] as const,
      ({ body }, world) => {
        const { task, line } = lineOf(world, body);
        line.receiveTaskDetailCompleteTime = world.time();
        const isDone = task.wmsReceiveTaskDetailList.every((each: Fields) => each.receiveTaskDetailCompleteTime);
        if (isDone) Object.assign(task, { receiveTaskStateCode: 3, receiveTaskStateName: '制单|全部收货' });
      },
    ),
    'POST receiveTask/detail/append': deliver(false),
    'POST receiveTask/detail/update': deliver(true),
    'POST file/upload/receiveTask/image': takes(['systemBookCode', 'file'], ({ body }, world) =>
      storePictures(world, body.file),
    ),
    'GET bizday/getRealBizday': takes(CENTRE, (_, world) => businessDay(world)),
    'GET storehouse/list': takes(CENTRE, ({ query }, { storehouses }) =>
      storehouses
        .filter(({ branchNum }) => branchNum === Number(query.dcBranchNum))
        .map(({ storehouseNum, storehouseName, storehouseActived }, i) => ({
          storehouseNum,
          storehouseName,
          storehouseActived,
          storehouseReceiveTag: i === 0,
        })),
    ),
    'GET param/enablePurchaseSubTareQty/get': takes(CENTRE, () => ({ enable: false })),
  },
});

// Deliveries

const deliveries = area({
  prefix: '/vireon-wms/v1/wms/',
  payload: 'data',
  calls: {
    // The newest shop isn't a client of the centre yet.
    'GET client/readByOutNum': takes([...CENTRE, 'outClientNum'], ({ query }, { branches }) => {
      const branch = branches.find(({ branchNum }) => branchNum === Number(query.outClientNum));
      if (!branch || branch.branchNum === 21) return null;
      const { branchNum, branchName } = branch;
      return {
        wmsClientNum: 7000 + branchNum,
        wmsClientName: branchName,
        lat: 30.25 + branchNum / 500,
        lng: 120.15 + branchNum / 500,
      };
    }),
    // Each step takes half an hour, or less where the shop has its goods sooner.
    'POST std/carTask/logisticsBulletinBoard': takes([...CENTRE, 'outOrderFid'], ({ body }, world) => {
      const { outOrderFid } = body;
      const [order] = world.documents('transferOut').find({ orderFid: outOrderFid, limit: 1 });
      const [receipt] = world.documents('transferIn').find({ outOrderFid, orderState: 2, limit: 1 });
      const from = dayjs(order?.orderAuditTime ?? before(world.clock(), 1, '05:30:00'));
      const steps = ['订单已审核', '拣货完成', '装车完成，司机赵师傅', '配送中'];
      const pause = Math.min(1800, dayjs(receipt?.orderAuditTime ?? '9999-12-31').diff(from, 'second') / steps.length);
      return [
        ...steps.map((desc, i) => ({ desc, time: from.add(i * pause, 'second').format('YYYY-MM-DD HH:mm:ss') })),
        ...(receipt ? [{ desc: '已送达门店', time: receipt.orderAuditTime as string }] : []),
      ].filter(({ time }) => time <= world.time());
    }),
  },
});

export const logistics = [baskets, tasks, deliveries];
