import { Modal } from '#/components/overlay/Modal';
import { createDocument } from '#/documents/documentStore';
import { saveDocument } from '#/documents/saveDocument';
import { backOffice } from '#/services/http/calls';
import { sum } from '#/services/numbers/round';
import { dispatch, getSession } from '#/services/session/session';
import { setUnionUser } from '#/services/session/unionUser';
import { refundKind } from '#/trade/fund/contact/refund';
import { refundStep } from '#/trade/fund/payLog/payLogSteps';
import { type RefundState, refundSlice } from '#/trade/fund/requestDrafts';
import { refundOrderCreate } from '#/trade/mall/refundOrder/refundOrderService';
import { expressPackageAdd } from '#/trade/mall/saleOrder/shipping';
import { sendPickUpNotice } from '#/trade/mall/saleOrder/zorvaneOrderService';
import { readDelivered, receive } from '#/trade/warehouse/directReceipt/directReceipts';
import {
  getBizday,
  getReceiveTasks,
  type ReceivedTaskGoods,
  weightsOf,
} from '#/trade/warehouse/directReceipt/receiveTaskService';
import { fundRefunds } from '#backoffice/areas/funds/currentAccount';
import { payLogs } from '#backoffice/areas/funds/payLogs';
import type { BackOffice } from '#backoffice/backOffice';
import { later } from '#test/later';
import { openBackOffice } from '#test/tradeOffice';

interface Case {
  path: string;
  /** The try that gets no reply. */
  first: () => Promise<unknown>;
  /** What happens before the next one. */
  meanwhile?: () => unknown;
  second: () => Promise<unknown>;
  /** What there is in the end. */
  done: () => unknown;
}

const REPLY = { late: 30 };
const REQUEST = { drop: 'request' } as const;

