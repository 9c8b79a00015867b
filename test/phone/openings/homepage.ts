import type { MessageBoard } from '#/trade/message/messages';
import type { Openings } from '#test/phone/openings/opening';

const ignore = () => {};

const mail: MessageBoard = {
  messageBoardId: '1',
  messageBoardSubject: '盘点',
  messageBoardSender: '小林',
  messageBoardCreateTime: '2024-05-10 09:00:00',
  messageBoardContent: '今晚盘点',
  appUserNum: 7002,
  systemBookCode: '10001',
  messageBoardDetails: [],
};

export const openings: Openings = {
  'homepage/card-sort-setting': { params: { setting: {}, branchNum: 11 } },
  'homepage/notice': { params: { notice: { noticeId: 1, noticeTitle: '放假通知' } } },
  'homepage/web': { params: { url: 'https://pages.example', title: '帮助' } },
  'message/detail': { params: { mails: [mail], mail } },
  'message/new-users': { params: { onChange: ignore } },
  'user/check-code': {
    params: { phone: '13800000000', mfa_id: '1', check: async () => {}, onFinished: ignore, onCancel: ignore },
  },
  'user/goods-layout-config': { params: { title: '调出单', key: 'transferOut' } },
};
