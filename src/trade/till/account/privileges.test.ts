import {
  grantOf,
  grantOnWire,
  matchingNodes,
  type PrivilegeResource,
  privilegeTree,
  rightKey,
  rightsOf,
} from '#/trade/till/account/privileges';
import { speakChinese } from '#test/wire';

const drawer: PrivilegeResource = {
  privilege_resource_key: 'drawer',
  privilege_resource_name: '钱箱',
  privilege_resource_query: true,
  privilege_resource_re_audit: true,
  privilege_resource_edit: false,
};
const offered = rightsOf(drawer);
const [query, reAudit] = offered;

test.each([
  ['nothing ticked', [], 'all'],
  ['one ticked', [rightKey(query!)], [query]],
  ['one ticked, another gone', [rightKey(reAudit!), 'refund_edit'], [reAudit]],
  ['all that was ticked has gone', ['refund_edit'], undefined],
])('%s', (_, ticked, grant) => {
  expect(grantOf(offered, new Set(ticked))).toEqual(grant);
});

test('only "all" is sent as an empty list', () => {
  expect(grantOnWire('all')).toEqual([]);
  expect(grantOnWire([reAudit!])).toEqual([
    expect.objectContaining({ privilege_resource_key: 'drawer', role_re_audit: true, role_query: false }),
  ]);
});

test('the tree joins things of one name, leaves out what allows nothing, and is searched on all levels', () => {
  speakChinese();
  const twin = { ...drawer, privilege_resource_key: 'drawer2', privilege_resource_re_audit: null };
  const idle = { privilege_resource_key: 'idle', privilege_resource_name: '闲置' };
  const tree = privilegeTree([
    { privilege_resource_category: '收银', privilege_resources: [drawer, idle, twin] },
    { privilege_resource_category: '报表', privilege_resources: [idle] },
  ]);
  const ids = (nodes: typeof tree): unknown[] => nodes.map(({ id, children }) => (children ? [id, ids(children)] : id));
  expect(ids(tree)).toEqual([['收银', [['收银_钱箱', ['drawer_query', 'drawer_re_audit', 'drawer2_query']]]]]);
  expect(ids(matchingNodes(tree, '反审'))).toEqual([['收银', [['收银_钱箱', ['drawer_re_audit']]]]]);
  expect(matchingNodes(tree, '钱')).toEqual(tree);
  expect(matchingNodes(tree, '退货')).toEqual([]);
});