const cases: Record<string, [fault: object, begin: (office: BackOffice) => Case | Promise<Case>, done: unknown]> = {
  'a colleague’s refund of the same mall order': [
    REQUEST,
    ({ world }) => {
      const order = world.mallOrders.find((each) => each.sale_order_state === 'PAID' && !each.refunds.length)!;
      const [line] = order.sale_order_detail_dtos;
      const { product_id, variant_id } = Object.assign(line!, { amount: 3 });
      const refund_order_detail_saves = [{ product_id, variant_id, order_detail_num: 1, amount: 1 }];
      const application = { order_id: order.id, reason: '少货', refund_order_detail_saves };
      const theirs = { refund_id: 'RW9', refund_state: 'REFUNDED', lines: [{ detail_num: 1, amount: 2, money: 2 }] };
      return {
        path: 'refundorder.create',
        first: () => refundOrderCreate({ application, known: 0 }),
        meanwhile: () => order.refunds.push(theirs as never),
        second: () => refundOrderCreate({ application, known: 1 }),
        done: () => order.refunds.map(({ lines }) => lines[0]!.amount),
      };
    },
    [2, 1],
  ],
  'a colleague’s refund of as many of another line': [
    REQUEST,
    ({ world }) => {
      const order = world.mallOrders.find(
        (each) => each.sale_order_state === 'PAID' && !each.refunds.length && each.sale_order_detail_dtos.length > 1,
      )!;
      const refund = (line: number, known: number) => {
        const { product_id, variant_id, detail_num } = order.sale_order_detail_dtos[line]!;
        const refund_order_detail_saves = [{ product_id, variant_id, order_detail_num: detail_num, amount: 1 }];
        return refundOrderCreate({
          application: { order_id: order.id, reason: '少货', refund_order_detail_saves },
          known,
        });
      };
      const theirs = { refund_id: 'RW9', refund_state: 'REFUNDED', lines: [{ detail_num: 2, amount: 1, money: 1 }] };
      return {
        path: 'refundorder.create',
        first: () => refund(0, 0),
        meanwhile: () => order.refunds.push(theirs as never),
        second: () => refund(0, 1),
        done: () => order.refunds.map(({ lines }) => lines[0]!.detail_num),
      };
    },
    [2, 1],
  ],
  'a colleague’s application to pay as much back to another unit': [
    REQUEST,
    (office) => {
      dispatch(setUnionUser({ ...getSession().unionUser, group: { group_id: 301, group_name: '人民路店' } }));
      const balances = [501, 502].map((dst_unit_id) => ({ dst_unit_id, dst_unit_name: '', balance: 100 }));
      const refund = (...amounts: number[]): RefundState => ({
        record: { business_type: '商品', src_group_id: 301, balances, amounts },
      });
      const draft = createDocument(refundSlice, 'new', refund(0, 5));
      const talk = { say: jest.fn(), saveAgain: jest.fn(), dropChanges: jest.fn(), replace: jest.fn() };
      const press = () => saveDocument(refundKind, draft, { audit: false }, talk);
      return {
        path: 'savepaymentordermarkfund',
        first: press,
        meanwhile: () => refundKind.send(refund(5, 0), { audit: false }, { arrived: 0, report() {} }),
        second: press,
        done: () => fundRefunds(office.world).map(({ dst_unit_id }) => dst_unit_id),
      };
    },
    [502, 501],
  ],
  'a colleague’s refund of a part of the same payment': [
    REQUEST,
    ({ world }) => {
      const [log] = payLogs(world);
      const refund = async () => refundStep().act({ log: { ...log, refunds: [...log!.refunds] } } as never);
      return {
        path: 'server.refundpart',
        first: refund,
        meanwhile: () => log!.refunds.push({ refund_no: 'TK1', refund_amount: 100, refund_fee: 0, refund_state: 0 }),
        second: refund,
        done: () => log!.refunds.reduce((sum, { refund_amount }) => sum + refund_amount, 0) - log!.amount,
      };
    },
    0,
  ],
  'the same line in another parcel': [
    REPLY,
    ({ world }) => {
      const order = world.mallOrders.find(
        (each) =>
          each.pick_type === 'EXPRESS' && each.sale_order_state === 'PAID' && each.sale_order_detail_dtos.length > 1,
      )!;
      const ship = (...detail_nums: number[]) => expressPackageAdd({ order_id: order.id, detail_nums });
      return {
        path: 'express.package.add',
        first: () => ship(1, 2),
        second: () => ship(1),
        done: () => order.parcels.map(({ detail_nums }) => detail_nums),
      };
    },
    [[1, 2]],
  ],
  'a notice to the same buyers and another one': [
    REPLY,
    ({ world, requests }) => ({
      path: 'pickupnotice.send',
      first: () => sendPickUpNotice(world.mallOrders.slice(0, 2), 'DUPLICATE'),
      second: () => sendPickUpNotice(world.mallOrders.slice(0, 3), 'DUPLICATE'),
      done: () => requests.filter(({ path }) => path.endsWith('pickupnotice.send')).length,
    }),
    1,
  ],
  'a colleague’s delivery of another weight': [
    REQUEST,
    async () => {
      const warehouse = { systemBookCode: '10001', dcBranchNum: 2 };
      const [task] = await getReceiveTasks({ ...warehouse, wmsBizday: await getBizday(warehouse) });
      const [line] = task!.wmsReceiveTaskDetailList;
      const goods = (weight: number) => ({ receiveTaskDetailUseQty: weight, receiveTaskDetailBaseQty: weight });
      const bring = () => receive('append', line!, { ...goods(10), images: [] }, {} as never, 0);
      const { receiveTaskFid, receiveTaskDetailNum } = line!;
      const append = backOffice('/vireon-wms/v1/wms', 'data').post<void, Partial<ReceivedTaskGoods>>(
        '/receiveTask/detail/append',
      );
      return {
        path: 'detail/append',
        first: bring,
        meanwhile: () => append({ receiveTaskFid, receiveTaskDetailNum, ...goods(4) }),
        second: bring,
        done: async () => sum(await weightsOf(line!)),
      };
    },
    14,
  ],
  'a second truck that brings as much as the first': [
    REPLY,
    async () => {
      const warehouse = { systemBookCode: '10001', dcBranchNum: 2 };
      const [task] = await getReceiveTasks({ ...warehouse, wmsBizday: await getBizday(warehouse) });
      const [line] = task!.wmsReceiveTaskDetailList;
      const goods = { receiveTaskDetailUseQty: 10, receiveTaskDetailBaseQty: 10, images: [] };
      const bring = async () => receive('append', line!, goods as never, {} as never, await readDelivered(line!));
      return { path: 'detail/append', first: bring, second: bring, done: async () => sum(await weightsOf(line!)) };
    },
    20,
  ],
};

test.each(Object.entries(cases))('%s is told from the step without a reply', async (_, [fault, begin, done]) => {
  // Whoever is asked whether to do it again thinks better of it.
  jest.spyOn(Modal, 'alert').mockImplementation((_title, _text, actions) => actions?.[0]?.onPress?.());
  const office = openBackOffice();
  const { path, first, meanwhile, second, done: found } = await begin(office);
  office.faults.push({ path, times: 1, ...fault });
  await expect(first()).rejects.toThrow('网络');
  await new Promise((resolve) => setTimeout(resolve, 60));
  await meanwhile?.();
  later();
  await second().catch((error) => expect(error).toHaveProperty('message', ''));
  expect(await found()).toEqual(done);
});
