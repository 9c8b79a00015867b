import { $t } from '#/services/text/intl';

/** What can be done with something at a till, in the order in which it is shown. */
const OPERATIONS = ['query', 'edit', 'delete', 'audit', 're_audit', 'print', 'anti', 'export', 'invalid'] as const;
type Operation = (typeof OPERATIONS)[number];

const operationNames = (): Record<Operation, string> => ({
  query: $t({ defaultMessage: '查询' }),
  edit: $t({ defaultMessage: '编辑' }),
  delete: $t({ defaultMessage: '删除' }),
  audit: $t({ defaultMessage: '审核' }),
  re_audit: $t({ defaultMessage: '反审核' }),
  print: $t({ defaultMessage: '打印' }),
  anti: $t({ defaultMessage: '冲红' }),
  export: $t({ defaultMessage: '导出' }),
  invalid: $t({ defaultMessage: '失效' }),
});

/** Something that tills do, and the operations on it that an account may be given. */
export type PrivilegeResource = {
  privilege_resource_key: string;
  privilege_resource_name?: string;
} & { [Name in Operation as `privilege_resource_${Name}`]?: boolean | null };

export interface PrivilegeCategory {
  privilege_resource_category: string;
  privilege_resources: PrivilegeResource[];
}

export type RolePrivilege = { privilege_resource_key: string } & { [Name in Operation as `role_${Name}`]: boolean };

/** One operation on one thing. */
interface Right {
  resource: string;
  operation: Operation;
}

export const rightKey = ({ resource, operation }: Right): string => `${resource}_${operation}`;

export const rightsOf = (resource: PrivilegeResource): Right[] =>
  OPERATIONS.filter((operation) => resource[`privilege_resource_${operation}`] === true).map((operation) => ({
    resource: resource.privilege_resource_key,
    operation,
  }));

/** What an authorization code allows. The list is never empty: on the wire an empty one stands for everything. */
export type Grant = 'all' | readonly [Right, ...Right[]];

/**
 * What the ticks in a loaded list of rights mean: none ticked is everything. Returns nothing where all that was ticked has
 * gone from the list, as the rest would be empty and allow everything.
 */
export function grantOf(offered: readonly Right[], ticked: ReadonlySet<string>): Grant | undefined {
  if (!ticked.size) return 'all';
  const [first, ...others] = offered.filter((right) => ticked.has(rightKey(right)));
  return first && [first, ...others];
}

export function grantOnWire(grant: Grant): RolePrivilege[] {
  if (grant === 'all') return [];
  const keys = new Set(grant.map(rightKey));
  return [...new Set(grant.map(({ resource }) => resource))].map((resource) => {
    const flags = OPERATIONS.map((operation) => [`role_${operation}`, keys.has(rightKey({ resource, operation }))]);
    return { privilege_resource_key: resource, ...Object.fromEntries(flags) };
  });
}

export const isSameGrant = (one: Grant, other: Grant): boolean =>
  JSON.stringify(grantOnWire(one)) === JSON.stringify(grantOnWire(other));

export interface PrivilegeNode {
  id: string;
  title: string;
  children?: PrivilegeNode[];
  /** What a leaf stands for. */
  right?: Right;
}

/** Categories, then things by their names, then what can be done with them. Branches without a right are left out. */
export function privilegeTree(categories: readonly PrivilegeCategory[]): PrivilegeNode[] {
  const labels = operationNames();
  return categories
    .map(({ privilege_resource_category: category, privilege_resources: resources }) => {
      const byName = new Map<string, PrivilegeNode[]>();
      for (const resource of resources) {
        const name = resource.privilege_resource_name ?? '';
        const leaves = rightsOf(resource).map((right) => ({
          id: rightKey(right),
          title: labels[right.operation],
          right,
        }));
        if (leaves.length) byName.set(name, [...(byName.get(name) ?? []), ...leaves]);
      }
      const children = [...byName].map(([name, leaves]) => ({
        id: `${category}_${name}`,
        title: name,
        children: leaves,
      }));
      return { id: category, title: category, children };
    })
    .filter(({ children }) => children.length);
}

/** A node whose title holds the text stays whole; any other keeps what matches below it. */
export const matchingNodes = (nodes: readonly PrivilegeNode[], text: string): PrivilegeNode[] =>
  nodes.flatMap((node) => {
    if (node.title?.includes(text)) return node;
    const children = matchingNodes(node.children ?? [], text);
    return children.length ? { ...node, children } : [];
  });
