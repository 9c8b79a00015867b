import { type Account, type Incoming, maySee, Refusal } from './area';
import { complete } from './documentFields';
import type { DocumentKind, Fields } from './documents';
import { type DocumentKindSeed, documentKinds, type KindName } from './seed/documents';
import { wireNames } from './wireNames';
import type { World } from './world';

/** Clients see their own documents and those of their outlets. */
const isOwn = ({ clientFid: own }: Account, { clientFid }: Fields, { clients }: World): boolean =>
  !own ||
  clients.some(
    (client) =>
      client.clientFid === clientFid &&
      (clientFid === own || ('clientParentFid' in client && client.clientParentFid === own)),
  );

/** What the back office says about a document; who saves one only sends back what was read. */
const OWN_FIELDS = [
  'user',
  'state',
  'orderState',
  'orderStateName',
  'orderCreateTime',
  'orderAuditor',
  'orderAuditTime',
];

/**
 * What can be done with the documents of a kind, for an area's table of calls:
 *
 *     const out = documentSteps('transferOut');
 *     'POST transferOutOrder/find': out.find,
 *     'GET transferOutOrder/read/:id': out.read,
 *
 * The number stands in the path as `:id`, or in the body or query under the kind's own name or "orderFid".
 */
export function documentSteps(name: KindName) {
  const { branches, wire }: DocumentKindSeed = documentKinds[name];
  const { toWire, fromWire } = wireNames(wire);
  const isSeen = (account: Account, world: World, document: Fields): boolean =>
    branches.some((field) => maySee(account, document[field])) && isOwn(account, document, world);
  const check = (account: Account, world: World, document: Fields): void => {
    if (!isSeen(account, world, document)) throw new Refusal('您没有该门店的权限', 403, 403);
  };

  /** A step on one document that the user may see. */
  const onOne =
    <Answer extends Fields | void>(step: (kind: DocumentKind, id: string, sent: Fields, account: Account) => Answer) =>
    ({ params, query, body, account }: Incoming, world: World): Answer => {
      const kind = world.documents(name);
      const sent = fromWire({ ...query, ...body });
      const id = String(params.id ?? sent.orderFid);
      check(account, world, kind.read(id));
      const answer = step(kind, id, sent, account);
      return answer && (toWire(answer) as Answer);
    };

  const find = ({ body, query, account }: Incoming, world: World): Fields[] =>
    world
      .documents(name)
      .find(fromWire({ ...query, ...body }), (document) => isSeen(account, world, document))
      .map(toWire);

  const save = ({ body, account }: Incoming, world: World): Fields => {
    const { orderFid: id, isAudit, auditFlag, orderUuid, uuid = orderUuid, orderCreator, ...sent } = fromWire(body);
    const fields = Object.fromEntries(Object.entries(sent).filter(([field]) => !OWN_FIELDS.includes(field)));
    const kind = world.documents(name);
    // What is there already counts first: nobody makes another shop's document their own.
    check(account, world, id ? kind.read(id) : fields);
    if (!(id && !fields.details) && !fields.details?.length) throw new Refusal('单据没有商品，不能保存');
    const saved = kind.save(complete(fields, world), {
      id,
      uuid,
      creator: orderCreator || account.name,
      auditor: isAudit || auditFlag ? account.name : undefined,
    });
    return toWire(saved);
  };

  return {
    find,
    save,
    read: onOne((kind, id) => kind.read(id)),
    audit: onOne((kind, id, _, { name: auditor }) => kind.audit(id, auditor)),
    void: onOne((kind, id) => kind.void(id)),
    remove: onOne((kind, id) => kind.remove(id)),
    /** Takes a document from one state to the next; `change` gives the fields that change with it. */
    move: (
      from: string | string[],
      to: string,
      change?: (document: Fields, sent: Fields, account: Account) => Fields,
    ) => onOne((kind, id, sent, account) => kind.move(id, from, to, change?.(kind.read(id), sent, account))),
  };
}
