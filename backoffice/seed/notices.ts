import { before } from '../clock';

/** What head office has told its branches, the newest first. */
const notices = [
  {
    noticeId: 1,
    noticeTitle: '春节期间订货与配送安排',
    noticeTop: true,
    noticeContext: '<p>除夕前三天起每日两配，要货单请在<b>16:00</b>前审核。</p>',
    noticeDepartment: '配送中心',
  },
  {
    noticeId: 2,
    noticeTitle: '本周水果调价通知',
    noticeTop: false,
    noticeContext: '<p>脐橙、沃柑零售价下调，请及时更换价签。</p>',
    noticeDepartment: '采购部',
  },
  {
    noticeId: 3,
    noticeTitle: '冷库温度每日登记',
    noticeTop: false,
    noticeContext: '<p>早晚各一次，记录保留三个月。</p>',
    noticeDepartment: '营运部',
  },
];

const messages = [
  { messageBoardSubject: '明天的带鱼少到两箱', messageBoardContent: '<p>供应商说船晚了，后天补齐。</p>' },
  { messageBoardSubject: '请核对上周盘点差异', messageBoardContent: '<p>湖滨店鸡蛋差 3 板，麻烦查一下。</p>' },
  { messageBoardSubject: '新收银员账号已开通', messageBoardContent: '<p>初始密码见短信。</p>' },
];

export const noticesBefore = (now: number) =>
  notices.map((notice, i) => {
    const noticeAuditTime = before(now, i * 2 + 1, '09:30:00');
    return { ...notice, noticeAuditTime, noticeTopTime: noticeAuditTime };
  });

/** From the shop to the head office, the first still unread. */
export const messagesBefore = (now: number) =>
  messages.map((message, i) => {
    const messageBoardId = `L${messages.length - i}`;
    const copy = {
      messageBoardId,
      messageBoardDetailNum: 1,
      appUserNum: 7001,
      messageCategory: '留言箱',
      messageReceiver: '陈晨',
      messageReceiverBranch: '总部',
      messageReadTime: i ? before(now, i, '18:00:00') : '',
      systemBookCode: '10001',
    };
    return {
      ...message,
      messageBoardId,
      messageBoardRefId: '',
      messageBoardSender: '小林',
      messageBoardCreateTime: before(now, i + 1, '16:40:00'),
      appUserNum: 7002,
      systemBookCode: '10001',
      messageBoardDetails: [copy],
    };
  });
