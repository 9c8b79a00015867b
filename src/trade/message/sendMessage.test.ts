import { getSession } from '#/services/session/session';
import { newMessage } from '#/trade/message/messageRules';
import { sendMessage } from '#/trade/message/sendMessage';
import { later } from '#test/later';
import { openBackOffice } from '#test/tradeOffice';

test('what went to somebody else isn’t taken for a message that never left', async () => {
  const { world, faults } = openBackOffice();
  const send = (appUserNum: number) =>
    sendMessage(
      newMessage(getSession().user, {
        users: [{ appUserNum, appUserName: String(appUserNum) }],
        topic: '盘点',
        content: '七点集合',
      }),
    );
  const before = world.messages.length;
  faults.push({ path: 'messageBoard/save', drop: 'request', times: 1 });
  await expect(send(7002)).rejects.toThrow();
  await send(7006);
  later();
  await send(7002);
  const sent = world.messages.slice(0, world.messages.length - before);
  expect(sent.map(({ messageBoardDetails: [copy] }) => copy!.appUserNum)).toEqual([7002, 7006]);
});
