import { eitherRight, may, type Right, toSave } from '#/services/rights/may';
import { authDisabled, authUserReport, checkAuthority, zorAuthNode, zorAuthUser } from '#/services/rights/rights';
import { bindSession, type SessionState } from '#/services/session/session';
import { type UnionUser, unionUserSlice } from '#/services/session/unionUser';

function signedIn(newInterface: boolean, union: Partial<UnionUser>, privileges: string[] = []): void {
  const company = { id: 1, name: '', new_interface_flag: newInterface };
  const unionUser = { ...unionUserSlice.initialState, company, ...union };
  bindSession({
    getState: () => ({ unionUser, user: { privileges } }) as unknown as SessionState,
    dispatch: (action) => action,
  });
}

test('report rights are read behind their prefix, apart by the company’s interface', () => {
  const auth = { VIO: new Set(['APP/销售/日报', '无前缀']), REPORT: new Set(['APP-会员-月报']) };
  signedIn(false, { auth });
  expect([authUserReport('销售/日报'), authUserReport('无前缀'), authUserReport('会员-月报')]).toEqual([
    true,
    false,
    false,
  ]);
  signedIn(true, { auth });
  expect([authUserReport('销售/日报'), authUserReport([['会员-月报']])]).toEqual([false, true]);
  signedIn(true, {});
  expect(authUserReport('会员-月报')).toBe(false);
});

test('an action is out of reach without the right of the company’s interface', () => {
  const auth = { RETAIL: new Set(['促销-作废']) };
  signedIn(true, { auth });
  expect([authDisabled('促销-作废'), authDisabled('促销-审核'), authDisabled('促销-作废', { disabled: true })]).toEqual(
    [false, true, true],
  );
  expect([checkAuthority(['x', '促销-作废']), checkAuthority([]), checkAuthority('促销-作废', 'BASE')]).toEqual([
    true,
    false,
    false,
  ]);
  signedIn(false, { auth }, ['促销作废']);
  expect([authDisabled('促销-审核', {}, '促销作废'), authDisabled('促销-作废', {}, '促销审核')]).toEqual([false, true]);
});

test('the mall has rights of its own, and none where it could not be asked', () => {
  const node = {};
  signedIn(true, {
    zorvaneUserV2: { versionAuthority: { authorities: [{ name: '上架' }], system_authorities: [{ name: '拼团' }] } },
  });
  expect([zorAuthUser('上架'), zorAuthUser('拼团'), zorAuthNode('拼团', node), zorAuthNode('上架', node)]).toEqual([
    true,
    false,
    node,
    undefined,
  ]);
  signedIn(true, { zorvaneUserV2: { is_error: true } });
  expect([zorAuthUser('上架'), zorAuthNode('拼团', node)]).toEqual([false, undefined]);
});

test.each<[newInterface: boolean, held: string[], right: Right, answer: boolean]>([
  [true, ['促销-编辑'], eitherRight('促销编辑', '促销-编辑'), true],
  [true, ['促销编辑'], eitherRight('促销编辑', '促销-编辑'), false],
  [false, ['促销编辑'], eitherRight('促销编辑', '促销-编辑'), true],
  [false, ['促销-编辑'], eitherRight('促销编辑', '促销-编辑'), false],
  // Companies on the older interface don't have this right.
  [false, [], eitherRight(undefined, '门店-编辑', 'USER_MIX'), true],
  [true, [], eitherRight(undefined, '门店-编辑', 'USER_MIX'), false],
  [false, [], { module: 'USER', authorities: '门店-编辑' }, false],
])('on the newer interface: %j, holding %j, %j is answered %j', (newInterface, held, right, answer) => {
  signedIn(newInterface, { app_types: ['VIO'], auth: { RETAIL: new Set(held) } }, held);
  expect(may(right)).toBe(answer);
});

test('an audit takes the right to audit, a mere save the right to make', () => {
  const right = toSave('制单', '审核');
  expect([{}, { isAudit: false }, { isAudit: true }, { auditFlag: true }, { audit: true }].map(right)).toEqual([
    '制单',
    '制单',
    '审核',
    '审核',
    '审核',
  ]);
  // An audit without a reply is followed by a save, which tells the number.
  signedIn(false, { app_types: ['VIO'] }, ['审核']);
  expect(may(right({})!)).toBe(true);
  signedIn(false, { app_types: ['VIO'] }, []);
  expect(may(right({})!)).toBe(false);
});
