import { getDevice } from '#/devices/getDevice';
import { speakChinese } from '#test/wire';

const layer = (...properties: (string[] | Record<string, string>)[]) => ({
  retrieveServices: async (id: string) => ({
    id,
    name: '秤',
    characteristics: properties.map((own, index) => ({
      service: 'FFF0',
      characteristic: `FFF${index}`,
      properties: own,
    })),
  }),
});

test.each([
  ['a list', layer(['Notify'], ['Read', 'Write'], ['Write'])],
  ['a map', layer({ Notify: 'Notify' }, { Write: 'Write' })],
])('writes to the first place that takes it (%s)', async (_, ble) => {
  const target = await getDevice('a1', ble);
  expect(target).toEqual({ id: 'a1', name: '秤', service: 'FFF0', characteristic: 'FFF1' });
});

it('says when there is none', async () => {
  speakChinese();
  await expect(getDevice('a1', layer(['Notify']))).rejects.toThrow('设备不可用');
});
