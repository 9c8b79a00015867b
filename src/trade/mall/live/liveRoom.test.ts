import { newRoom, roomProblem, withStart } from '#/trade/mall/live/liveRoom';
import type { LiveRoom } from '#/trade/mall/live/liveRoomService';

const room: LiveRoom = {
  ...newRoom('WEAPP'),
  ...{ name: '新品试吃', host: '周敏', start_at: '2098-01-01 08:00:59', end_at: '2098-01-01 09:00:59' },
};
const NAME = '直播间名字，最短3个汉字，最长17个汉字，1个汉字相当于2个字符';
const HOST = '主持人名称，最短2个汉字，最长15个汉字，1个汉字相当于2个字符';

test.each<[Partial<LiveRoom>, string | undefined]>([
  [{ name: '      ' }, '请输入活动名称'],
  [{ name: 'abcde' }, NAME],
  [{ name: 'abcdef' }, undefined],
  [{ name: '汉'.repeat(17) }, undefined],
  [{ name: '汉'.repeat(18) }, NAME],
  [{ host: '    ' }, '请输入主持人名称'],
  [{ host: 'abc' }, HOST],
  [{ host: '汉'.repeat(16) }, HOST],
  [{ host: '', platform: 'V_HALL' }, undefined],
  [{ end_at: '' }, '请选择活动日期'],
  [{ end_at: '2097-12-31 08:00:59' }, '活动结束时间必须晚于开始时间'],
])('a room with %j: %s', (own, problem) => {
  expect(roomProblem({ ...room, ...own })).toBe(problem);
});

test.each([
  ['2098-01-01 10:20:59', '2098-01-01 10:30:59'],
  ['2098-01-01 10:30:59', '2098-01-01 10:30:59'],
  ['', ''],
])('a room that ended at "%s" and starts at 10:00 now ends at "%s"', (end_at, then) => {
  const held = { ...room, end_at };
  expect({ ...held, ...withStart(held, '2098-01-01 10:00') }).toMatchObject({
    start_at: '2098-01-01 10:00:59',
    end_at: then,
  });
});
