import { area, PAGE, page, takes } from '../area';
import type { Fields } from '../documents';
import { CENTRE, HEAD_OFFICE } from '../seed/documents';
import type { World } from '../world';

const SENT = '已发留言';

/** The messages in a user's folders. The user's own copy comes before those of others. */
function mailbox(world: World, user: unknown, folders = '留言箱,系统留言,收藏夹') {
  const categories = folders.split(',');
  return world.messages.flatMap((message) => {
    const own = message.messageBoardDetails.find(
      ({ appUserNum, messageCategory }) => appUserNum === Number(user) && categories.includes(messageCategory),
    );
    if (own)
      return { ...message, messageBoardDetails: [own, ...message.messageBoardDetails.filter((it) => it !== own)] };
    if (message.appUserNum !== Number(user) || !categories.includes(SENT)) return [];
    const sent = {
      ...message.messageBoardDetails[0]!,
      appUserNum: message.appUserNum,
      messageCategory: SENT,
      messageReadTime: message.messageBoardCreateTime,
    };
    return { ...message, messageBoardDetails: [sent, ...message.messageBoardDetails] };
  });
}

export const readNotice = takes(['noticeId'], ({ query }, world) =>
  world.notices.find(({ noticeId }) => noticeId === Number(query.noticeId)),
);

/** Returns the notices to branches or to clients as lists have them, without their content. */
export const listedNotices = ({ notices }: World, toClients = false) =>
  notices
    .filter(({ forClients = false }) => forClients === toClients)
    .map(({ noticeContext, noticeDepartment, attachments, forClients, ...row }) => row);

/** Head office and the distribution centre see the to-dos of all shops. */
const seesShops = (branchNum: number): boolean => [HEAD_OFFICE, CENTRE].includes(branchNum);

/** Transfers from shops, which are only counted if asked for. */
const FROM_SHOPS = '未处理的门店调出单';

/**
 * The to-dos of a branch's home page: the name, the kind of document, and the query of the list. A distribution centre
 * lists the transfers to the branches that its user works for.
 */
const TO_DOS: [type: string, kind: string, asks: (branchNum: number, branchNums?: string) => Fields][] = [
  [
    '调出单',
    'transferOut',
    (outBranchNum, branchNums) => ({ outBranchNum, branchNums, orderState: 1, filterRedOrder: true }),
  ],
  [
    '未调入的调出单',
    'transferOut',
    (outBranchNum, branchNums) => ({
      ...{ outBranchNum, branchNums, filterRedOrder: true },
      ...{ outInState: 0, dateType: '审核时间' },
    }),
  ],
  [
    FROM_SHOPS,
    'transferOut',
    (branchNum) => ({ branchNum, orderState: 2, outInState: 4, outBranchNotRdc: true, dateType: '审核时间' }),
  ],
  [
    '调入单',
    'transferIn',
    (branchNum, branchNums) => ({ branchNum: !seesShops(branchNum) && branchNum, branchNums, orderState: 1 }),
  ],
  ['要货单', 'request', (branchNum) => ({ branchNum, orderState: 1 })],
  ['采购订单', 'purchase', (branchNum) => ({ branchNum, orderState: 1 })],
  ['未收货的采购单', 'purchase', (branchNum) => ({ branchNum, receiveState: '未收货' })],
  ['未审核的收货单', 'receive', (branchNum) => ({ branchNum, orderState: 1 })],
  ['批发订单', 'wholesale', (branchNum) => ({ branchNum, orderState: 1 })],
  ['调价单', 'tillPriceAdjustment', () => ({ orderState: 1 })],
  [
    '待处理的内部申请单',
    'innerApply',
    (toBranchNums) => ({ toBranchNums: String(toBranchNums), orderState: 1, dateType: '审核时间' }),
  ],
];

