import { before } from '../clock';
import { goods } from './goods';
import { picture } from './pictures';

/** The goods whose new price is the one that they now have, as rows of a table. */
const cheaper = goods
  .filter(({ itemName }) => ['赣南脐橙精品', '沃柑精品'].includes(itemName))
  .map(({ itemName, itemRegularPrice: price = 0 }) => [itemName, (price * 1.1).toFixed(2), price.toFixed(2)])
  .map((row) => `<tr>${row.map((text) => `<td>${text}</td>`).join('')}</tr>`)
  .join('');

/** Notices of head office to its branches and, `forClients`, to wholesale clients, the newest first. */
const notices = [
  {
    noticeId: 2,
    noticeTitle: '本周水果调价通知',
    noticeTop: false,
    noticeContext: `<p>以下商品自周一起执行新价，请在开店前更换价签。</p><table border="1" cellpadding="6" style="border-collapse:collapse;width:100%"><tr><th>商品</th><th>原价</th><th>新价</th></tr>${cheaper}</table>`,
    noticeDepartment: '采购部',
    attachments: [
      { systemImageId: 901, systemImageUrl: `${picture('橙', '0101')}#.png` },
      { systemImageId: 902, systemImageUrl: `${picture('柑', '0102')}#.png` },
    ],
  },
  {
    noticeId: 1,
    noticeTitle: '春节期间订货与配送安排',
    noticeTop: true,
    noticeContext:
      '<p>各门店：</p><p>除夕前三天起每日两配，要货单请在<b>16:00</b>前审核。初一、初二停配，初三恢复。</p><p>生鲜请按平日的 1.5 倍备货，礼盒以系统建议量为准。</p>',
    noticeDepartment: '配送中心',
  },
  {
    noticeId: 3,
    noticeTitle: '冷库温度每日登记',
    noticeTop: false,
    noticeContext: '<p>早晚各一次，记录保留三个月。</p>',
    noticeDepartment: '营运部',
  },
  {
    noticeId: 4,
    noticeTitle: '会员日（每月 18 日）活动陈列标准',
    noticeTop: false,
    noticeContext:
      '<p>主通道两侧各留一个端架。</p><p>当天的券可在“优惠券查询”中核对：YHQ20260001（满50减10）、YHQ20260002（水果八折）。</p>',
  },
  {
    noticeId: 5,
    noticeTitle: '批发订货截单时间',
    noticeTop: false,
    noticeContext: '<p>订单请在每天 <b>18:00</b> 前提交，次日上午送货。</p>',
    noticeDepartment: '配送中心',
    forClients: true,
  },
];

/** Senders and receivers of the letters. */
const chen = { appUserNum: 7001, name: '陈晨', branch: '总部' };
const lin = { appUserNum: 7002, name: '小林', branch: '人民路店' };
const zhou = { appUserNum: 7006, name: '小周', branch: '人民路店' };
const qian = { appUserNum: 7007, name: '老钱', branch: '城南配送中心' };
const office = { appUserNum: 1, name: '系统', branch: '' };

interface Letter {
  from: typeof chen;
  to: typeof chen;
  folder?: string;
  days: number;
  time: string;
  subject: string;
  text: string;
  isRead?: boolean;
  /** The letter that this one answers, by its place. */
  answers?: number;
}

/** The newest first. */
const letters: Letter[] = [
  {
    from: lin,
    to: chen,
    days: 1,
    time: '16:40:00',
    subject: '明天的带鱼少到两箱',
    text: '<p>供应商说船晚了，后天补齐。</p>',
  },
  {
    from: office,
    to: chen,
    folder: '系统留言',
    days: 1,
    time: '06:00:00',
    subject: '3 张要货单超过 24 小时未审核',
    text: '<p>请到 <b>要货单</b> 中处理，逾期将不参与今日配送。</p>',
  },
  {
    from: lin,
    to: chen,
    days: 2,
    time: '18:05:00',
    subject: 'RE:请核对上周盘点差异',
    text: '找到了，有一板放错了货架，已经补录。',
    isRead: true,
    answers: 4,
  },
  {
    from: lin,
    to: chen,
    days: 3,
    time: '16:40:00',
    subject: '新收银员今天到岗',
    text: '<p>请开通账号，申请单已提交。</p>',
    isRead: true,
  },
  {
    from: chen,
    to: lin,
    days: 4,
    time: '09:12:00',
    subject: '请核对上周盘点差异',
    text: '<p>人民路店鸡蛋差 3 板，麻烦查一下。</p>',
    isRead: true,
  },
  {
    from: chen,
    to: zhou,
    days: 5,
    time: '10:30:00',
    subject: '请安排端架陈列',
    text: '<p>会员日前一天完成，拍照发我。</p>',
  },
  {
    from: chen,
    to: qian,
    days: 6,
    time: '14:20:00',
    subject: '下周加派一辆冷藏车',
    text: '<p>大学城店的冷冻食品单独配送。</p>',
  },
  {
    from: lin,
    to: chen,
    days: 9,
    time: '11:26:00',
    subject: '冷柜异响，已报修',
    text: `<p>二号冷柜压缩机有异响，温度正常。</p><p><img src="${picture('柜', '0301')}" width="640"></p>`,
    isRead: true,
  },
];

export const noticesBefore = (now: number) =>
  notices.map((notice, i) => {
    const noticeAuditTime = before(now, i * 2 + 1, '09:30:00');
    return { ...notice, noticeAuditTime, noticeTopTime: noticeAuditTime };
  });

const numberOf = (place: number) => `L${letters.length - place}`;

export const messagesBefore = (now: number) =>
  letters.map(({ from, to, folder = '留言箱', days, time, subject, text, isRead, answers }, place) => {
    const messageBoardId = numberOf(place);
    const copy = {
      messageBoardId,
      messageBoardDetailNum: 1,
      appUserNum: to.appUserNum,
      messageCategory: folder,
      messageReceiver: to.name,
      messageReceiverBranch: to.branch,
      messageReadTime: isRead ? before(now, days - 1, '08:30:00') : '',
      systemBookCode: '10001',
    };
    return {
      messageBoardSubject: subject,
      messageBoardContent: text,
      messageBoardId,
      messageBoardRefId: answers === undefined ? '' : numberOf(answers),
      messageBoardSender: from.name,
      messageBoardCreateTime: before(now, days, time),
      appUserNum: from.appUserNum,
      systemBookCode: '10001',
      messageBoardDetails: [copy],
    };
  });
