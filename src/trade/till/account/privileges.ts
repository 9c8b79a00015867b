import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';

/** Operations on a resource of the till, in the order of the list. */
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

/** A resource of the till, with the operations that an account may get. */
export type PrivilegeResource = {
  privilege_resource_key: string;
  privilege_resource_name?: string;
} & { [Name in Operation as `privilege_resource_${Name}`]?: boolean | null };

export interface PrivilegeCategory {
  privilege_resource_category: string;
  privilege_resources: PrivilegeResource[];
}

export type RolePrivilege = { privilege_resource_key: string } & { [Name in Operation as `role_${Name}`]: boolean };

/** One operation on one resource. */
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

/** The rights of an authorization code. The list is never empty, as an empty list on the wire means all rights. */
export type Grant = 'all' | readonly [Right, ...Right[]];

/**
 * Returns the chosen rights, or all rights when none are ticked. Returns nothing when the list no longer contains any
 * ticked right, as an empty list would allow everything.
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
  /** The right of a leaf. */
  right?: Right;
}

/** Returns a tree of categories, resources and operations, without empty branches. */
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

/** Returns the nodes that match the text. A matching node keeps all its children. */
export const matchingNodes = (nodes: readonly PrivilegeNode[], text: string): PrivilegeNode[] =>
  nodes.flatMap((node) => {
    if (mentions(text, node.title)) return node;
    const children = matchingNodes(node.children ?? [], text);
    return children.length ? { ...node, children } : [];
  });
