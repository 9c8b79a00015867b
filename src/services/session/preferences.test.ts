import { initialState, withDefaults } from '#/services/session/preferences';

test('a stored list that is none falls back to its default', () => {
  const { usalApps, toDoList } = withDefaults({ usalApps: {} as never, toDoList: ['a'] });
  expect([usalApps, toDoList]).toEqual([initialState.usalApps, ['a']]);
});

test('the bank card that earlier versions kept among the choices is dropped', () => {
  expect(withDefaults({ fundRechargeBank: { pay_bankcard_no: '6222' } } as never)).not.toHaveProperty(
    'fundRechargeBank',
  );
});