export const messages = area({
  prefix: '/vireon-center/v2/basic/',
  payload: 'content',
  calls: {
    'GET messageBoard/find': takes(
      [
        ...['dateStart', 'dateEnd', 'queryField', 'readFlag', 'appUserNum'],
        ...['wholesaleUserId', 'messageCategory', 'dateType=发送时间', ...PAGE],
      ] as const,
      ({ query }, world) => {
        const { dateStart = '', dateEnd = '9', queryField = '', readFlag } = query;
        const found = mailbox(world, query.appUserNum ?? query.wholesaleUserId, query.messageCategory).filter(
          ({ messageBoardCreateTime: time, messageBoardSubject, messageBoardSender, messageBoardDetails: [own] }) =>
            time >= dateStart &&
            time <= dateEnd &&
            `${messageBoardSubject} ${messageBoardSender}`.includes(queryField) &&
            (!readFlag || !!own?.messageReadTime === (readFlag === 'true')),
        );
        return page(found, query);
      },
    ),
    'GET messageBoard/countUnread': takes(
      ['appUserNum', 'wholesaleUserId'],
      ({ query }, world) =>
        mailbox(world, query.appUserNum ?? query.wholesaleUserId).filter(
          ({ messageBoardDetails: [own] }) => !own?.messageReadTime,
        ).length,
    ),
    'GET messageBoard/read': takes(
      ['messageBoardId', 'appUserNum', 'receiverUserNum', 'wholesaleUserId'],
      ({ query }, world) =>
        world.messages.filter((message) =>
          [message.messageBoardId, message.messageBoardRefId].includes(query.messageBoardId!),
        ),
    ),
    'POST messageBoard/save': takes(
      [
        ...['messageBoardDetails', 'appUserNum', 'messageBoardContent', 'messageBoardCreateTime'],
        ...['messageBoardSender', 'messageBoardSubject', 'systemBookCode', 'messageBoardId', 'messageBoardRefId'],
      ] as const,
      ({ body }, world) => {
        const messageBoardId = `L${world.messages.length + 1}`;
        const messageBoardDetails = body.messageBoardDetails.map((copy: object) => ({ ...copy, messageBoardId }));
        const messageBoardCreateTime = body.messageBoardCreateTime ?? world.time();
        world.messages.unshift({ ...body, messageBoardCreateTime, messageBoardId, messageBoardDetails });
        return messageBoardId;
      },
    ),
    'POST messageBoard/markRead': takes(
      [
        ...['messageBoardId', 'messageReadTime', 'messageBoardDetailNum', 'appUserNum'],
        ...['messageCategory', 'messageReceiver', 'messageReceiverBranch', 'systemBookCode'],
      ] as const,
      ({ body, account }, world) => {
        const message = world.messages.find(({ messageBoardId }) => messageBoardId === body.messageBoardId);
        const own = message?.messageBoardDetails.find(({ appUserNum }) => appUserNum === account.userId);
        if (own) own.messageReadTime = body.messageReadTime || world.time();
      },
    ),

    'GET centerNotice/find': takes(['branchNum', 'roleId'], (_, world) => listedNotices(world)),
    'GET centerNotice/read': readNotice,
    'POST centerNotice/markRead': takes(['noticeIds'], () => null),

    'GET toDo/find': takes(
      ['dateFrom', 'dateTo', 'branchNum', 'branchTransferOutOrder'],
      ({ query, account }, world) => {
        const { dateFrom, dateTo } = query;
        const branchNum = Number(query.branchNum);
        const branchNums = branchNum === CENTRE ? account.branchNums?.join(',') : undefined;
        const counted = TO_DOS.filter(([type]) => type !== FROM_SHOPS || query.branchTransferOutOrder === 'true');
        return counted.map(([type, kind, asks]) => {
          const asked = { dateFrom, dateTo, ...asks(branchNum, branchNums), limit: Number.POSITIVE_INFINITY };
          return { type, count: world.documents(kind).find(asked).length };
        });
      },
    ),
  },
});
